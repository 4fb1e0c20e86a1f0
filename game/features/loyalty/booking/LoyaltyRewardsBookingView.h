#pragma once
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/features/loyalty/booking/LoyaltyRewardsDayView.h"

namespace Com::Velquor {
class Animator;
class Template;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The calendar, on which the player picks the nights of a stay or the day of a buffet, with the price beside it. `LoyaltyRewardsManager`
// keeps the selection. The calendar has five rows: if a month needs a sixth, its last days are shown only with the next month.
class BaseLoyaltyRewardsBookingView : public BaseViewComponent {
public:
    static constexpr int calendarDays = 35, MaxDiners = 2;

    virtual void Populate(const List<Ptr<DailyRateTO>>& rates, const Ptr<LoyaltyRewardsTileVO>& tile);
    // The first click selects a night, a click on a later day extends the stay to that day, and any other click starts a new selection.
    void ValidateClick(DateTime date);

protected:
    // Shows that the selected days can be booked, or why they can't. An empty `text` leaves the shown text as it is.
    virtual void ShowVerdict(bool isBookable, const std::string& text) = 0;
    virtual void OnCostChanged() {}
    virtual void OnDinersChanged() {}

    bool lastValidSelection = false; // whether the previous selection could be booked; if not, the tooltip that says why is already open

    Ref<Button> nextButton;

private:
    bool IsBuffet() const { return currentTileVo->IsBuffet(); }
    bool ValidVIPLevelOrHasOwedBookings() const;
    int MaxDays() const;
    Ptr<DailyRateTO> RateOf(DateTime date) const { return dailyRatesMap.Get(DayText(date)); }
    LoyaltyRewardsCostInfo Cost(const List<DateTime>& dates) const;
    // Why these days can't be booked, as a text for the player. Empty if they can.
    std::string ObjectionTo(const List<DateTime>& days) const;
    LoyaltyRewardsDayView::Day DayAt(DateTime date) const;
    DateTime FirstCell() const { return currentDate.AddDays(-int(currentDate.DayOfWeek())); }

    void ReadRates(const List<Ptr<DailyRateTO>>& rates);
    void TurnMonth(int step);
    void ChangeDiners(int step);
    void RefreshDiners(bool isBookable);
    void RefreshBuyInfo(bool isBookable);
    void RefreshCalendar();
    void ColorTotal(bool isAffordable);

    Ptr<LoyaltyRewardsTileVO> currentTileVo;
    DailyRatesMap dailyRatesMap;
    DateTime currentDate; // the first day of the month that is shown
    DateTime minDate, maxDate;
    int currentBuffetGuestCount = 1;
    List<Ref<LoyaltyRewardsDayView>> dayViews;

    Ref<SceneObject> daysContainer, guestsContainer;
    Ptr<Template> dayViewTemplate;
    Ref<Label> nightsHint, currentMonthText, guestsText, yourGemsNumberText, baseCostNumberText, vipDiscountNumberText, totalCostNumberText;
    Ref<Button> previousMonthButton, nextMonthButton, guestsPlusButton, guestsMinusButton;
    List<Ref<SceneObject>> nonBuffetTransforms;

    FIELDS(BaseLoyaltyRewardsBookingView, BaseViewComponent, nextButton, daysContainer, guestsContainer, dayViewTemplate, nightsHint,
           currentMonthText, guestsText, yourGemsNumberText, baseCostNumberText, vipDiscountNumberText, totalCostNumberText,
           previousMonthButton, nextMonthButton, guestsPlusButton, guestsMinusButton, nonBuffetTransforms)
};

// An older design of the page on which the player chooses the days. It is used only if `bookingViewTemplate` of the window's template names
// it.
class LoyaltyRewardsBookingView : public BaseLoyaltyRewardsBookingView {
protected:
    void ShowVerdict(bool isBookable, const std::string& text) override;
    void OnDinersChanged() override;

private:
    Ref<Animator> tooltipAnimator;
    Ref<Label> tooltipText;

    FIELDS(LoyaltyRewardsBookingView, BaseLoyaltyRewardsBookingView, tooltipAnimator, tooltipText)
};

// The newer design of the page on which the player chooses the days. It also names the resort fee. If the player must update the game
// before he can book, it shows `updateButton` instead of `nextButton`.
class LoyaltyRewardsBookingView_v2 : public BaseLoyaltyRewardsBookingView {
public:
    void Populate(const List<Ptr<DailyRateTO>>& rates, const Ptr<LoyaltyRewardsTileVO>& tile) override;

protected:
    void ShowVerdict(bool isBookable, const std::string& text) override;
    void OnCostChanged() override;

private:
    void OnUpdateButtonClick();

    Ref<Label> resortFeeText;
    Ref<Button> updateButton;
    Ref<BaseTooltip> tooltip;

    FIELDS(LoyaltyRewardsBookingView_v2, BaseLoyaltyRewardsBookingView, resortFeeText, updateButton, tooltip)
};

}
