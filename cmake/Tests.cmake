# All tests are one program; ./check runs it in as many shards as there are cores.
if(CHECK)
  sources(files tests)
  add_executable(tests ${files})
  add_dependencies(tests viewgen content)
  target_link_libraries(tests PRIVATE game engine proto packer server GTest::gtest GTest::gmock)
  target_precompile_headers(tests PRIVATE tests/Precompiled.h)
endif()
