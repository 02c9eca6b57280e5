# The view classes of all templates, as headers in build/*/views.
add_executable(viewgen tools/viewgen/Main.cpp)
target_link_libraries(viewgen PRIVATE engine)
target_precompile_headers(viewgen REUSE_FROM engine)
file(GLOB_RECURSE templates CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/Export/UI/*.xml)
add_custom_command(
  OUTPUT ${CMAKE_BINARY_DIR}/views.stamp
  COMMAND ${CMAKE_COMMAND} -E make_directory ${CMAKE_BINARY_DIR}/views
  COMMAND viewgen ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/views
  COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/views.stamp
  DEPENDS viewgen ${templates}
  COMMENT "Making the views")
add_custom_target(views DEPENDS ${CMAKE_BINARY_DIR}/views.stamp)
