#include "game/features/dailyrewards/window/DailyRewardsWheelView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyRewardsWheelView)

void DailyRewardsWheelView::Populate(const DailyRewardsManagerEvent& collect) {
    wheel->Populate();
    nextButton->SetOnClick({this, &DailyRewardsWheelView::OnNextButtonClick});
    Start(Present(collect.WheelVoId, collect.Reward, collect.RewardMultiplier));
}

// Shows the whole win: turns the wheel to the wedge `wedgeId`, and then counts up the coins. If there is no such wedge, the wheel stands
// still.
Routine DailyRewardsWheelView::Present(std::string wedgeId, std::int64_t amount, std::int64_t multiplier) {
    const std::int64_t total = Saturate::Multiply(amount, multiplier);
    Answer<> appeared, started, stopped, counted, stamped, accepted, dismissed;

    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWheelAppearSoundId(), 0.5f);
    AwaitAnimation(appeared);
    co_await appeared;
    AwaitTap("DailyRewardsTapToSpin", started);
    co_await started;

    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWheelSpinSoundId(), 0.2f);
    wheel->Turn(wedgeId, {GameSettings().DailyBonusWheelNumberOfSpins(), GameSettings().DailyBonusWheelSpinTimeSeconds()}, stopped);
    co_await stopped;

    rewardAnimator->OwnerSceneObject().SetActive(true);
    TweenUtils::TweenNumber(0, amount, rewardText);
    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWinTuneId(), 1);
    wheelAnimator->SetTrigger("Win");
    AwaitAnimation(counted);
    co_await counted;

    if (multiplier > 1) {
        stickerContainer->SetActive(true);
        stickerText->SetText(Format("x{0}", multiplier));
        AudioUtils::PlayAudioClip(GameSettings<DailyRewardsSettings>().MultiplierStampSoundId());
        wheelAnimator->SetTrigger("Stamp");
        AwaitAnimation(stamped);
        co_await stamped;
        rewardAnimator->SetTrigger("Pop");
        rewardPopEffect->SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().MultiplierResultSoundId());
        rewardText->SetText(FormatCount(total));
    }
    AwaitTap("DailyRewardsTap", accepted);
    co_await accepted;

    wheelAnimator->SetTrigger("Dismiss");
    rewardAnimator->SetTrigger("Dismiss");
    AwaitAnimation(dismissed);
    co_await dismissed;
    GameEngine::Dispatch<DailyRewardsManagerEvent>(DailyRewardsManagerEvent::OnWheelSpinsCompleted, "", total);
}

void DailyRewardsWheelView::AwaitTap(const char* hint, Delegate<void()> goOn) {
    onNext = std::move(goOn);
    tapHint->SetText(GetLocalizedString(hint));
    nextButton->OwnerSceneObject().SetActive(true);
    autoSkip = CallAfter(GameSettings().ShortAutoDismissPopupTimeMS() / 1000.0, {this, &DailyRewardsWheelView::NextStep});
}

void DailyRewardsWheelView::OnNextButtonClick() {
    AudioUtils::PlayNextButtonSound();
    NextStep();
}

void DailyRewardsWheelView::NextStep() {
    autoSkip.Stop();
    nextButton->OwnerSceneObject().SetActive(false);
    std::exchange(onNext, {})();
}

}
