# bench measures the game's performance and prints each figure with its budget.
if(NOT CHECK)
  sources(files bench)
  add_executable(bench ${files})
  target_link_libraries(bench PRIVATE game engine socket proto benchmark::benchmark)
  target_precompile_headers(bench REUSE_FROM engine)
  add_dependencies(bench content)
endif()
