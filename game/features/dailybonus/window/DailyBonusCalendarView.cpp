#include "game/features/dailybonus/window/DailyBonusCalendarView.h"

#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsEnum.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/window/DailyBonusView.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyBonusCalendarView)
COMPONENT(DailyBonusCalendarTileView)
COMPONENT(DailyBonusCalendarRewardView)

void DailyBonusCalendarView::Listen(bool isOn) {
    for (const char* event : {DailyBonusEvents::OnBonusExpired, DailyBonusEvents::OnBonusReadyToCollect, DailyBonusEvents::OnBonusClaimed,
                              DailyBonusEvents::OnBonusDataChanged})
        ToggleListener(isOn, event, {this, &DailyBonusCalendarView::Refresh});
}

void DailyBonusCalendarView::Populate(Ref<DailyBonusView> parent) {
    parentView = std::move(parent);
    Refresh();
}

void DailyBonusCalendarView::Refresh() {
    rewardTilesContainer->RemoveAllChildren();
    dayTilesContainer->RemoveAllChildren();
    for (const Ptr<BonusCalendarVO>& day : BonusManager::SortedBonusCalendarVos()) {
        if (dayTilesContainer->ChildCount() % std::max(numberOfTilesPerRow, 1) == 0)
            calendarRewardTemplate->Instantiate<DailyBonusCalendarRewardView>(rewardTilesContainer)->Populate(day->RewardAmount);
        dayTileTemplate->Instantiate<DailyBonusCalendarTileView>(dayTilesContainer)->Populate(this, *day);
    }

    const int collected = CorvaneEngine::PlayerStats()->GetCollectedtBonusCount();
    loginCountText->SetText(ToText(collected));
    bonusTitleText->SetText(GetLocalizedString(collected == 1 ? "BonusReward" : "BonusRewards"));
    hintText->SetText(GetLocalizedString(collected == 0 ? "BonusNewCalendar" : "BonusHint"));

    const auto bonus = GameEngine::GetService<BonusManager>();
    const bool isWaiting = bonus->GetRemainingDailyBonusMS() > 0;
    statusText->SetText(GetLocalizedString(isWaiting ? "BonusNextDayIn" : "BonusCollectWithin"));
    ShowCountdown(isWaiting ? bonus->NextDailyBonusTime() : bonus->DailyBonusExpiryTime());
}

void DailyBonusCalendarView::OnDayTileClicked() { parentView->ShowCollectPopup(); }

void DailyBonusCalendarView::Close() {
    Hide();
    parentView->OnCalendarClosed();
}

void DailyBonusCalendarTileView::Populate(Ref<DailyBonusCalendarView> owner, const BonusCalendarVO& day) {
    const auto stats = CorvaneEngine::PlayerStats();
    const bool isCollected = stats->GetCollectedtBonusCount() >= day.CollectionIndex;
    const bool isReady = day.CollectionIndex == stats->GetNextBonusCount() && GameEngine::GetService<BonusManager>()->IsReadyToCollect();

    OwnerSceneObject().SetName(Format("day{0}", day.CollectionIndex));
    dayText->SetText(ToText(day.CollectionIndex));
    checkMarkImg->SetActive(isCollected);
    if (!isCollected) backgroundImg->SetColor(StringExtensions::HexToColor(day.TileColor));
    tileButton->SetInteractable(isReady);
    tileButton->SetOnClick({this, [owner] { AudioUtils::PlayButtonSound(), owner->OnDayTileClicked(); }});
    if (isReady) DisplayReadyToCollect();
    else if (!isCollected) DisplayPrize(day);
}

// Shows below the day's prize how many coins it can bring. For spins of the wheel, that is the wheel's highest prize multiplied by the
// number of spins.
void DailyBonusCalendarTileView::DisplayPrize(const BonusCalendarVO& day) {
    const auto shorten = [](std::int64_t coins) { return FormatCount(coins, {.form = CountForm::Short}); };
    std::int64_t best = 0;
    for (const Ptr<BonusWheelVO>& wedge : BonusManager::WheelVos()) best = std::max(best, wedge->RewardAmount);
    valueText->SetText(day.HasJackpotReward    ? shorten(day.JackpotAmount)
                       : day.NumberOfSpins > 0 ? Format(GetLocalizedString("BonusUpTo"), shorten(best * day.NumberOfSpins))
                                               : shorten(day.RewardAmount));
    if (day.HasJackpotReward) {
        using enum JackpotTypeEnum;
        jackpotContainer->SetActive(true);
        const auto type = ValueOf<JackpotTypeEnum>(day.JackpotType);
        const Ref<Label> label = type == Platinum ? platinumJackpot : type == Gold ? goldJackpot : type == Silver ? silverJackpot : nullptr;
        if (!label) return;
        label->OwnerSceneObject().SetActive(true);
        label->SetText(GetLocalizedString(day.Title));
    } else if (day.NumberOfSpins >= 1) {
        spinsContainer->SetActive(true);
        spinText->SetText(GetLocalizedString(day.Title));
    } else {
        coinsImg->SetActive(true);
    }
}

void DailyBonusCalendarTileView::DisplayReadyToCollect() {
    readyLight->SetActive(true);
    infoText->OwnerSceneObject().SetActive(true);
    infoText->SetText(GetLocalizedString("BonusCollect"));
    Tween::Fade(infoText, 0.5f, 0.5f).Ease(Ease::Linear).Loops(Tween::Endless, LoopType::Yoyo);
}

void DailyBonusCalendarRewardView::Populate(std::int64_t rewardAmount) {
    rewardText->SetText(FormatCount(rewardAmount, {.form = CountForm::Short}));
}

}
