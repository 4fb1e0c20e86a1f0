#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/dailybonus/DailyBonusRecords.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

class DailyBonusCalendarView;
class DailyBonusCollectPopupView;
class DailyBonusWheelView;
class PlayerHomeView;

// The timed bonus's window. It leads from the calendar to the day's coins, on to its wheel or its jackpot, and back to the calendar.
// Meanwhile the coin counter shows only what has been revealed.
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
