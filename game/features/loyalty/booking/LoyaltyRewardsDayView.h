#pragma once
#include "engine/core/Color.h"
#include "engine/core/values/DateTime.h"
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

// How a day of the calendar looks. `Unavailable` days are fully booked; `Empty` days lie before or after the time that can be booked.
ENUM(LoyaltyDayState, Empty, Available, Selected, Unavailable)

// One day of the calendar. Bars at its sides mark the selected stay's first and last day, and days on which no stay can begin or end.
class LoyaltyRewardsDayView : public BaseViewComponent {
public:
    struct Day {
        DateTime date;
        LoyaltyDayState state = LoyaltyDayState::Empty;
        std::int64_t amount = 0;
        bool startsRange = false, endsRange = false, isClosedToArrival = false, isClosedToDeparture = false;
        bool isOfOtherMonth = false;
    };

    void Populate(Delegate<void(DateTime)> onClick);
    void SetState(const Day& day);

private:
    void ShowEdge(Image& edge, bool isOfRange, bool isClosed) const;

    DateTime date;

    Ref<Button> button;
    Ref<Label> dayText, costText;
    Ref<Image> startRangeImage, endRangeImage;
    Ref<SceneObject> dimmer, defaultBackground, selectedBackground, unavailableBackground, warningIcon, vipIcon, gemIcon;
    Color validColor, invalidColor, softInvalidColor;

    FIELDS(LoyaltyRewardsDayView, BaseViewComponent, button, dayText, costText, startRangeImage, endRangeImage, dimmer, defaultBackground,
           selectedBackground, unavailableBackground, warningIcon, vipIcon, gemIcon, validColor, invalidColor, softInvalidColor)
};

}
