#include "game/slots/blocks/Stages.h"

#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/blocks/Join.h"

namespace Com::Velquor::Corvane {

void Stages::Add(Delegate<bool()> isDue, Show start) {
    stages.Add({std::move(isDue), std::move(start)});
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &Stages::Reset});
}

void Stages::Play(Delegate<void()> done) {
    const int next = stages.FindIndex(IsDue);
    if (next < 0) return done();
    stages[next].hasPlayed = true;
    // With Join the next animation starts exactly once, even if this one calls its `done` twice or never.
    stages[next].start(Join(1, {this, [this, done] { Play(done); }}));
}

void Stages::Reset() {
    for (Stage& stage : stages) stage.hasPlayed = false;
}

}
