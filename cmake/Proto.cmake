# The messages of the game server. An object library, as replies are found by name and the linker would drop them.
file(GLOB_RECURSE files CONFIGURE_DEPENDS ${HERE}/proto/*.proto)
file(RELATIVE_PATH source ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})   # a relative path, as protoc takes a colon for the end of one
set(generated)
foreach(file ${files})
  file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR} ${file})
  string(REGEX REPLACE "proto$" "pb" output ${CMAKE_BINARY_DIR}/messages/${name})
  # Files include each other, so each depends on all. In protoc's own list of them, an apostrophe in the path would end the name.
  add_custom_command(OUTPUT ${output}.cc ${output}.h
    COMMAND protobuf::protoc --proto_path=${source} --cpp_out=messages ${source}/${name}
    DEPENDS ${files} VERBATIM)
  list(APPEND generated ${output}.cc)
endforeach()
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/messages)
set_source_files_properties(${generated} PROPERTIES COMPILE_OPTIONS "-w;-O1")

sources(files proto)
add_library(proto OBJECT ${generated} ${files})
target_include_directories(proto SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/messages)
target_include_directories(proto PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(proto PUBLIC protobuf::libprotobuf PRIVATE PkgConfig::LIBRARIES)
