#include "game/features/raids/machine/widgets/RaidStashView.h"

#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/features/raids/machine/RaidsGameController.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaidStashView)

namespace {

std::string Shortened(std::int64_t amount, int decimals = 1) { return IntegerExtensions::FormatWithCommas(amount, true, false, decimals); }

const RaidsBaseGameLogicController& RaidLogic() { return *Raids().GameController()->RaidsLogicController(); }

}

void RaidStashView::OnComponentReady() {
    GameEngine::AddEventListener(BaseStorageEvent::OnItemStored, {this, &RaidStashView::OnItemStored});
    GameEngine::AddEventListener(RaidsEvents::OnOpenStash, {this, &RaidStashView::OnOpenStash});
}

void RaidStashView::Populate(Ref<PlayerStatsView> coinCounter) {
    statsView = std::move(coinCounter);
    tooltip->Populate({});
    UpdateStash(Raids().StoredCoins());
}

void RaidStashView::UpdateStash(std::int64_t newStashAmount, float duration) {
    stashTextTweener.Kill();
    goldImageTweener.Kill();
    stashTextTweener = Tween::Count(tweeningStashAmount, newStashAmount, duration, {this, &RaidStashView::SetStashText});
    const float fullness = std::clamp(float(newStashAmount) / float(fullPileAmount), 0.0f, 1.0f);
    goldImageTweener = Tween::Pivot(goldTransform, {goldTransform->Pivot().x, 1 - fullness}, duration);
}

void RaidStashView::SetStashText(std::int64_t value) {
    tweeningStashAmount = value;
    stashAmountText->SetText(Shortened(value, value > 999'999 ? 1 : 0));
}

void RaidStashView::OnItemStored(const BaseStorageEvent& event) {
    if (event.ItemId() != GameSettings<RaidsSettings>().RaidCoinCurrencyId() || !statsView) return;
    UpdateStash(Raids().StoredCoins());
    ShowNotification(event.Count());
}

void RaidStashView::ShowNotification(std::int64_t amount, bool showMultipliers) {
    if (amount > 0) {
        const Ptr<SpinResponse>& spin = RaidLogic().CurrentSpinResponse();
        winNotificationText->SetText("+" + Shortened(amount));
        multiplierTransform->SetActive(showMultipliers && spin); // hidden before the first spin of a visit, as there is no bet to show
        if (spin) {
            energyMultiplierText->SetText(ToText(RaidLogic().CurrentSpinBetMultiplier()));
            vipMultiplierText->SetText(ToText(spin->raidEventInfo.userRaidData.vipBoost));
        }
        winNotificationAnimator->SetTrigger("AppearUp");
    } else if (amount < 0) {
        AudioUtils::PlayAudioClip("RaidsCoinsLost");
        loseNotificationText->SetText(Shortened(amount));
        loseNotificationAnimator->SetTrigger("AppearDown");
    }
}

void RaidStashView::OnOpenStash(const RaidsEvent& event) {
    collection.Stop();
    collection = Start(Collect(event.OpenStashResponse));
}

Routine RaidStashView::Collect(Ptr<OpenStashResponse> opened) {
    labelAnimator->SetBool("IsPulsing", true);
    AudioUtils::PlayAudioClip("RaidsCollectionBurst");
    co_await Seconds{2};

    labelAnimator->SetBool("IsPulsing", false);
    if (const std::int64_t bet = RaidLogic().CurrentSpinBetMultiplier();
        GameSettings<RaidsSettings>().RaidsEnableStashMultiplierAnimation() && bet > 1) {
        amountMultiplierNotificationText->SetText(ToText(bet));
        amountMultiplierNotificationAnimator->SetTrigger("AppearUp");
        AudioUtils::PlayAudioClip("RaidsCollectionMultiplier");
        co_await Seconds{2};
        stashAmountText->SetText(Shortened(tweeningStashAmount = opened->totalCoinsAdded));
        amountAnimator->SetTrigger("Multiplied");
        AudioUtils::PlayAudioClip("MultiplierResult");
        co_await Seconds{1.5};
    } else {
        amountAnimator->SetTrigger("Collected");
        co_await Seconds{1};
    }

    Raids().PayOpenedStash();
    Answer<> landed;
    UpdateStash(0,
                GameEngine::GetService<DooberManager>()->CollectDoobers(opened->totalCoinsAdded, DooberManager::DooberType::Coin, landed));
    co_await landed;
    co_await Seconds{0.5};

    Raids().OnAwardMinimum(opened);
    UpdateStash(Raids().StoredCoins());
    ShowNotification(Raids().StoredCoins(), false);
    AudioUtils::PlayAudioClip("RaidsCollectionSeedReward");
}

}
