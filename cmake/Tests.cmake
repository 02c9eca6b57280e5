# All tests are one program; ./check runs it in as many shards as there are cores. A release has it only when asked:
# tools/build release tests plays levels some ten times as fast.
sources(files tests)
list(FILTER files EXCLUDE REGEX "/tests/evening/")
if(NOT CHECK)
  list(FILTER files EXCLUDE REGEX "/tests/game/debug/")
endif()
grouped(files ${files})
add_executable(tests ${files})
if(NOT CHECK)
  set_target_properties(tests PROPERTIES EXCLUDE_FROM_ALL ON)
endif()
add_dependencies(tests viewgen content)
target_link_libraries(tests PRIVATE game engine socket proto packer server GTest::gtest GTest::gmock)
target_precompile_headers(tests PRIVATE tests/Precompiled.h)

# The released program in a player's hands: see .ci/run.
add_executable(evening EXCLUDE_FROM_ALL tests/evening/EveningTest.cpp tests/Fixture.cpp tests/Main.cpp)
add_dependencies(evening content orlenta-server)
target_link_libraries(evening PRIVATE game engine socket proto server GTest::gtest GTest::gmock)
target_precompile_headers(evening REUSE_FROM engine)
