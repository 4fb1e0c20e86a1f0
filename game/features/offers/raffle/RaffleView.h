#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Shows the prize of a raffle, which grows until the draw. It's a part of the popup of an offer whose buyers get tickets for the raffle.
class RaffleView : public BaseViewComponent {
public:
    void Populate(Ptr<StoreOfferVO> shown);

protected:
    void OnUpdate() override;

private:
    void OnInfoButtonClick();
    void OnTicketsUpdated();

    Ptr<StoreOfferVO> offer;
    std::int64_t shownAmount = -1;

    Ref<Label> raffleTicker;
    Ref<Button> infoButton;

    FIELDS(RaffleView, BaseViewComponent, raffleTicker, infoButton)
};

// A popup with the number of the player's tickets and the day of the draw.
class RaffleInfoView : public BaseWindowView {
public:
    void Populate(const StoreOfferVO& offer);

private:
    Ref<Label> totalTicketsAmount, drawDateText;

    FIELDS(RaffleInfoView, BaseWindowView, totalTicketsAmount, drawDateText)
};

}
