# The stand-in for the game server and the resource server. Tests start the same class in their own process.
sources(files server)
list(FILTER files EXCLUDE REGEX "/server/Main\\.cpp$")
grouped(files ${files})
add_library(server OBJECT ${files})
target_link_libraries(server PUBLIC engine proto)
target_precompile_headers(server REUSE_FROM game)
target_compile_options(server PRIVATE ${O1})

add_executable(orlenta-server server/Main.cpp)
target_link_libraries(orlenta-server PRIVATE server engine socket proto)
