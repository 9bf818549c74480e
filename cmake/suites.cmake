# Read by ctest. Adds each suite of a test program as one test: a process for every single test would take twice as long,
# since starting the game costs more than most of them.
if(NOT EXISTS ${program}) # only another floor's tests were built
  return()
endif()
execute_process(COMMAND ${program} --gtest_list_tests OUTPUT_VARIABLE lines COMMAND_ERROR_IS_FATAL ANY)
string(REGEX REPLACE "#[^\n]*" "" lines "${lines}") # parameters
string(REPLACE "\n" ";" lines "${lines}")
set(suites)
foreach(line ${lines})
  if(line MATCHES "^([^ ]+)[.]")
    set(suite ${CMAKE_MATCH_1})
  elseif(line MATCHES "^  " AND NOT line MATCHES "DISABLED_")
    math(EXPR tests_of_${suite} "0${tests_of_${suite}} + 1")
    list(APPEND suites ${suite})
  endif()
endforeach()
list(REMOVE_DUPLICATES suites)
foreach(suite ${suites})
  # An exception that a test does not catch ends the program with the stack of the throw.
  add_test(${suite} ${program} --gtest_filter=${suite}.* --gtest_catch_exceptions=0)
  # The largest suites start first.
  set_tests_properties(${suite} PROPERTIES LABELS ${floor} COST ${tests_of_${suite}} ENVIRONMENT ASAN_OPTIONS=handle_abort=1)
endforeach()
