#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Aside.h"

#include <memory>
#include <string>

namespace Com::Velquor {

// Writes files on another thread, as a disk takes longer than a frame may. The writes of one LaterWrites are carried out one at a time, in
// the order of `Begin`, and all of them even if the game ends. Each feature has a static LaterWrites of its own, so that none waits for
// another's files.
class LaterWrites final : FrameSystem {
public:
    LaterWrites() : FrameSystem(FramePhase::Arrivals) {}
    ~LaterWrites() override { Reset(); }

    // Starts `write` on another thread. Blocks before that until the previous write has ended. `write` must use nothing but bytes and
    // files. If it throws a FileError, `failed` is called in the `Arrivals` phase of a frame, and may begin another write.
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
