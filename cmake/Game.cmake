# The game, and what the phone does for it.
sources(files game platform)
list(REMOVE_ITEM files ${CMAKE_SOURCE_DIR}/game/Main.cpp)
if(NOT CHECK)   # the developers' menu is no part of what players get
  list(FILTER files EXCLUDE REGEX "/game/debug/")
endif()
grouped(files ${files})
add_library(game OBJECT ${files})
add_dependencies(game views)
target_link_libraries(game PUBLIC engine PRIVATE proto)
target_precompile_headers(game REUSE_FROM engine)
# What costs time in a frame lies in the engine. More than this adds a fifth to the time that the game takes to build.
target_compile_options(game PRIVATE -O1)

add_executable(orlenta game/Main.cpp)
add_dependencies(orlenta content)
target_link_libraries(orlenta PRIVATE game engine socket proto)
target_precompile_headers(orlenta REUSE_FROM engine)
