/*
 * Keeps the player's bookings at the resorts, one stay in a room and one buffet voucher, and runs
 * the requests that fetch, book, cancel and redeem them. Each routine sends its request, waits for
 * the reply and ends early if the request failed, so the stored state stays as it was. After a
 * success it updates the state first and then sends a `LoyaltyRewardsManagerEvent`, so that
 * listeners already find the new values. Calendars aren't stored here but travel with their event.
 * Bookings and refunds also change the local gem balance, and a stay sets the date from which the
 * player may be asked to rate the game.
 */
#include "game/features/loyalty/LoyaltyRewardsManager.h"

#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/gateway/CRMManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/loyalty/LoyaltyState.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// Constructing this object registers the manager as a start-up step, so it is needed although
// nothing refers to it.
const StartUpStep startUp(StartUp::Loyalty, RegisterNew<LoyaltyRewardsManager>);

using Event = LoyaltyRewardsManagerEvent;
using Id = std::string;
using Day = std::string;
using Private = SecretField; // the type of all fields that a guest has typed: they are never logged

constexpr const char* Loyalty = "loyaltyService";
// In these declarations the type of the reply comes first, then the types of the arguments in the
// order in which the calls below pass them. Text that the guest has typed must be declared as
// `Private`, or it loses its protection from being logged.
constexpr BackendService<LoyaltyInfoServiceResponse> LoyaltyInfoService{Loyalty, "getLoyaltyInfo"};
constexpr BackendService<CalendarFeedServiceResponse, Id, Id> CalendarFeedService{Loyalty, "getCalendarFeed"};
constexpr BackendService<BuffetCalendarServiceResponse, Id> BuffetCalendarService{Loyalty, "getBuffetCalendar"};
constexpr BackendService<BookingServiceResponse, Id, Id, Private, Private, Day, Day, Private, Private, Private, Private, Private, Private,
                         Private, SecretField>
    BookingService{Loyalty, "processBookingV2"};
constexpr BackendService<BuffetServiceResponse, Private, Private, Private, Private, Private, Private, Private, Private, Private, int, Day,
                         std::optional<std::string>>
    BuffetBookingService{Loyalty, "processBuffetBooking"};
constexpr BackendService<CancelBookingServiceResponse, Id> CancelBookingService{Loyalty, "cancelBooking"};
constexpr BackendService<CancelBuffetServiceResponse, Id> CancelBuffetBookingService{Loyalty, "cancelBuffetBooking"};
constexpr BackendService<RedeemBuffetServiceResponse, std::optional<Id>> RedeemBuffetBookingService{Loyalty, "redeemBuffetBooking"};

// Options for requests without the game's spinner. It would cover the close button, so the window shows a spinner of its own.
constexpr CallOptions LoggedFor(const char* caller, int expectedError = BaseServiceErrorCodes::SUCCESS_CODE) {
    // `caller` names the request in error reports. `expectedError` is a result code that the
    // calling routine handles itself, as `BookBuffet` does. The default, the success code, means
    // that there is none.
    return {.hasSpinner = false, .expectedError = expectedError, .caller = caller};
}

// Returns a reference into the records of `LoyaltyState`, so `BookRoom` can both send the token
// and replace it through this function.
std::string& PlayerToken() { return GameEngine::GetStateController<LoyaltyState>()->Records().PlayerToken; }

// Adds `amount` to the player's gems. A booking passes its price as a negative number, so a price
// of 1200 stores -1200, and a refund passes a positive one.
void StoreGems(std::int64_t amount) {
    GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>(GameSettings().PremiumCurrencyId(), amount));
}

// Copies only the fields about the stay. The guest's name, email and player id are left out,
// because the result goes to analytics and a `BookingTO` must never be logged.
RoomBookingSummary SummaryOf(const BookingTO& booking) {
    return {.startDate = booking.StartDate,
            .endDate = booking.EndDate,
            .bookedNights = booking.BookedNights(),
            .totalGem = booking.TotalGem,
            .roomCode = booking.RoomCode,
            .hotelId = booking.HotelId};
}

