#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Template.h"
#include "game/features/holiday/HolidayInventory.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Animator;
class Image;
}

namespace Com::Velquor::Pelmont {
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class PlayerHomeView;

// A day of the calendar. The client's clock decides which day looks like today's, but the backend decides which one can be claimed.
class CalendarRewardItemView : public BaseViewComponent {
public:
    enum class CollectionState { None, Claimed, Pending, Missed };

    // `claim` is called when the player taps on the day. Only today's reward can be tapped, until it is collected.
    void Populate(Ptr<CalendarRewardsVO> day, Delegate<void()> claim);
    void RefreshState(bool isEventActive);
    const CalendarRewardsVO& Day() const { return *RewardsVO; }

private:
    void SetState(CollectionState state);

    Ptr<CalendarRewardsVO> RewardsVO;

    Ref<Label> dayText, coinsText;
    Ref<BaseStorageItemView> storageItemView;
    List<Ref<SceneObject>> visibleWhenIsCoins, visibleWhenIsEconItem, visibleWhenClaimed, visibleWhenPending, visibleWhenMissed;

    FIELDS(CalendarRewardItemView, BaseViewComponent, dayText, coinsText, storageItemView, visibleWhenIsCoins, visibleWhenIsEconItem,
           visibleWhenClaimed, visibleWhenPending, visibleWhenMissed)
};

// A bonus below the calendar's days, which the player gets when he has collected a certain number of days.
class CalendarRewardBonusItemView : public BaseViewComponent {
public:
    void Populate(const CalendarRewardsBonusVO& bonus);

private:
    List<Ref<Image>> images;
    Ref<Label> text;

    FIELDS(CalendarRewardBonusItemView, BaseViewComponent, images, text)
};

// The calendar of the running event. Marks below the days show how many the player has collected. The window closes by itself when he has
// got today's reward.
class HolidayEventCalendarView : public FeatureWindowView {
public:
    // Whether the player has closed the calendar today. It then opens only on request.
    static bool WasClosedToday();

    void Populate(Ref<PlayerHomeView>);
    void Close() override;
    bool IsOutdated() const override;

protected:
    void OnUpdate() override;

private:
    using Bonuses = List<Ptr<CalendarRewardsBonusVO>>;

    void OnNextDay();
    void OnClaimedClicked();
    void OnHolidayCalendarAwarded(const HolidayEventsGameEvent& award) { Start(HandOver(award.CalendarRewardsVO, *award.payout)); }
    Routine HandOver(Ptr<CalendarRewardsVO> day, Payout payout);
    Routine CloseNextFrame();

    void AddDays(const HolidayEventsVO& event);
    void AddMarks(const HolidayEventsVO& event);
    Ref<SceneObject> AddMark(const HolidayEventsVO& event, const Bonuses& bonuses, const Ref<SceneObject>& bar, int number);
    void OfferClaim(bool isPending);
    void RefreshDays();

    List<Ref<CalendarRewardItemView>> itemViews;
    List<Ref<Animator>> progressBarAnimators;
    DateTime eventEnd;
    std::int64_t refreshedSecond = 0;
    bool areCards = false;

    List<Ref<SceneObject>> calendarItemRows;
    Ref<Button> continueButton, claimButton;
    Ref<SceneObject> progressParent, cards, cardMarks;
    Ptr<Template> cardTemplate, todayTemplate, pastDaysTemplate, pastCardsTemplate;
    Ref<BaseTooltip> infoTooltip;

    FIELDS(HolidayEventCalendarView, FeatureWindowView, calendarItemRows, continueButton, claimButton, progressParent, cards, cardMarks,
           cardTemplate, todayTemplate, pastDaysTemplate, pastCardsTemplate, infoTooltip)
};

}
