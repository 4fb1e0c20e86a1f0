# Read by ctest: hands it the tests of `program`, a suite to a process. A sanitized process takes seconds to touch its memory for the first
# time, which is more than most tests need. A suite that runs for every machine has a process for each, and so have the parts of a long one.
cmake_policy(VERSION 3.25)

execute_process(COMMAND ${program} --gtest_list_tests WORKING_DIRECTORY ${root} OUTPUT_VARIABLE listing COMMAND_ERROR_IS_FATAL ANY)
string(REGEX REPLACE " *#[^\n]*" "" listing "${listing}")
string(REGEX MATCHALL "[^\n]+" lines "${listing}")

file(GLOB titles ${root}/game/machines/*/*/*.machine.jsonc)
list(TRANSFORM titles REPLACE ".*/([^.]*)[^/]*$" "\\1")

set(groups)
foreach(line ${lines})
    if(NOT line MATCHES "^  (.*)")
        set(suite ${line})
        continue()
    endif()
    set(test ${suite}${CMAKE_MATCH_1})
    string(REGEX REPLACE "\\.$" "" group ${suite})
    string(REGEX MATCH "/([A-Za-z]+)[^/]*$" parameter ${line})
    if(parameter AND CMAKE_MATCH_1 IN_LIST titles)
        string(APPEND group /${CMAKE_MATCH_1})
    elseif(line MATCHES "/(Part[0-9]+)$")
        string(APPEND group /${CMAKE_MATCH_1})
    endif()
    list(APPEND groups ${group})
    string(APPEND "filter-${group}" ":${test}")
endforeach()

list(REMOVE_DUPLICATES groups)
foreach(group ${groups})
    add_test(${group} ${program} "--gtest_filter=${filter-${group}}")
    # The longest start first, so that the last cores end together. Later runs know how long each has taken.
    string(LENGTH "${filter-${group}}" cost)
    if(group MATCHES "/")
        math(EXPR cost "${cost} + 100000")
    endif()
    set_tests_properties(${group} PROPERTIES COST ${cost} WORKING_DIRECTORY ${root} TIMEOUT 1800 FAIL_REGULAR_EXPRESSION "Running 0 tests")
endforeach()
