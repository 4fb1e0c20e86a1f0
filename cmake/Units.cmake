# The sources of a folder are compiled as one unit, which takes less than half the time: most of a small file's cost is its headers.
# A unit names its files from the root, so that it reads the same in every checkout and the compiler's cache serves them all.

# Each is slow by itself or brings a library's macros along.
set(filesCompiledAlone engine/net/NetworkLink.cpp game/settings/SettingsGetters.cpp)
list(JOIN filesCompiledAlone "|" alone)
# A machine's own test is changed far more often than its siblings'.
string(APPEND alone "|^tests/game/machines/[a-z]+/[A-Z][^/]*$")

# Sets `result` to the units of the given sources.
function(make_units result layer)
    set(units)
    set(folders)
    foreach(source ${ARGN})
        if(source MATCHES "${alone}")
            list(APPEND units ${source})
        else()
            cmake_path(GET source PARENT_PATH folder)
            list(APPEND folders ${folder})
            string(APPEND "includes-${folder}" "#include \"${source}\"\n")
        endif()
    endforeach()

    list(REMOVE_DUPLICATES folders)
    foreach(folder ${folders})
        set(unit ${CMAKE_BINARY_DIR}/units/${layer}/${folder}.cpp)
        file(CONFIGURE OUTPUT ${unit} CONTENT "${includes-${folder}}" @ONLY)
        list(APPEND units ${unit})
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()