void ClearCheckoutDate() { GameEngine::LocalPlayerDataManager()->DeleteEntry(IRateUs::RATE_US_CHECKOUT_DATE); }

}

void LoyaltyRewardsManagerEvent::Send(std::string_view eventType) { GameEngine::Dispatch<Event>(eventType); }

Ref<LoyaltyRewardsManager> LoyaltyRewardsManager::Get() { return GameEngine::GetService<LoyaltyRewardsManager>(); }

void LoyaltyRewardsManager::ContactSupport() { CRMManager::ContactSupportWithOptionalErrorCode(); }

bool LoyaltyRewardsManager::HasActiveRoomBooking() const {
    // A record without an id counts as no booking. The stay remains active up to and including the
    // second of its checkout.
    return BookingTO && !BookingTO->BookingId.empty() && BookingTO->IsActive(ServerTime::UtcNow());
}

Ptr<LoyaltyRewardsTileVO> LoyaltyRewardsManager::BookedRoomVO() const {
    // This check also guarantees that `BookingTO` isn't null in the search below. The result is
    // null too if no tile has both the room and the hotel of the booking.
    if (!HasActiveRoomBooking()) return {};
    return GameEngine::GetVOList<LoyaltyRewardsTileVO>().Find(
        [this](const auto& tile) { return tile->RoomCode == BookingTO->RoomCode && tile->HotelId == BookingTO->HotelId; });
}

std::int64_t LoyaltyRewardsManager::BookingCooldownHoursLeft() const {
    // Doesn't ask for an active booking, as the wait can outlast the stay. With 90 minutes left,
    // 1.5 hours are cut to 1 and raised to 2. Once the time has passed, the result is 0.
    return BookingTO ? BookingTO->CooldownHoursLeft(ServerTime::UtcNow()) : 0;
}

Ptr<LoyaltyTileStatus> LoyaltyRewardsManager::GetStatusForTileId(std::string_view tileId) const {
    // Entries in the list may be null, so each is tested before its id is compared. Null if no
    // status has this id.
    return Status.Find([tileId](const Ptr<LoyaltyTileStatus>& status) { return status && status->LoyaltyRewardTileId == tileId; });
}

void LoyaltyRewardsManager::ClearSelection() {
    // The cost belongs to the chosen days and number of buffets, so they are reset together. The
    // guest's details and existing bookings stay.
    selectedDates.Clear();
    cost = {};
    numberOfBuffets = 0;
}

// Called whenever a stay may have become known. If the popup was already shown, a stored date is
// deleted. Otherwise an active stay writes its date again: an `EndDate` of 2027-02-03 stores
// 2027-02-04. An empty `EndDate` is skipped, as it would be read as the smallest date. If the stay
// is over and the popup hasn't been shown, neither branch runs and the date is kept for later.
void LoyaltyRewardsManager::SetupCheckoutRateUs() const {
    const Ptr<ILocalPlayerDataManager> storage = GameEngine::LocalPlayerDataManager();
    if (storage->HasEntry(IRateUs::RATE_US_CHECKOUT_DATE) &&
        CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(GameSettings().RateUsPopupKey()))
        ClearCheckoutDate();
    // the day after the player's stay, from which he may be asked to rate the game
    else if (HasActiveRoomBooking() && !BookingTO->EndDate.empty())
        storage->SetString(IRateUs::RATE_US_CHECKOUT_DATE, DayOfText(BookingTO->EndDate).AddDays(1).ToString());
}

Routine LoyaltyRewardsManager::FetchInfo() {
    auto info = LoyaltyInfoService(LoggedFor("LoyaltyRewardsManager.OnLoyaltyInfoFailure"));
    co_await info;
    if (!info) co_return;

    // The reply replaces both bookings, so either becomes null if the backend sent none.
    BookingTO = info->BookingTO;
    BuffetTO = info->BuffetTO;
    Status = info->Status;
    Announcement = info->Announcement;
    IsAnnouncementLocalized = info->IsAnnouncementLocalized;
    OwedHotelBookingCount = info->OwedHotelBookingCount;
    OwedBuffetBookingCount = info->OwedBuffetBookingCount;
    // One of the two names is enough to take over all three fields, even those that are empty.
    // Without any name, what the guest has typed so far is kept.
    if (!info->FirstName.empty() || !info->LastName.empty()) {
        guest.firstName = info->FirstName;
        guest.lastName = info->LastName;
        guest.email = info->EmailAddress;
        enforceName = true;
    }
    Event::Send(Event::OnLoyaltyInfoRequestSuccess);
    // Must follow the assignment of `BookingTO`, from which it takes the end of the stay.
    SetupCheckoutRateUs();
}

