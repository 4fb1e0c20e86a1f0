option(CORVANE_CHECKED "Build the tests, and everything under the sanitizers" OFF)
set(CORVANE_ONLY_TESTS "" CACHE STRING "Build only the test folders that match this pattern; scripts/build sets it")

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

include_directories(${CMAKE_SOURCE_DIR})
add_compile_options(-Wall -Wextra -Werror -Wno-invalid-offsetof -Wno-missing-field-initializers)
# A source that a unit includes (Units.cmake) is taken for a header, in which private types would be a mistake.
add_compile_options(-Wno-subobject-linkage)
# A division by zero throws like any other fault, and client and backend round their float sums alike.
add_compile_options(-fnon-call-exceptions -ffp-contract=off)

if(CORVANE_CHECKED)
    add_compile_options(-fno-pie -pipe)
    add_link_options(-no-pie -Wl,--as-needed)
    # To ask each pointer whether it overflows would take a tenth longer to compile, and the address sanitizer sees where one leads astray.
    set(sanitizers -fsanitize=address,undefined -fno-sanitize=null,alignment,object-size,pointer-overflow -fno-sanitize-recover=undefined)
    add_compile_options(-Og -g1 ${sanitizers})
    add_link_options(${sanitizers})
elseif(CMAKE_BUILD_TYPE STREQUAL Debug)
    # Names sources from the root, where the debugger starts: the compiler's cache may hold what another checkout has compiled.
    add_compile_options(-fdebug-prefix-map=../../= -fdebug-prefix-map=${CMAKE_BINARY_DIR}=.)
else()
    # What decodes other people's pictures is hard to take over: addresses differ at each start, overruns of the stack and of known buffers end the
    # program, and the tables of calls can't be written.
    add_compile_options(-fPIE -pipe -fstack-protector-strong -U_FORTIFY_SOURCE -D_FORTIFY_SOURCE=2)
    add_link_options(-pie -Wl,-z,relro,-z,now -Wl,--as-needed)
    add_compile_options(-O2 -DNDEBUG)
endif()
# g++ 12 raises these inside the standard library once it optimises.
add_compile_options(-Wno-restrict -Wno-stringop-overflow -Wno-stringop-overread -Wno-array-bounds -Wno-maybe-uninitialized)

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/scripts/compile)
    add_compile_options(-fpch-preprocess)
endif()
