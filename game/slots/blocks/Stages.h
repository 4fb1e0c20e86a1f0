#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The shows that a hook passes before its base step, in their order. Each plays when it is due, and at most once a spin.
//     stages.Add({this, &View::HasGems}, {this, &View::CollectGems});                   // in OnComponentReady
//     stages.Play(Hold("gems", {this, [this] { Base::PreOnAllReelsStopped(); }}));      // in the hook
class Stages : public Object {
public:
    using Show = Delegate<void(Delegate<void()> done)>;

    void Add(Delegate<bool()> isDue, Show start);
    bool IsAnyDue() const { return stages.Any(IsDue); }
    // Calls `done` when none is due any more.
    void Play(Delegate<void()> done);
    // The start of a spin does this by itself.
    void Reset();

private:
    struct Stage {
        Delegate<bool()> isDue;
        Show start;
        bool hasPlayed = false;
    };

    static bool IsDue(const Stage& stage) { return !stage.hasPlayed && stage.isDue(); }

    List<Stage> stages;
};

}
