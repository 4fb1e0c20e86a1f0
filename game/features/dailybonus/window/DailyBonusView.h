#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/dailybonus/DailyBonusRecords.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

class DailyBonusCalendarView;
class DailyBonusCollectPopupView;
class DailyBonusWheelView;
class PlayerHomeView;

// The window of the daily bonus. It shows the calendar, then the coins of the day, then the wheel or the jackpot if the day has one, and
// the calendar again. The lobby's coin counter leaves out the day's coins until the player has seen them here.
class DailyBonusView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> lobby);

    void ShowCalendar();
    void ShowCollectPopup();
    void OnClaimedPopupDone(const BonusCalendarVO& claimedVo);
    void OnWheelSpinsCompleted();
    void OnCalendarClosed();

    void OnClaimed(Ptr<Withheld> coins) { unseenCoins = std::move(coins); }
    void RollCoinCounter(std::int64_t coins, float seconds) const;

protected:
    void OnComponentDestroyed() override;

private:
    void HideAllPopups();
    void ToggleStoreButtons(bool isOn) const;
    Routine DisplayCoinShower(std::string assetId);

    Ref<PlayerHomeView> homeView;
    Ptr<Withheld> unseenCoins;

    Ref<DailyBonusCollectPopupView> collectPopupView;
    Ref<DailyBonusCalendarView> calendarView;
    Ref<DailyBonusWheelView> wheelView;

    FIELDS(DailyBonusView, BaseViewComponent, collectPopupView, calendarView, wheelView)
};

}
