#include "game/features/loyalty/window/LoyaltyRewardsReservationView.h"

#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/features/loyalty/window/LoyaltyRewardsView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsReservationView)
COMPONENT(LoyaltyRewardsBuffetReservationView)

template <class Record> void BaseLoyaltyReservationView::ShowBooking(const Record& booking, bool canBeCancelled) {
    nameText->SetText(booking.FirstName + " " + booking.LastName);
    emailText->SetText(booking.Email);
    reservationIdValueText->SetText(booking.BookingId);
    cancelButton->SetInteractable(canBeCancelled);
    cancelButton->OnClick().Add({this, [] { LoyaltyRewardsManagerEvent::Send(LoyaltyRewardsManagerEvent::OnCancelButtonClick); }});
    termsButton->OnClick().Add({this, [] { LoyaltyRewardsManagerEvent::Send(LoyaltyRewardsManagerEvent::OnTermsButtonClick); }});
}

void LoyaltyRewardsReservationView::Populate() {
    const Ptr<BookingTO> booking = LoyaltyRewardsManager::Get()->BookingTO;
    const Ptr<LoyaltyRewardsTileVO> room = LoyaltyRewardsManager::Get()->BookedRoomVO();
    const DateTime checkIn = DayOfText(booking->StartDate);
    const int hoursAhead = GameSettings<LoyaltySettings>().LoyaltyCancellationExpiryHours();
    ShowBooking(*booking, ServerTime::Now() < checkIn.AddHours(-hoursAhead));
    roomTypeText->SetText(room ? GetLocalizedString(room->TileTitleKey) : booking->RoomCode);
    checkInDateText->SetText(checkIn.ToLongDateString());
    checkOutDateText->SetText(DayOfText(booking->EndDate).ToLongDateString());
    TellWhyOff(cancelButton, {this, [this, hoursAhead] {
                                  ShowMessageBox(Format(GetLocalizedString("LoyaltyRewardsTooLateMessage"), hoursAhead),
                                                 {.title = "LoyaltyRewardsTooLate", .confirmText = "Okay"});
                              }});
}

void LoyaltyRewardsBuffetReservationView::Populate(Ref<LoyaltyRewardsView> ownerView) {
    const Ptr<BuffetTO> buffet = LoyaltyRewardsManager::Get()->BuffetTO;
    const DateTime expiry = DateTimeExtensions::FromUnixMsToUtcDate(buffet->ExpireDate);
    const int guests = buffet->AdditionalGuests();
    ShowBooking(*buffet, ServerTime::UtcNow() < expiry);
    guestText->OwnerSceneObject().SetActive(guests >= 1);
    guestText->SetText(Format(GetLocalizedString(guests > 1 ? "LoyaltyRewardsPlusGuests" : "LoyaltyRewardsPlusGuest"), guests));
    validFromText->SetText(DateTimeExtensions::FromUnixMsToUtcDate(buffet->Date).ToShortDateString());
    expiryDateText->SetText(expiry.ToShortDateString());
    redeemButton->SetInteractable(ServerTime::UtcNow() < expiry);
    redeemButton->OnClick().Add({ownerView.Get(), &LoyaltyRewardsView::AskToRedeemBuffet});
}

}
