#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class LoyaltyRewardsView;

// What the two pages of a booking that is made have in common.
class BaseLoyaltyReservationView : public BaseViewComponent {
protected:
    template <class Record> void ShowBooking(const Record& booking, bool canBeCancelled);

    Ref<Button> cancelButton;

private:
    Ref<Label> nameText, emailText, reservationIdValueText;
    Ref<Button> termsButton;

    FIELDS(BaseLoyaltyReservationView, BaseViewComponent, nameText, emailText, reservationIdValueText, cancelButton, termsButton)
};

// The player's stay.
class LoyaltyRewardsReservationView : public BaseLoyaltyReservationView {
public:
    void Populate();

private:
    Ref<Label> roomTypeText, checkInDateText, checkOutDateText;

    FIELDS(LoyaltyRewardsReservationView, BaseLoyaltyReservationView, roomTypeText, checkInDateText, checkOutDateText)
};

// The player's voucher for the buffet.
class LoyaltyRewardsBuffetReservationView : public BaseLoyaltyReservationView {
public:
    void Populate(Ref<LoyaltyRewardsView> ownerView);

private:
    Ref<Label> guestText, validFromText, expiryDateText;
    Ref<Button> redeemButton;

    FIELDS(LoyaltyRewardsBuffetReservationView, BaseLoyaltyReservationView, guestText, validFromText, expiryDateText, redeemButton)
};

}
