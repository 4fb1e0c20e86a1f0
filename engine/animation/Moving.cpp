/*
 * Steps the listed components in the animation phase and drops those that are done. `KeepMoving`
 * lists a component, at most once thanks to `isListed`, and `wantsStep` decides after the step
 * whether it stays. A component at rest comes back by calling `KeepMoving` again.
 */
#include "engine/animation/Moving.h"
#include "engine/core/FrameLoop.h"

namespace Com::Velquor {

class MovingSystem final : public FrameSystem {
public:
    MovingSystem() : FrameSystem(FramePhase::Animation, 1) {}

    void Add(Moving& moving) {
        moving.wantsStep = true;
        if (!std::exchange(moving.isListed, true)) all.Add(&moving);
    }

    void Step() override {
        // Goes by index and counts afresh, as `Advance` may list more components.
        for (int i = 0; i < all.Count(); ++i) {
            Moving* moving = all[i].Get();
            if (!moving) continue;
            // Cleared before the call, so that a `KeepMoving` made inside `Advance` counts even if
            // that returns false.
            moving->wantsStep = false;
            bool goesOn = false;
            Guarded([&] { goesOn = moving->Advance(Clock::DeltaTime()); });
            if (goesOn && all[i]) moving->wantsStep = true;
        }
        all.RemoveAll([](const Ref<Moving>& listed) {
            Moving* moving = listed.Get();
            return !moving || !(moving->isListed = moving->wantsStep);
        });
    }

    void Reset() override {
        // A flag left set would keep the component from being listed again.
        for (const auto& moving : all)
            if (moving) moving->isListed = false;
        all.Clear();
    }

    void Report(List<std::string>& lines) const override {
        for (const auto& moving : all)
            if (std::string line = moving ? moving->Activity() : ""; !line.empty()) lines.Add(std::move(line));
    }

private:
    List<Ref<Moving>> all;
};

static MovingSystem movingSystem;

void Moving::KeepMoving() { movingSystem.Add(*this); }

}
