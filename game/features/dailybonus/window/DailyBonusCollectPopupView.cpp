#include "game/features/dailybonus/window/DailyBonusCollectPopupView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/DailyBonusSettings.h"
#include "game/features/dailybonus/window/DailyBonusView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyBonusCollectPopupView)

void DailyBonusCollectPopupView::OnComponentReady() {
    continueButton->SetOnClick({this, &DailyBonusCollectPopupView::OnContinueButtonClick});
}

void DailyBonusCollectPopupView::Populate(Ref<DailyBonusView> parent) {
    parentView = std::move(parent);
    const auto settings = GameSettings<DailyBonusSettings>();
    const int day = CorvaneEngine::PlayerStats()->GetNextBonusCount();
    isMaxReward = day >= settings.DailyBonusMaxRewardsCount();
    loginCountText->SetText(ToText(day));
    bonusTitleText->SetText(GetLocalizedString(day > 1 ? "BonusRewards" : "BonusReward"));

    bonusVO = BonusManager::GetBonusCalendarVo(day);
    winTweener = TweenUtils::TweenNumber(0, bonusVO->RewardAmount, rewardText, settings.DailyBonusWinAnimationTime());
    AudioUtils::PlayAudioClip(settings.DailyBonusWinTuneId(), 1);
    AudioUtils::PlayAudioClip(settings.DailyBonusCollectionSoundId());
    confettiContaier->SetActive(false);
    confettiContaier->SetActive(true);

    continueButton->OwnerSceneObject().SetActive(false);
    waitingSign->SetActive(true);
    GameEngine::AddEventListener(DailyBonusEvents::OnBonusClaimed, {this, &DailyBonusCollectPopupView::OnBonusClaimedEvent});
}

void DailyBonusCollectPopupView::OnBonusClaimedEvent(const DailyBonusEvent& event) {
    parentView->OnClaimed(event.Coins);
    parentView->RollCoinCounter(bonusVO->RewardAmount, GameSettings<DailyBonusSettings>().DailyBonusWinAnimationTime());
    GameEngine::RemoveEventListener(DailyBonusEvents::OnBonusClaimed, {this, &DailyBonusCollectPopupView::OnBonusClaimedEvent});
    waitingSign->SetActive(false);
    continueButton->OwnerSceneObject().SetActive(true);
}

void DailyBonusCollectPopupView::OnContinueButtonClick() {
    if (TweenUtils::FinishCount(winTweener, *continueButton)) return AudioUtils::PlayButtonSound();
    AudioUtils::StopAudioClip(GameSettings().DailyBonusWinTuneId(), 0.25f);
    parentView->OnClaimedPopupDone(*bonusVO);
    AudioUtils::PlayHappyButtonSound();
}

}
