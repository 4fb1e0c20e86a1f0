#include "game/features/loyalty/booking/LoyaltyRewardsDayView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsDayView)

constexpr Color TodayColor{1, 0.92f, 0.02f};

void LoyaltyRewardsDayView::Populate(Delegate<void(DateTime)> onClick) {
    button->OnClick().Add({this, [this, onClick] { onClick(date); }});
}

void LoyaltyRewardsDayView::SetState(const Day& day) {
    using enum LoyaltyDayState;
    const bool isOnOffer = day.state == Available || day.state == Selected;
    date = day.date;
    button->SetInteractable(isOnOffer);
    defaultBackground->SetActive(day.state == Empty || day.state == Available);
    selectedBackground->SetActive(day.state == Selected);
    unavailableBackground->SetActive(day.state == Unavailable);
    dimmer->SetActive(day.isOfOtherMonth);

    dayText->SetText(std::to_string(date.Day()));
    dayText->SetColor(date == DateTime::Now().Date() ? TodayColor : Color::White());
    costText->SetText(FormatCount(day.amount));
    costText->OwnerSceneObject().SetActive(isOnOffer);
    gemIcon->SetActive(isOnOffer);
    vipIcon->SetActive(CorvaneEngine::PlayerStats()->LoyaltyDiscount() > 0 && day.amount > 0);

    ShowEdge(*startRangeImage, day.startsRange, day.isClosedToArrival);
    ShowEdge(*endRangeImage, day.endsRange, day.isClosedToDeparture);
    warningIcon->SetActive(day.isClosedToDeparture ? day.endsRange : day.isClosedToArrival && day.startsRange);
}

void LoyaltyRewardsDayView::ShowEdge(Image& edge, bool isOfRange, bool isClosed) const {
    edge.OwnerSceneObject().SetActive(isOfRange || isClosed);
    edge.SetColor(!isClosed ? validColor : isOfRange ? invalidColor : softInvalidColor);
}

}
