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

// One flight of coins: a burst for every power of `burstLog` in the amount, and the counter's roll from the first landing on. If a loading
// screen ends it, `onComplete` is not called.
class DooberSequenceView : public BaseViewComponent {
public:
    // Answers its length in seconds. Coins that are withheld come into sight as they land.
    float Populate(std::int64_t amount, DooberManager::DooberType type, Delegate<void()> onComplete, Ptr<Withheld> withheld = {});
    double SecondsToLastLanding() const { return landsAt - Clock::Time(); }
    // Sends no more coins, leaves the counter as it is, and goes when those in the air have landed.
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
    float burstSpread = 3; // world units; at 0 all is one burst
    bool rollsCounter = true;

    FIELDS(DooberSequenceView, BaseViewComponent, burstLog, burstInterval, doobersPerBurst, dooberInterval, burstSpread, rollsCounter)
};

}
