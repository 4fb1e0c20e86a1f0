#pragma once
#include "engine/core/Routine.h"
#include "game/features/holiday/HolidayRecords.h"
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

// One day of the calendar. It follows the client's clock, while the claim button follows the backend's day.
class CalendarRewardItemView : public BaseViewComponent {
public:
    enum class CollectionState { None, Claimed, Pending, Missed };

    void Populate(Ptr<CalendarRewardsVO> day);
    void RefreshState(bool isEventActive);

private:
    void SetState(CollectionState state);

    Ptr<CalendarRewardsVO> RewardsVO;
    std::string date;

    Ref<Label> dayText, coinsText;
    Ref<BaseStorageItemView> storageItemView;
    List<Ref<SceneObject>> visibleWhenIsCoins, visibleWhenIsEconItem, visibleWhenClaimed, visibleWhenPending, visibleWhenMissed;

    FIELDS(CalendarRewardItemView, BaseViewComponent, dayText, coinsText, storageItemView, visibleWhenIsCoins, visibleWhenIsEconItem,
           visibleWhenClaimed, visibleWhenPending, visibleWhenMissed)
};

// A mark of the bar that carries a bonus.
class CalendarRewardBonusItemView : public BaseViewComponent {
public:
    void Populate(const CalendarRewardsBonusVO& bonus);

private:
    List<Ref<Image>> images;
    Ref<Label> text;

    FIELDS(CalendarRewardBonusItemView, BaseViewComponent, images, text)
};

// All days of the running event, over a bar that counts the collected ones up to the last bonus. It closes when today's is collected.
class HolidayEventCalendarView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView>);
    void Close() override { Start(CloseNextFrame()); }

protected:
    void OnUpdate() override;
    void OnComponentDestroyed() override;

private:
    void OnClaimedClicked();
    void OnHolidayCalendarAwarded() { Close(); }
    Routine CloseNextFrame();

    void AddDays(const HolidayEventsVO& event);
    void AddMarks(const HolidayEventsVO& event);
    void OfferClaim(bool isPending);
    void RefreshDays();

    List<Ref<CalendarRewardItemView>> itemViews;
    List<Ref<Animator>> progressBarAnimators;
    DateTime eventEnd;
    std::int64_t refreshedSecond = 0;

    List<Ref<SceneObject>> calendarItemRows;
    Ref<Button> continueButton, claimButton;
    Ref<SceneObject> progressParent;
    Ref<BaseTooltip> infoTooltip;

    FIELDS(HolidayEventCalendarView, FeatureWindowView, calendarItemRows, continueButton, claimButton, progressParent, infoTooltip)
};

}
