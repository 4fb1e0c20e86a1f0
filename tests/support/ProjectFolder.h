#pragma once
#include <cstdlib>
#include <string>

namespace Com::Velquor {

// Where the sources lie: CORVANE_SOURCE, or else the working folder.
inline std::string ProjectFolder() {
    const char* folder = std::getenv("CORVANE_SOURCE");
    return folder ? folder : ".";
}

}
