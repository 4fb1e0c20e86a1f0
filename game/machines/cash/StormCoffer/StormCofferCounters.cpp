#include "game/machines/cash/StormCoffer/StormCofferCounters.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/StormCoffer/StormCofferSettings.h"

namespace Com::Velquor::Corvane::StormCoffer {

COMPONENT(StormCofferCashMultiplierCounterView)
COMPONENT(StormCofferFreeSpinsCounterView)

using Circles = StormCofferCashMultiplierCounterView;

void Circles::Populate(bool isLvl2) {
    tintObject->SetActive(!isLvl2);
    for (const auto& circle : multiplierSkeletons) circle->Play("TrailInitiation");
}

int Circles::CircleOf(int multiplier) {
    return Text::Split(GameSettings().StormCofferCashMultipliersStr(), '&').FindIndex([=](const std::string& text) {
        return Parse::Int(text) == multiplier;
    });
}

Vec2 Circles::GetMultiplierPosition(int multiplier) const {
    return multiplierSkeletons[CircleOf(multiplier)]->OwnerSceneObject().WorldPosition();
}

void Circles::PlayMultSelectionSequence(int multiplier, Delegate<void()> done) {
    currentSelectedMultIndex = CircleOf(multiplier);
    Start(Pick(currentSelectedMultIndex, std::move(done)));
}

Routine Circles::Pick(int selected, Delegate<void()> done) {
    // A light runs over the circles with the multipliers. It goes round twice, and stops in the third round. `PauseSeconds` is how long it
    // stays on a circle in each round, and `LastPauseSeconds` on the one at which it stops.
    static constexpr float PauseSeconds[] = {0.12f, 0.2f, 0.35f}, LastPauseSeconds = 0.5f;
    const int last = 2 * CASH_MULT_COUNT + selected;
    for (int step = 0; step <= last; ++step) {
        const int circle = step % CASH_MULT_COUNT;
        multiplierSkeletons[circle]->Play(step == last ? "WinAlive" : "TrailInitiation", {}, {}, step == last);
        AudioUtils::PlayAudioClip(step == last ? GameSettings().StormCofferMultRevealSoundId()
                                               : GameSettings().StormCofferMultSoundId(circle));
        co_await Seconds{step == last ? LastPauseSeconds : PauseSeconds[step / CASH_MULT_COUNT]};
    }
    done();
}

void Circles::ResetLastSelectedMultiplier() {
    if (currentSelectedMultIndex < 0) return;
    multiplierSkeletons[std::exchange(currentSelectedMultIndex, -1)]->Play("TrailInitiation");
    AudioUtils::PlayAudioClip(GameSettings().StormCofferMultResetSoundId());
}

using Counters = StormCofferFreeSpinsCounterView;

void Counters::UpdateCounters(const StormCofferStateEntry& state, bool onSpin) {
    const auto& settings = GameSettings();
    Update({*bonus1FSCounterText, *bonus1FSRadialBar, *bonus1FSCounterSkeleton, bonus1FreeSpins},
           {settings.StormCofferInitFreeSpinsLvl1(), settings.StormCofferMaxInitFreeSpinsLvl1(),
            settings.StormCofferSpinsPerFSIncrementLvl1()},
           state.SpinsSinceLastFGLvl1 + onSpin, onSpin);
    Update({*bonus2FSCounterText, *bonus2FSRadialBar, *bonus2FSCounterSkeleton, bonus2FreeSpins},
           {settings.StormCofferInitFreeSpinsLvl2(), settings.StormCofferMaxInitFreeSpinsLvl2(),
            settings.StormCofferSpinsPerFSIncrementLvl2()},
           state.SpinsSinceLastFGLvl2 + onSpin, onSpin);
}

void Counters::Update(const Counter& counter, const StormCofferLevel& level, int spins, bool onSpin) {
    const int before = std::exchange(counter.freeSpins, level.FreeSpins(spins));
    if (before > 0 && counter.freeSpins > before) AudioUtils::PlayAudioClip(GameSettings().StormCofferFSCounterIncSoundId());
    counter.text.SetText(ToText(counter.freeSpins));

    const float progress = level.Progress(spins);
    if (!onSpin || level.IsAtMost(spins)) return counter.radialBar.Show(progress);
    counter.skeleton.Play("Increment");
    if (progress < counter.radialBar.Value()) counter.radialBar.Lap(progress);
    else counter.radialBar.Raise(progress);
}

}
