# scripts/setup installs all of these.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Boost 1.81 REQUIRED)

pkg_check_modules(forAll REQUIRED IMPORTED_TARGET sdl2 SDL2_image libwebp freetype2 harfbuzz openal vorbisfile libcurl openssl zlib libdeflate libpcre2-8)
pkg_check_modules(forServer REQUIRED IMPORTED_TARGET sqlite3)
pkg_check_modules(forCook REQUIRED IMPORTED_TARGET librsvg-2.0 libxml-2.0 vorbisenc vorbis ogg)
pkg_check_modules(forTests REQUIRED gmock benchmark)
find_library(synthesizer libfluidsynth.so.3 REQUIRED)

# All layers compile with the same flags, so that one precompiled header serves them.
add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::forAll Boost::headers Threads::Threads)
target_include_directories(libraries SYSTEM INTERFACE ${forCook_INCLUDE_DIRS})

add_library(serverLibraries INTERFACE)
target_link_libraries(serverLibraries INTERFACE ${forServer_LINK_LIBRARIES})
add_library(cookLibraries INTERFACE)
target_link_libraries(cookLibraries INTERFACE ${forCook_LINK_LIBRARIES} ${synthesizer})
add_library(testLibraries INTERFACE)
target_link_libraries(testLibraries INTERFACE ${forTests_LINK_LIBRARIES})
