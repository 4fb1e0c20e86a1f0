#pragma once
#include "engine/core/Delegate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Animations that a machine plays one after the other before it goes on with a step of the base class. Each plays at most once a spin, and
// only if its `isDue` returns true.
//     stages.Add({this, &View::HasGems}, {this, &View::CollectGems});                   // in OnComponentReady
//     stages.Play(Hold("gems", {this, [this] { Base::PreOnAllReelsStopped(); }}));      // in the override
class Stages : public Object {
public:
    using Show = Delegate<void(Delegate<void()> done)>;

    void Add(Delegate<bool()> isDue, Show start);
    bool IsAnyDue() const { return stages.Any(IsDue); }
    // Plays one after the other all animations that are due, then calls `done`.
    void Play(Delegate<void()> done);
    // Lets each animation play again. Called at the start of a spin.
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
