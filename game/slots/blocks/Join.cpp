#include "game/slots/blocks/Join.h"

#include "engine/core/Routine.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

namespace {

struct Joint : Object {
    Joint(int count, Delegate<void()> done) : missing(count), done(std::move(done)) {}

    void Arrive() {
        if (--missing == 0) std::exchange(done, nullptr)();
    }

    Routine WatchOver(Ptr<Joint> self) {
        do co_await NextFrame{};
        while (done && self.GetKeeper().Get()->users > 1);
        // Waits a frame: if the player has just left the machine, the owner of `done` is destroyed by then, and that is no error.
        if (done) co_await NextFrame{};
        if (!done) co_return;
        GameEngine::LogError("{0} of several shows ended without an answer", missing);
        done();
    }

    int missing;
    Delegate<void()> done;
};

}

Delegate<void()> Join(int count, Delegate<void()> done) {
    if (count <= 0) {
        done();
        return {};
    }
    const auto joint = Create<Joint>(count, std::move(done));
    Start(joint->WatchOver(joint));
    return {joint.Get(), [joint] { joint->Arrive(); }};
}

}
