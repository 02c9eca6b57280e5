# The game, and what the phone does for it.
add_library(game OBJECT)
sources(files game platform)
target_sources(game PRIVATE ${files})
target_link_libraries(game PUBLIC engine PRIVATE proto)
target_precompile_headers(game REUSE_FROM engine)
