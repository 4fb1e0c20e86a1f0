#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class LoyaltyRewardsView;

// What the pages for a booked room and a booked buffet have in common.
class BaseLoyaltyReservationView : public BaseViewComponent {
protected:
    template <class Record> void ShowBooking(const Record& booking, bool canBeCancelled);

    Ref<Button> cancelButton;

private:
    Ref<Label> nameText, emailText, reservationIdValueText;
    Ref<Button> termsButton;

    FIELDS(BaseLoyaltyReservationView, BaseViewComponent, nameText, emailText, reservationIdValueText, cancelButton, termsButton)
};

// The page that shows the room that the player has booked.
class LoyaltyRewardsReservationView : public BaseLoyaltyReservationView {
public:
    void Populate();

private:
    Ref<Label> roomTypeText, checkInDateText, checkOutDateText;

    FIELDS(LoyaltyRewardsReservationView, BaseLoyaltyReservationView, roomTypeText, checkInDateText, checkOutDateText)
};

// The page that shows the player's voucher for a buffet.
class LoyaltyRewardsBuffetReservationView : public BaseLoyaltyReservationView {
public:
    void Populate(Ref<LoyaltyRewardsView> ownerView);

private:
    Ref<Label> guestText, validFromText, expiryDateText;
    Ref<Button> redeemButton;

    FIELDS(LoyaltyRewardsBuffetReservationView, BaseLoyaltyReservationView, guestText, validFromText, expiryDateText, redeemButton)
};

}
