# Packs the game's content into build/.../content, as part of the build, whenever one of its files has changed.
sources(files tools/pack)
list(REMOVE_ITEM files ${CMAKE_SOURCE_DIR}/tools/pack/Main.cpp)
grouped(files ${files})
add_library(packer OBJECT ${files})
pkg_check_modules(VORBISENC REQUIRED IMPORTED_TARGET vorbisenc vorbis ogg)
target_link_libraries(packer PUBLIC engine PkgConfig::VORBISENC)
target_precompile_headers(packer REUSE_FROM engine)

add_executable(pack tools/pack/Main.cpp)
target_link_libraries(pack PRIVATE packer engine)

file(GLOB_RECURSE content CONFIGURE_DEPENDS ${HERE}/content/*)
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/content.list CONTENT "${content}")   # changes when a file has been deleted
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/content.packed
  COMMAND pack content ${CMAKE_BINARY_DIR}/content
  COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/content.packed
  DEPENDS pack ${content} ${CMAKE_BINARY_DIR}/content.list
  WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Packing the content" VERBATIM)
add_custom_target(content ALL DEPENDS ${CMAKE_BINARY_DIR}/content.packed)