// The ids are taken by value, so that the coroutine owns its copies while it waits and doesn't
// depend on the caller's strings.
Routine LoyaltyRewardsManager::FetchCalendar(std::string hotelId, std::string roomCode) {
    auto feed = CalendarFeedService(hotelId, roomCode, LoggedFor("LoyaltyRewardsManager.OnCalendarFeedServiceFail"));
    co_await feed;
    if (feed) GameEngine::Dispatch<Event>(Event::OnCalendarAndBookingRequestSuccess, feed->DailyRates);
}

Routine LoyaltyRewardsManager::FetchBuffetCalendar(std::string hotelId) {
    auto feed = BuffetCalendarService(hotelId, LoggedFor("LoyaltyRewardsManager.OnBuffetCalendarFeedServiceFail"));
    co_await feed;
    if (!feed) co_return;
    // Turns buffet days into room rates, so that both calendars hand their listeners the same
    // type. A null day stays null, which keeps the list's length and order.
    const auto asDailyRate = [](const Ptr<DailyBuffetRateTO>& day) { return day ? day->AsDailyRate() : nullptr; };
    GameEngine::Dispatch<Event>(Event::OnBuffetCalendarAndBookingRequestSuccess, feed->DailyBuffetRates.Select(asDailyRate));
}

Routine LoyaltyRewardsManager::BookRoom(Ptr<LoyaltyRewardsTileVO> tile) {
    // Kept in a constant because the error popup for a reply without a booking names the same
    // caller as the request.
    constexpr CallOptions options = LoggedFor("LoyaltyRewardsManager.OnBookingServiceFail");
    Event::Send(Event::OnBookingRequest);
    auto booked = BookingService(tile->HotelId, tile->RoomCode, guest.firstName, guest.lastName, DayText(FirstSelectedDate()),
                                 DayText(CheckOutDate()), guest.email, guest.phone, guest.address, guest.city, guest.zip, guest.state,
                                 guest.country, PlayerToken(), options);
    co_await booked;
    if (!booked) co_return;
    // A reply can succeed and still contain no booking. Then the popup is shown and no gems are
    // taken.
    if (!booked->BookingTO) co_return BackendGatewayErrorHandler::ShowServiceErrorPopup({}, options.caller);

    BookingTO = booked->BookingTO;
    // The price comes from the booking that the backend returned, not from the cost worked out for
    // the selection.
    StoreGems(-BookingTO->TotalGem);
    CorvaneEngine::PlayerStats()->SetPlayerStatsTO(booked, booked->PlayerTO);
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRequestForcePlayerStatsRefresh);
    // The token is optional in the reply. If it is absent, the old one is kept for the next
    // booking.
    if (booked->PlayerToken) PlayerToken() = *booked->PlayerToken;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->LogBookingServiceSuccess(BookingTO->BookingId, LoyaltyRewardBookingTypeEnum::Room, SummaryOf(*BookingTO));
    Event::Send(Event::OnBookingRequestSuccess);
    SetupCheckoutRateUs();
}

