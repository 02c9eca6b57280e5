# The game and the phone's services.
sources(files game platform)
list(REMOVE_ITEM files ${CMAKE_SOURCE_DIR}/game/Main.cpp)
if(NOT CHECK)   # players don't get the developers' menu
  list(FILTER files EXCLUDE REGEX "/game/debug/")
endif()
grouped(files ${files})
add_library(game OBJECT ${files})
add_dependencies(game views)
target_link_libraries(game PUBLIC engine PRIVATE proto)
# A frame's time is spent in the engine. More optimisation here would only make the game a fifth slower to build.
target_compile_options(game PRIVATE ${O1})
target_precompile_headers(game PRIVATE engine/core/Precompiled.h)   # not the engine's, as that only fits its own level of optimisation

add_executable(orlenta game/Main.cpp)
add_dependencies(orlenta content)
target_link_libraries(orlenta PRIVATE game engine socket proto)
target_precompile_headers(orlenta REUSE_FROM engine)
