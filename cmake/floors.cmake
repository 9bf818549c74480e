# Writes a source file into the build folder, only if it changed, and appends it to a list.
# Such files hold no absolute path, so that checkouts can share what ccache kept.
function(generate_source list_name file text)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/${file} CONTENT "${text}" @ONLY)
  set(${list_name} ${${list_name}} ${CMAKE_BINARY_DIR}/generated/${file} PARENT_SCOPE)
endfunction()

# Appends one unit for each folder of the sources to a list. File-local names must differ within a folder.
function(generate_units list_name)
  foreach(source ${ARGN})
    cmake_path(GET source PARENT_PATH folder)
    list(APPEND unit_folders ${folder})
    string(APPEND includes_of_${folder} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES unit_folders)
  foreach(folder ${unit_folders})
    generate_source(${list_name} ${folder}.cpp "${includes_of_${folder}}")
  endforeach()
  set(${list_name} ${${list_name}} PARENT_SCOPE)
endfunction()

# A floor is a library of every source below its folder; it sees the floors under it and no other.
function(add_floor name namespace)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/([a-z]+_maker/|main[.]cpp)")
  generate_units(units ${sources})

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

# The tests of a floor with their fixtures, and one file that includes every header up to that floor: two classes of
# one name then fail to compile, where they would otherwise link and corrupt memory.
# Tests whose path matches `settled` are seldom edited and are compiled a folder at a time; the others one by one.
function(add_floor_tests name settled)
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${name}/*.h)
  list(FILTER headers EXCLUDE REGEX "/[a-z]+_maker/")
  list(TRANSFORM headers REPLACE ".+" "#include \"\\0\"\n")
  string(JOIN "" all_headers "${all_headers}" ${headers})
  set(all_headers "${all_headers}" PARENT_SCOPE)

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} tests/${name}/*.cpp)
  set(grouped ${sources})
  list(FILTER grouped INCLUDE REGEX ${settled})
  list(FILTER sources EXCLUDE REGEX ${settled})
  generate_units(sources ${grouped})
  generate_source(sources ${name}_headers.cpp "${all_headers}")
  add_executable(${name}_tests ${sources})
  target_precompile_headers(${name}_tests REUSE_FROM test_support)
  gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 PROPERTIES LABELS ${name})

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