Routine LoyaltyRewardsManager::BookBuffet() {
    constexpr CallOptions options =
        LoggedFor("LoyaltyRewardsManager.OnBuffetBookingServiceFail", ServicesErrorCodes::BUFFET_INVENTORY_EXCEEDED);
    Event::Send(Event::OnBookingRequest);
    auto booked = BuffetBookingService(guest.firstName, guest.lastName, guest.email, guest.phone, guest.address, guest.city, guest.zip,
                                       guest.state, guest.country, numberOfBuffets, DayText(FirstSelectedDate()), std::nullopt, options);
    co_await booked;
    // A sold-out day gets its own message instead of the general error. `OnBuffetMaxedError` is
    // sent only when the player answers the box, not when the reply arrives.
    if (booked.ResultCode() == options.expectedError)
        ShowMessageBox({.title = "BuffetMaxedPopupTitle",
                        .content = "BuffetMaxedPopupDesc",
                        .confirmText = "Okay",
                        .resultCallback = {this, [] { Event::Send(Event::OnBuffetMaxedError); }}});
    if (!booked) co_return;
    if (!booked->BuffetTO) co_return BackendGatewayErrorHandler::ShowServiceErrorPopup({}, options.caller);

    BuffetTO = booked->BuffetTO;
    StoreGems(-BuffetTO->TotalGem);
    // As with rooms, analytics gets a summary of date and price instead of the voucher, which
    // names the guest.
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->LogBookingServiceSuccess(BuffetTO->BookingId, LoyaltyRewardBookingTypeEnum::Buffet,
                                            BuffetBookingSummary{.date = BuffetTO->Date, .totalGem = BuffetTO->TotalGem});
    Event::Send(Event::OnBuffetBookingRequestSuccess);
}

// Holding `booking` as a parameter keeps the record alive during the wait, even if `FetchInfo`
// replaces `BookingTO` meanwhile. The analytics below still need it.
Routine LoyaltyRewardsManager::CancelRoom(Ptr<Backend::BookingTO> booking) {
    auto cancel = CancelBookingService(booking->BookingId, LoggedFor("LoyaltyRewardsManager.OnCancelBookingServiceFail"));
    co_await cancel;
    if (!cancel) co_return;

    if (cancel->CancelSuccessFull) {
        StoreGems(cancel->RefundAmount);
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
            analytics->LogBookingCancelSuccess(booking->BookingId, LoyaltyRewardBookingTypeEnum::Room, SummaryOf(*booking));
    }
    BookingTO = nullptr;
    Event::Send(Event::OnCancelBookingRequestSuccess);
    // The stored date was derived from the stay that has just been dropped.
    ClearCheckoutDate();
}

Routine LoyaltyRewardsManager::CancelBuffet() {
    // Needs a voucher in `BuffetTO`, as its id is read without a check.
    auto cancel = CancelBuffetBookingService(BuffetTO->BookingId, LoggedFor("LoyaltyRewardsManager.OnCancelBuffetBookingServiceFail"));
    co_await cancel;
    if (!cancel) co_return;

    // The refund is the amount that the backend states, which can differ from the price paid
    // because of the cancellation fee.
    if (cancel->IsActionSuccess) StoreGems(cancel->RefundAmount);
    BuffetTO = nullptr;
    Event::Send(Event::OnCancelBuffetBookingRequestSuccess);
}

Routine LoyaltyRewardsManager::RedeemBuffet() {
    // Without a voucher the request is still sent, but with no id.
    const std::optional<Id> id = BuffetTO ? std::optional(BuffetTO->BookingId) : std::nullopt;
    auto redeem = RedeemBuffetBookingService(id, LoggedFor("LoyaltyRewardsManager.OnRedeemBuffetBookingFail"));
    co_await redeem;
    if (!redeem) co_return;
    if (redeem->IsActionSuccess) co_return Event::Send(Event::OnBuffetRedeemSuccess);
    // Reached if the backend answered but refused the redemption. A failed request has already
    // returned above and shows no box here.
    ShowMessageBox({.title = "LoyaltyRewardsRedeemFailedTitle",
                    .content = "LoyaltyRewardsRedeemFailedDesc",
                    .confirmText = "LoyaltyRewardsRedeemFailedSupport",
                    .cancelText = "LoyaltyRewardsRedeemFailedBack",
                    .resultCallback = {this, &LoyaltyRewardsManager::OnRedeemFailureAnswered}});
}

void LoyaltyRewardsManager::OnRedeemFailureAnswered(int result, const JsonValue&) {
    // Only the primary button opens support. The event follows whatever the player answers, so
    // listeners learn of the failure in either case.
    if (result == ModalPopupResultCode::PrimaryAction) ContactSupport();
    Event::Send(Event::OnBuffetRedeemFailed);
}

}
