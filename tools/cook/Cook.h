#pragma once
#include <string>
#include <vector>

namespace Com::Velquor::Cook {

struct Options {
    std::string source;   // the project's root
    std::string out;      // where the results go; bundles and files of earlier runs are deleted there
    std::string cache;    // may be shared by cooks that run at the same time
    std::string packages; // node_modules; without it there are no fonts and icons
    bool keepsGoing = false;
};

struct Result {
    std::vector<std::string> faults; // each "file:line: what is wrong", ordered
    bool wasUpToDate = false;
    int entries = 0, bundles = 0, rows = 0, texts = 0;
    int made = 0, reused = 0; // how many results were not in the cache, and how many were
};

// Turns all content files of a project into what the game and the backend read. If one has a fault, nothing is written, unless `keepsGoing`
// is set. Call it on the main thread.
Result Run(const Options& options);

}
