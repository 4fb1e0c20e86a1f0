#include "game/features/dailybonus/window/DailyBonusWheelView.h"

#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/DailyBonusSettings.h"
#include "game/features/dailybonus/window/DailyBonusView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyBonusWheelView)

// Shows the wheel, and how many spins the player has. Leaves out spins whose wedge isn't in the client's configuration.
void DailyBonusWheelView::Populate(Ref<DailyBonusView> parent) {
    parentView = std::move(parent);
    winResultContainer->SetActive(false);
    if (wheel->Populate()) AudioUtils::PlayAudioClip(GameSettings().DailyBonusWheelAppearSoundId(), 0.5f);

    spinsLeft.Clear();
    for (const std::string& id : GameEngine::GetService<BonusManager>()->AwardedWheelVOsIds())
        if (const auto wedge = wheel->Rows().Find([&](const auto& row) { return row->Id == id; })) spinsLeft.Add(wedge);
    spinsLeftText->SetText(ToText(spinsLeft.Count()));
    OfferButton();
}

void DailyBonusWheelView::OfferButton() {
    spinButtonText->SetText(GetLocalizedString(spinsLeft.IsEmpty() ? "BonusWheelContinue" : "BonusWheelSpinButton"));
    spinButton->OwnerSceneObject().SetActive(true);
}

void DailyBonusWheelView::OnSpinButtonClick() {
    AudioUtils::PlayHappyButtonSound();
    AudioUtils::StopAudioClip(GameSettings().DailyBonusWinTuneId(), 0.25f);
    if (spinsLeft.IsEmpty()) return parentView->OnWheelSpinsCompleted();

    winResultContainer->SetActive(false);
    spinButton->OwnerSceneObject().SetActive(false);
    Start(Spin(spinsLeft.TakeAt(0)));
    spinsLeftText->SetText(ToText(spinsLeft.Count()));
    AudioUtils::StopAudioClip(GameSettings().DailyBonusWheelAppearSoundId(), 0.25f);
}

Routine DailyBonusWheelView::Spin(Ptr<BonusWheelVO> result) {
    Answer<> stopped, counted;
    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWheelSpinSoundId(), 0.2f);
    wheel->Turn(result->Id, {GameSettings().DailyBonusWheelNumberOfSpins(), GameSettings().DailyBonusWheelSpinTimeSeconds()}, stopped);
    co_await stopped;

    const float seconds = GameSettings<DailyBonusSettings>().DailyBonusWinAnimationTime();
    TweenUtils::TweenNumber(0, result->RewardAmount, wonAmountText, seconds, true, counted);
    parentView->RollCoinCounter(result->RewardAmount, seconds);
    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWinTuneId(), 1);
    winResultContainer->SetActive(true);
    co_await counted;
    OfferButton();
}

}
