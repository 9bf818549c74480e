# Read by ctest. Adds each suite of a test program as one test: a process for every single test would take twice as long,
# since starting the game costs more than most of them. With $ZELKIN_SINGLE_TESTS it adds every single test instead.
if(NOT EXISTS ${program}) # only another floor's tests were built
  return()
endif()
execute_process(COMMAND ${program} --gtest_list_tests OUTPUT_VARIABLE lines COMMAND_ERROR_IS_FATAL ANY)
string(REGEX REPLACE "#[^\n]*" "" lines "${lines}") # parameters
string(REPLACE "\n" ";" lines "${lines}")
set(names)
foreach(line ${lines})
  if(line MATCHES "^([^ ]+)[.]")
    set(suite ${CMAKE_MATCH_1})
  elseif(NOT line MATCHES "DISABLED_" AND line MATCHES "^  ([^ ]+)")
    set(name ${suite})
    if(DEFINED ENV{ZELKIN_SINGLE_TESTS})
      string(APPEND name .${CMAKE_MATCH_1})
    endif()
    math(EXPR tests_of_${name} "0${tests_of_${name}} + 1")
    list(APPEND names ${name})
  endif()
endforeach()
list(REMOVE_DUPLICATES names)
foreach(name ${names})
  set(filter ${name})
  if(NOT DEFINED ENV{ZELKIN_SINGLE_TESTS})
    string(APPEND filter .*)
  endif()
  add_test(${name} ${CMAKE_CURRENT_LIST_DIR}/suite ${program} ${filter})
  # The largest suites start first. No test needs a display, and on one without a session bus libdbus leaks.
  set_tests_properties(${name} PROPERTIES LABELS ${floor} COST ${tests_of_${name}}
    ENVIRONMENT "ASAN_OPTIONS=handle_abort=1;DISPLAY=")
endforeach()
