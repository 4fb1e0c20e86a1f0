#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Shows the raffle's growing prize. It's a part of the offer's popup.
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
