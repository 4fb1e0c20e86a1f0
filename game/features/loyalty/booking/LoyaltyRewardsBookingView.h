#pragma once
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/features/loyalty/booking/LoyaltyRewardsDayView.h"

namespace Com::Velquor {
class Animator;
class Template;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The calendar on which the player picks the nights of a stay or the day of a buffet, beside what that costs. The selection lives in the
// manager. A month that needs a sixth week shows its last days at the head of the next.
class BaseLoyaltyRewardsBookingView : public BaseViewComponent {
public:
    static constexpr int calendarDays = 35, MaxDiners = 2;

    virtual void Populate(const List<Ptr<DailyRateTO>>& rates, const Ptr<LoyaltyRewardsTileVO>& tile);
    // A first click picks a night, a later day makes it a stay, and any other click starts again.
    void ValidateClick(DateTime date);

protected:
    // Shows the days of a selection that can be booked, or why it can't be. An empty text keeps the last one.
    virtual void ShowVerdict(bool isBookable, const std::string& text) = 0;
    virtual void OnCostChanged() {}
    virtual void OnDinersChanged() {}

    bool lastValidSelection = false; // what the day click before the running one gave

    Ref<Button> nextButton;

private:
    bool IsBuffet() const { return currentTileVo->IsBuffet(); }
    bool ValidVIPLevelOrHasOwedBookings() const;
    int MaxDays() const;
    Ptr<DailyRateTO> RateOf(DateTime date) const { return dailyRatesMap.Get(DayText(date)); }
    LoyaltyRewardsCostInfo Cost(const List<DateTime>& dates) const;
    // Why the days can't be booked, as a text for the player; empty when they can.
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
    DateTime currentDate; // the first of the month that is shown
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

// The older page, whose verdict is a text that its animator shows.
class LoyaltyRewardsBookingView : public BaseLoyaltyRewardsBookingView {
protected:
    void ShowVerdict(bool isBookable, const std::string& text) override;
    void OnDinersChanged() override;

private:
    Ref<Animator> tooltipAnimator;
    Ref<Label> tooltipText;

    FIELDS(LoyaltyRewardsBookingView, BaseLoyaltyRewardsBookingView, tooltipAnimator, tooltipText)
};

// The page with a tooltip and the resort fee. While the backend wants the game updated, it leads to the update and to no booking.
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
