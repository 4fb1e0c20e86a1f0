#pragma once
#include "engine/core/Delegate.h"

#include <future>
#include <string>
#include <vector>

namespace Com::Velquor {

// Writes files on another thread, for what is saved while the game goes on: a disk takes longer than a frame may.
namespace LaterWrites {

struct File {
    std::string path, bytes;
};

// One after the other, each like Files::Write for the owner only. At a failure it stops, and `failed` hears of it some frames later.
void Begin(std::vector<File> files, Delegate<void(const std::string& error)> failed);
// Waits for the disk. Whoever reads or writes the same files calls it first.
void Finish();

// Set while there is a window. Without one nobody sees a frame that waits, and a second thread makes every allocation slower.
inline bool haveThread = false;
inline std::launch Way() { return haveThread ? std::launch::async : std::launch::deferred; }

}

}
