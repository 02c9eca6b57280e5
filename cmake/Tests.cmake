# All tests are one program; ./check runs it in one shard per core. It isn't built just for playing.
pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)   # an HTTP client and server that nobody here wrote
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
target_link_libraries(tests PRIVATE game engine socket proto packer server PkgConfig::HTTPLIB GTest::gtest GTest::gmock)
target_precompile_headers(tests PRIVATE tests/Precompiled.h)
target_compile_options(tests PRIVATE ${O1})

# Plays the released program as a player would: see .ci/run.
add_executable(evening EXCLUDE_FROM_ALL tests/evening/EveningTest.cpp tests/game/boot/PlayerFixture.cpp tests/Fixture.cpp tests/Main.cpp)
add_dependencies(evening content orlenta-server)
target_link_libraries(evening PRIVATE game engine socket proto server PkgConfig::HTTPLIB GTest::gtest GTest::gmock)
target_precompile_headers(evening REUSE_FROM engine)
