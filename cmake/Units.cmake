# The sources of a folder are compiled as one unit, which takes less than half the time: most of a small file's cost is its headers.
# A unit names its files from the root, so that it reads the same in every checkout and the compiler's cache serves them all.

# Each is slow by itself, brings a library's macros along or has flags of its own.
set(filesCompiledAlone engine/net/NetworkLink.cpp)
list(JOIN filesCompiledAlone "|" alone)
# Who names the tests to build changes them, and mostly a machine's own.
if(CORVANE_ONLY_TESTS)
    string(APPEND alone "|^tests/game/machines/[a-z]+/[A-Z][^/]*$")
endif()

# Sets `result` to the unit of a source. A few machines of a family, or their tests, take little longer than one, as most of the work is the
# base that they share. They go by their first letters, so a new machine changes one unit only. A feature is one unit with its windows.
function(unit_of result source)
    if(source MATCHES "^((tests/)?game/machines/[a-z]+)/([A-Z])[A-Za-z]+(/|Test\\.cpp$)")
        set(unit ${CMAKE_MATCH_1})
        set(letter ${CMAKE_MATCH_3})
        foreach(letters A-K L-P Q-S T-Z)
            if(letter MATCHES "[${letters}]")
                string(APPEND unit "/${letters}")
            endif()
        endforeach()
    elseif(source MATCHES "^game/features/[a-z]+")
        set(unit ${CMAKE_MATCH_0})
    else()
        cmake_path(GET source PARENT_PATH unit)
    endif()
    string(REPLACE ".cpp" "" unit ${unit})
    set(${result} ${unit} PARENT_SCOPE)
endfunction()

# Sets `result` to the units of the given sources.
function(make_units result layer)
    set(units)
    set(names)
    foreach(source ${ARGN})
        if(source MATCHES "${alone}")
            list(APPEND units ${CMAKE_SOURCE_DIR}/${source})
        else()
            unit_of(unit ${source})
            list(APPEND names ${unit})
            string(APPEND "includes-${unit}" "#include \"${source}\"\n")
        endif()
    endforeach()

    list(REMOVE_DUPLICATES names)
    foreach(name ${names})
        set(unit ${CMAKE_CURRENT_BINARY_DIR}/units/${layer}/${name}.cpp)
        file(CONFIGURE OUTPUT ${unit} CONTENT "${includes-${name}}" @ONLY)
        list(APPEND units ${unit})
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()
