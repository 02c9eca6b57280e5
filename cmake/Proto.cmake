# The messages of the game server. Objects, not an archive: replies are found by their name, which the linker cannot see.
file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/proto/*.proto)
set(generated)
foreach(file ${files})
  file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR} ${file})
  string(REGEX REPLACE "proto$" "pb" output ${CMAKE_BINARY_DIR}/messages/${name})
  add_custom_command(OUTPUT ${output}.cc ${output}.h
    COMMAND protobuf::protoc --proto_path=${CMAKE_SOURCE_DIR} --cpp_out=${CMAKE_BINARY_DIR}/messages
            --dependency_out=${output}.d ${file}
    DEPENDS ${file} DEPFILE ${output}.d VERBATIM)
  list(APPEND generated ${output}.cc)
endforeach()
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/messages)
set_source_files_properties(${generated} PROPERTIES COMPILE_OPTIONS "-w;-O1")

sources(files proto)
add_library(proto OBJECT ${generated} ${files})
target_include_directories(proto SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/messages)
target_include_directories(proto PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(proto PUBLIC protobuf::libprotobuf PRIVATE PkgConfig::LIBRARIES)
