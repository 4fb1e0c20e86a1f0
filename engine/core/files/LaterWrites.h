#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Aside.h"

#include <memory>
#include <string>

namespace Com::Velquor {

// Writes files on another thread, for what is saved while the game goes on: a disk takes longer than a frame may.
// Each user has one static object, so that nobody waits for the files of others; when the game ends, what was begun is finished.
class LaterWrites final : FrameSystem {
public:
    LaterWrites() : FrameSystem(FramePhase::Arrivals) {}

    // Waits for the former one. `write` touches nothing but bytes and files; when it throws a FileError, `failed` hears of it in a later
    // frame.
    void Begin(std::function<void()> write, Delegate<void(const std::string& error)> failed);
    bool IsIdle() const { return !written; }
    // Waits for the disk. Whoever reads or writes the same files calls it first.
    void Finish();

    // Set while there is a window. Without one nobody sees a frame that waits, and a second thread makes every allocation slower.
    inline static bool haveThread = false;

private:
    void Step() override;
    void Reset() override;

    Delegate<void(const std::string& error)> failed;
    std::unique_ptr<Aside<void>> written;
};

}
