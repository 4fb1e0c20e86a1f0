#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Aside.h"

#include <memory>
#include <string>

namespace Com::Velquor {

// Writes files on another thread, for what is saved while the game goes on: a disk takes longer than a frame may. Each user has a static
// LaterWrites of its own, so that none waits for another's files. The writes of one run one at a time, in the order in which they were
// begun, and all are carried out, even when the game ends.
class LaterWrites final : FrameSystem {
public:
    LaterWrites() : FrameSystem(FramePhase::Arrivals) {}
    ~LaterWrites() override { Reset(); }

    // Waits until the former write has ended, and begins `write`, which may use nothing but bytes and files. If it throws a FileError,
    // `failed` is called in the `Arrivals` phase of a frame, where it may begin another write.
    void Begin(std::function<void()> write, Delegate<void(const std::string& error)> failed);
    bool IsIdle() const { return !written; }
    // Waits until nothing is being written, without calling `failed`. Call it before you read or write the same files.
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
    List<Failure> failures; // for which `hearer` hasn't been called yet
};

}
