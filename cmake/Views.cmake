# Generates the view classes of all templates, as headers in build/*/views.
add_executable(viewgen tools/viewgen/Main.cpp)
target_link_libraries(viewgen PRIVATE engine)
target_precompile_headers(viewgen REUSE_FROM engine)
file(GLOB_RECURSE templates CONFIGURE_DEPENDS ${HERE}/content/Export/UI/*.xml)
# Ninja must know the headers, or sources that include a changed one are only rebuilt by the next build.
set(views ${templates})
list(FILTER views EXCLUDE REGEX "_IPAD\\.xml$")
list(TRANSFORM views REPLACE "^.*/(.*)\\.xml$" "${CMAKE_BINARY_DIR}/views/\\1View.h")
list(REMOVE_DUPLICATES views)   # templates with the same name share a header
add_custom_command(
  OUTPUT ${CMAKE_BINARY_DIR}/views.stamp
  BYPRODUCTS ${views}
  COMMAND ${CMAKE_COMMAND} -E make_directory ${CMAKE_BINARY_DIR}/views
  COMMAND viewgen ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/views
  COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/views.stamp
  DEPENDS viewgen ${templates}
  COMMENT "Making the views" VERBATIM)
add_custom_target(views DEPENDS ${CMAKE_BINARY_DIR}/views.stamp)
