#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Aside.h"

#include <memory>
#include <string>

namespace Com::Velquor {

// Writes files on another thread, for what is saved while the game goes on: a disk takes longer than a frame may.
// Each user has one static object, so that nobody waits for the files of others. One write runs at a time, in the order in which they were
// begun, and each is carried out, also when the game ends.
class LaterWrites final : FrameSystem {
public:
    LaterWrites() : FrameSystem(FramePhase::Arrivals) {}
    ~LaterWrites() override { Reset(); }

    // Waits for the former write. `write` touches nothing but bytes and files; when it throws a FileError, `failed` hears of it in the
    // arrivals of a frame, so it may begin another.
    void Begin(std::function<void()> write, Delegate<void(const std::string& error)> failed);
    bool IsIdle() const { return !written; }
    // Waits until nothing is being written, and calls nobody. Call it before you read or write the same files.
    void Finish();

private:
    struct Failure {
        Delegate<void(const std::string& error)> hearer;
        std::string error;
    };

    void Step() override;
    void Reset() override;

    Delegate<void(const std::string& error)> failed;
    std::unique_ptr<Aside<void>> written;
    List<Failure> failures; // that nobody has heard of yet
};

}
