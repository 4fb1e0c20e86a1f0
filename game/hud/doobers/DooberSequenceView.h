#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/hud/doobers/DooberManager.h"

namespace Com::Velquor::Corvane {

class DooberTargetView;
class PlayerStatsView;
class Withheld;

// Lets the coins or chips of one win fly to their counter in the top bar, in bursts. A win that is `burstLog` times as large has one burst
// more. The counter starts to count up when the first coin lands. If a loading screen ends the flight, `onComplete` isn't called.
class DooberSequenceView : public BaseViewComponent {
public:
    // Starts the flight and returns its length in seconds. The counter doesn't show the coins `withheld` until they land.
    float Populate(std::int64_t amount, DooberManager::DooberType type, Delegate<void()> onComplete, Ptr<Withheld> withheld = {});
    double SecondsToLastLanding() const { return landsAt - Clock::Time(); }
    // Lets no more coins start, and leaves the counter as it is. The view is destroyed when the flying coins have landed.
    void Kill();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    int BurstsFor(std::int64_t amount) const;
    void SpawnDooberBurst(Vec2 offset, int burstIndex);
    void SpawnDoober(Vec2 offset, float flightTime);
    void CountUp(float seconds);
    void SequenceComplete();

    Sequence sequence;
    double landsAt = 0;
    bool isChips = false;
    Ref<PlayerStatsView> statsView;
    Ref<DooberTargetView> target;
    Latch::Hold coins, flight;
    Delegate<void()> onComplete;
    Ptr<Withheld> withheld;

    int burstLog = 50;
    float burstInterval = 0.5f;
    int doobersPerBurst = 10;
    float dooberInterval = 0.2f;
    float burstSpread = 3; // how far the bursts may lie from the first one, in world units; with 0, only the first has sparks and a sound

    FIELDS(DooberSequenceView, BaseViewComponent, burstLog, burstInterval, doobersPerBurst, dooberInterval, burstSpread)
};

}
