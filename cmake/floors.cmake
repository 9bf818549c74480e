# Writes a source file into the build folder, only if it changed, and appends it to a list.
# Such files hold no absolute path, so that checkouts can share what ccache kept.
function(generate_source list_name file text)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/${file} CONTENT "${text}" @ONLY)
  set(${list_name} ${${list_name}} ${CMAKE_BINARY_DIR}/generated/${file} PARENT_SCOPE)
endfunction()

# Appends units to a list, each of which includes the sources whose folders begin with the same match of `group`. Where
# these have more than `size` bytes, there are several of like size. File-local names must differ within a group.
function(generate_units list_name group size)
  foreach(source ${ARGN})
    cmake_path(GET source PARENT_PATH folder)
    string(REGEX MATCH "${group}" group_of_${source} ${folder})
    file(SIZE ${CMAKE_SOURCE_DIR}/${source} bytes)
    string(APPEND size_of_${group_of_${source}} "+${bytes}")
  endforeach()
  foreach(source ${ARGN})
    set(unit ${group_of_${source}})
    set(total "(0${size_of_${unit}})")
    math(EXPR part "(0${done_of_${unit}}) * (${total} / ${size} + 1) / ${total}")
    file(SIZE ${CMAKE_SOURCE_DIR}/${source} bytes)
    string(APPEND done_of_${unit} "+${bytes}")
    if(part)
      string(APPEND unit _${part})
    endif()
    list(APPEND unit_names ${unit})
    string(APPEND includes_of_${unit} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES unit_names)
  foreach(unit ${unit_names})
    generate_source(${list_name} ${unit}.cpp "${includes_of_${unit}}")
  endforeach()
  set(${list_name} ${${list_name}} PARENT_SCOPE)
endfunction()

# A floor is a library of every source below its folder; it sees the floors under it and no other.
function(add_floor name namespace)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/([a-z]+_maker/|main[.]cpp)")
  # The rooms, in parts: few units pay for their headers, but in a debug build an edit compiles little.
  set(size 20000)
  if(CMAKE_BUILD_TYPE STREQUAL "Release")
    set(size 100000)
  endif()
  generate_units(units "^[^/]+/?[^/]*" ${size} ${sources})

  # RegisterTypes calls the class list of each folder, unless the floor has written that function itself.
  if(NOT ${name}/types.cpp IN_LIST sources)
    list(FILTER sources INCLUDE REGEX "/types[.]cpp$")
    foreach(source ${sources})
      string(REGEX REPLACE "^${name}/|[.]cpp$" "" path ${source})
      string(REGEX MATCHALL "[a-z0-9]+" words ${path})
      set(function Register)
      foreach(word ${words})
        string(SUBSTRING ${word} 0 1 first)
        string(SUBSTRING ${word} 1 -1 rest)
        string(TOUPPER ${first} first)
        string(APPEND function ${first}${rest})
      endforeach()
      string(APPEND calls "  void ${function}();\n  ${function}();\n")
    endforeach()
    generate_source(units ${name}_types.cpp "namespace ${namespace} {\nvoid RegisterTypes() {\n${calls}}\n}\n")
  endif()

  add_library(${name} STATIC ${units})
  # In angle brackets it holds no path of this checkout either
  target_precompile_headers(${name} PRIVATE <cmake/common_headers.h>)
  target_link_libraries(${name} PUBLIC ${ARGN})
endfunction()

# The tests of a floor with their fixtures. check_<floor> is what `./check FLOOR` builds: whatever else its tests need to
# run belongs there, so that they compile without waiting for it.
# Tests whose path matches `settled` are seldom edited and are compiled a folder at a time; the others one by one.
function(add_floor_tests name settled)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} tests/${name}/*.cpp)
  set(grouped ${sources})
  list(FILTER grouped INCLUDE REGEX ${settled})
  list(FILTER sources EXCLUDE REGEX ${settled})
  generate_units(sources ".+" 1000000 ${grouped})
  add_executable(${name}_tests ${sources})
  add_custom_target(check_${name})
  add_dependencies(check_${name} ${name}_tests)
  target_precompile_headers(${name}_tests REUSE_FROM test_support)
  file(CONFIGURE OUTPUT ${name}_suites.cmake CONTENT
       "set(floor ${name})\nset(program ${CMAKE_BINARY_DIR}/${name}_tests)\ninclude(${CMAKE_SOURCE_DIR}/cmake/suites.cmake)\n")
  set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${CMAKE_BINARY_DIR}/${name}_suites.cmake)

  # Fixtures that need this floor lie in tests/support/<floor>/; the tests of higher floors get them too.
  file(GLOB_RECURSE fixtures CONFIGURE_DEPENDS tests/support/${name}/*.cpp)
  if(fixtures)
    add_library(${name}_test_support STATIC ${fixtures})
    target_link_libraries(${name}_test_support PUBLIC ${all_fixtures} test_support ${name})
    target_precompile_headers(${name}_test_support REUSE_FROM test_support)
    list(PREPEND all_fixtures ${name}_test_support)
    set(all_fixtures ${all_fixtures} PARENT_SCOPE)
  endif()
  target_link_libraries(${name}_tests PRIVATE ${all_fixtures} test_support ${name})
endfunction()
