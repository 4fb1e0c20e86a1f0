# Sources are compiled a few folders at a time, as a unit reads the headers and compiles the inline functions of its bases only once. The units of a
# layer are like the volumes of an encyclopedia: each starts with a path that is listed here and ends before the next, so a new file changes one
# only. None takes much longer than half a minute. Files are named from the root, so that the compiler's cache serves every checkout.

set(engineUnits engine engine/animation engine/assets engine/core engine/net engine/render engine/scene engine/ui rules)
set(clientUnits framework framework/core/m framework/services framework/services/b framework/ui
    game game/casino game/casino/l game/ch game/features game/fi game/lobby game/lobby/p game/notifications
    game/slots game/slots/info game/slots/reels game/slots/results game/terms)
set(kitchenUnits tools tools/cook/machines tools/cook/run)
set(serverUnits backend backend/server backend/slots game game/features/cl game/features/co game/features/g game/features/i game/features/o
    game/features/r game/features/t)
set(testsUnits tests tests/content tests/engine/core tests/engine/p tests/framework/core tests/framework/services tests/framework/ui
    tests/game tests/game/d tests/game/features tests/game/features/b tests/game/features/ch tests/game/features/co tests/game/features/e
    tests/game/features/h tests/game/features/j tests/game/features/o tests/game/features/q tests/game/features/s tests/game/features/t
    tests/game/g tests/game/lobby tests/game/machines tests/game/machines/cl tests/game/machines/h tests/game/machines/ke
    tests/game/machines/me tests/game/machines/r tests/game/machines/w tests/game/machines/wi tests/game/n
    tests/game/slots tests/game/slots/p tests/game/slots/res tests/main tests/rules tests/support tests/tools)

# A feature is a unit, and so is a family of machines. Where a build follows every edit, only a few machines are, which go by their first letters.
file(GLOB features RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS game/features/*)
file(GLOB families RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS game/machines/*)
list(APPEND clientUnits ${features} ${families})
list(APPEND serverUnits ${families})
if(NOT CORVANE_CHECKED)
    foreach(letter L Q T a)
        list(TRANSFORM families APPEND /${letter} OUTPUT_VARIABLE letters)
        list(APPEND clientUnits ${letters})
    endforeach()
endif()

# Each brings a library's macros along or has flags of its own.
set(filesCompiledAlone engine/net/NetworkLink.cpp)

# Sets `result` to the units of the given sources.
function(make_units result layer)
    set(units)
    set(names)
    set(starts ${${layer}Units})
    list(SORT starts)
    list(SORT ARGN)
    foreach(source ${ARGN})
        if(source IN_LIST filesCompiledAlone)
            list(APPEND units ${CMAKE_SOURCE_DIR}/${source})
            continue()
        endif()
        while(starts)
            list(GET starts 0 next)
            if(source STRLESS next)
                break()
            endif()
            list(POP_FRONT starts name)
        endwhile()
        list(APPEND names ${name})
        string(APPEND "includes-${name}" "#include \"${source}\"\n")
    endforeach()

    list(REMOVE_DUPLICATES names)
    foreach(name ${names})
        set(unit ${CMAKE_CURRENT_BINARY_DIR}/units/${layer}/${name}.cpp)
        file(CONFIGURE OUTPUT ${unit} CONTENT "${includes-${name}}" @ONLY)
        list(APPEND units ${unit})
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()
