#include "game/hud/doobers/DooberSequenceView.h"

#include "engine/core/values/Random.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/hud/doobers/DooberView.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/stats/Withheld.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor::Corvane {

COMPONENT(DooberSequenceView)

namespace {

constexpr float FirstLanding = 1, RackingAllowance = 0.2f; // seconds
constexpr float PathSpread = 3;                            // world units

Vec2 RandomOffset(float within) {
    const float distance = within * std::sqrt(Random::Shared().Range(0.0f, 1.0f));
    const float angle = Random::Shared().Range(0.0f, 2 * std::numbers::pi_v<float>);
    return {distance * std::cos(angle), distance * std::sin(angle)};
}

Ref<SceneObject> Spawn(const std::string& assetId, SceneObject& parent, Vec2 offset) {
    const Ref<SceneObject> spawned = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    spawned->SetParentAndResetTransform(&parent);
    spawned->SetWorldPosition(parent.WorldPosition() + offset);
    return spawned;
}

}

void DooberSequenceView::Listen(bool isOn) {
    for (const char* eventType : {BaseLoadingScreenEvent::OnShown, ScratchersEvents::OnShown})
        ToggleListener(isOn, eventType, {this, &DooberSequenceView::Destroy});
}

void DooberSequenceView::OnComponentDestroyed() {
    sequence.Kill();
    if (withheld) withheld->Bring(); // what a loading screen cuts short has a new counter
    GiveCounterBack();
    coins = nullptr;
    Listen(false);
}

void DooberSequenceView::Kill() {
    if (!sequence) return;
    sequence.Kill(true);
    if (withheld) BringWithheld(0);
    counter = nullptr;
    CallAfter(FirstLanding + dooberInterval * float(doobersPerBurst) + RackingAllowance, {this, &DooberSequenceView::Destroy});
}

int DooberSequenceView::BurstsFor(std::int64_t amount) const {
    return amount < burstLog || burstLog < 2 ? 0 : int(float(std::log(double(float(amount))) / std::log(double(burstLog))));
}

float DooberSequenceView::Populate(std::int64_t amount, DooberManager::DooberType type, Delegate<void()> completed, Ptr<Withheld> reward) {
    onComplete = std::move(completed);
    withheld = std::move(reward);
    isChips = type == DooberManager::DooberType::Chip;
    statsView = PlayerStatsView::Current();
    target = isChips ? statsView->ChipDooberTarget() : statsView->CoinDooberTarget();
    if (rollsCounter && !withheld) counter = statsView->TakeOver();
    if (!isChips) coins = statsView->KeepCoinsInSight();
    flight = GameEngine::GetService<DooberManager>()->TakeOff();

    sequence = Sequence::New(this);
    float lastLanding = 0;
    for (int burst = 0, bursts = BurstsFor(amount); burst < bursts; ++burst) {
        const Vec2 offset = burst == 0 ? Vec2() : RandomOffset(burstSpread);
        const float start = burstInterval * float(burst);
        for (int coin = 0; coin < doobersPerBurst; ++coin) {
            const float flightTime = FirstLanding + dooberInterval * float(coin);
            lastLanding = start + flightTime;
            sequence.InsertCallback(start, {this, [this, offset, flightTime] { SpawnDoober(offset, flightTime); }});
        }
        if (burst == 0 || burstSpread > 0)
            sequence.InsertCallback(start, {this, [this, offset, burst] { SpawnDooberBurst(offset, burst); }});
    }
    landsAt = Clock::Time() + lastLanding;
    const float length = lastLanding + RackingAllowance;
    if (withheld)
        sequence.InsertCallback(std::min(FirstLanding, length),
                                {this, [this, length] { BringWithheld(std::max(length - FirstLanding, 0.0f)); }});
    else if (length > FirstLanding)
        sequence.InsertCallback(FirstLanding, {this, [this, amount, balance = statsView->CoinsToShow(), length] {
                                                   Rack(amount, balance, length - FirstLanding);
                                               }});
    sequence.InsertCallback(length, {this, &DooberSequenceView::SequenceComplete});
    return length;
}

void DooberSequenceView::SpawnDooberBurst(Vec2 offset, int burstIndex) {
    Spawn("DooberBurst", OwnerSceneObject(), offset);
    AudioUtils::PlayAudioClip(Format("DooberBurstSFX{0}", std::min(burstIndex + 1, 5)));
    AudioUtils::PlayAudioClip("DooberCoinBurstSFX");
}

void DooberSequenceView::SpawnDoober(Vec2 offset, float flightTime) {
    if (!target) return;
    const Ref<SceneObject> coin = Spawn(isChips ? "DooberChip" : "DooberCoin", OwnerSceneObject(), offset);
    const auto land = [this, doober = coin->Get<DooberView>()] {
        if (target) target->Collect();
        doober->Collect();
        AudioUtils::PlayAudioClip("DooberCoinCollectSFX");
    };
    Tween::Path(coin, {coin->WorldPosition() + RandomOffset(PathSpread), target->OwnerSceneObject().WorldPosition()}, flightTime)
        .Ease(Ease::InSine)
        .OnComplete({this, land});
}

// While the counter is frozen, the balance holds more that the player is yet to see, such as what a wheel will bring. These coins may be
// counted already, with others that landed before them.
void DooberSequenceView::Rack(std::int64_t amount, std::int64_t balanceAtStart, float duration) {
    if (!statsView || !rollsCounter) return;
    if (isChips) statsView->AnimateInvitationalCurrencyUpdate(duration);
    else if (!statsView->IsFrozen()) statsView->AnimateRegularCurrencyUpdate(duration);
    else {
        statsView->KillUpdateTween();
        const std::int64_t notCounted = balanceAtStart - statsView->GetCurrentDisplayedRegularCurrency();
        statsView->CountUp(duration, std::clamp<std::int64_t>(notCounted, 0, amount));
    }
}

// At a machine, only rolls move the counter.
void DooberSequenceView::BringWithheld(float seconds) {
    const bool rollsByItself = !statsView || statsView->IsFollowing();
    const std::int64_t coins = withheld->Amount();
    withheld->Bring(rollsByItself ? seconds : 0);
    if (!rollsByItself) statsView->CountUp(seconds, coins);
}

// The counter is given back first, so that what the caller then does to it stays.
void DooberSequenceView::SequenceComplete() {
    GiveCounterBack();
    if (withheld) withheld->Bring();
    else if (statsView && rollsCounter) statsView->Refresh();
    flight = nullptr;
    std::exchange(onComplete, {})();
    Destroy();
}

void DooberSequenceView::GiveCounterBack() {
    if (std::exchange(counter, {}) && statsView) statsView->KillUpdateTween();
}

}
