#include "game/hud/doobers/DooberSequenceView.h"

#include "engine/core/values/Random.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/hud/doobers/DooberView.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/stats/Withheld.h"
#include "game/settings/SettingsConfigController.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor::Corvane {

COMPONENT(DooberSequenceView)

namespace {

// The first coin lands after `FirstLanding` seconds. The counter goes on counting for `RackingAllowance` seconds after the last has landed.
constexpr float FirstLanding = 1, RackingAllowance = 0.2f;
constexpr float PathSpread = 3; // how far a coin strays on its way to the counter, in world units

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

void DooberSequenceView::OnComponentReady() {
    for (const char* eventType : {BaseLoadingScreenEvent::OnShown, ScratchersEvents::OnShown})
        GameEngine::AddEventListener(eventType, {this, &DooberSequenceView::Destroy});
}

void DooberSequenceView::OnComponentDestroyed() {
    sequence.Kill();
    if (withheld) withheld->Bring();
    coins = nullptr;
}

void DooberSequenceView::Kill() {
    if (!sequence) return;
    sequence.Kill(true);
    if (withheld) withheld->Bring();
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
    const float firstLanding = std::min(FirstLanding, length);
    sequence.InsertCallback(firstLanding, {this, [this, seconds = length - firstLanding] { CountUp(seconds); }});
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

void DooberSequenceView::CountUp(float seconds) {
    if (withheld) return withheld->Bring(seconds);
    const auto& settings = GameSettings();
    if (statsView) statsView->AnimateCurrencyById(isChips ? settings.InvitationalCurrencyId() : settings.RegularCurrencyId(), seconds);
}

void DooberSequenceView::SequenceComplete() {
    flight = nullptr;
    std::exchange(onComplete, {})();
    Destroy();
}

}
