#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// What the manager and the pages tell the loyalty window.
struct LoyaltyRewardsManagerEvent : BaseGameEvent {
    static constexpr const char* OnLoyaltyInfoRequestSuccess = "LoyaltyRewardsManagerEvent.OnLoyaltyInfoRequestSuccess";
    static constexpr const char* OnCalendarAndBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCalendarAndBookingRequestSuccess";
    static constexpr const char* OnBuffetCalendarAndBookingRequestSuccess =
        "LoyaltyRewardsManagerEvent.OnBuffetCalendarAndBookingRequestSuccess";
    static constexpr const char* OnBookingRequest = "LoyaltyRewardsManagerEvent.OnBookingRequest";
    static constexpr const char* OnBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnBookingRequestSuccess";
    static constexpr const char* OnBuffetBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnBuffetBookingRequestSuccess";
    // These two also follow a cancellation that was refused: the next information brings the booking back.
    static constexpr const char* OnCancelBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCancelBookingRequestSuccess";
    static constexpr const char* OnCancelBuffetBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCancelBuffetBookingRequestSuccess";
    static constexpr const char* OnNextButtonClick = "LoyaltyRewardsManagerEvent.OnNextButtonClick";
    static constexpr const char* OnTermsButtonClick = "LoyaltyRewardsManagerEvent.OnTermsButtonClick";
    static constexpr const char* OnCancelButtonClick = "LoyaltyRewardsManagerEvent.OnCancelReservationButtonClick";
    static constexpr const char* OnBuffetRedeemSuccess = "LoyaltyRewardsManagerEvent.OnBuffetRedeemSuccess";
    // These two come when the player has answered the message about the failure.
    static constexpr const char* OnBuffetRedeemFailed = "LoyaltyRewardsManagerEvent.OnBuffetRedeemFailed";
    static constexpr const char* OnBuffetMaxedError = "LoyaltyRewardsManagerEvent.OnBuffetMaxedError";

    explicit LoyaltyRewardsManagerEvent(std::string_view eventType, List<Ptr<DailyRateTO>> rates = {})
        : BaseGameEvent(eventType), DailyRates(std::move(rates)) {}

    static void Send(std::string_view eventType);

    List<Ptr<DailyRateTO>> DailyRates; // of either calendar
};

// Who the booking is for. It is kept in memory only, and reaches no log, analytics event or file.
struct LoyaltyGuest {
    std::string firstName, lastName, email, phone, country, address, city, state, zip;
};

// The service that books and cancels rooms and buffets for gems. It also keeps the booking that the window's pages are putting together.
class LoyaltyRewardsManager : public Object, public virtual IGameService {
public:
    static Ref<LoyaltyRewardsManager> Get();
    static void ContactSupport();

    // A failure brings the error popup, and no event.
    void RequestLoyaltyInfo() { Start(FetchInfo()); }
    void RequestCalendar(const std::string& hotelId, const std::string& roomCode) { Start(FetchCalendar(hotelId, roomCode)); }
    void RequestBuffetCalendar(const std::string& hotelId) { Start(FetchBuffetCalendar(hotelId)); }
    void RequestBooking(const Ptr<LoyaltyRewardsTileVO>& tile) { Start(BookRoom(tile)); }
    void RequestBuffetBooking() { Start(BookBuffet()); }
    void CancelBooking() { Start(CancelRoom(BookingTO)); }
    void CancelBuffetBooking() { Start(CancelBuffet()); }
    void RedeemBuffetBooking() { Start(RedeemBuffet()); }

    bool HasActiveRoomBooking() const;
    bool HasBuffetBooking() const { return BuffetTO && !BuffetTO->BookingId.empty(); }
    // Empty without an active booking, or when the table has no such room.
    Ptr<LoyaltyRewardsTileVO> BookedRoomVO() const;
    std::int64_t BookingCooldownHoursLeft() const;
    Ptr<LoyaltyTileStatus> GetStatusForTileId(std::string_view tileId) const;

    // The smallest date while none is selected.
    DateTime FirstSelectedDate() const { return selectedDates.At(0); }
    DateTime LastSelectedDate() const { return selectedDates.At(selectedDates.Count() - 1); }
    DateTime CheckOutDate() const { return LastSelectedDate().AddDays(1); }
    void ClearSelection();

    void Destroy() override {}

    // The booking in progress.
    List<DateTime> selectedDates; // in their order: the nights of a stay, or the one day of a buffet
    LoyaltyGuest guest;
    LoyaltyRewardsCostInfo cost;
    bool enforceName = false; // the backend knows the guest, whose name is therefore locked
    int numberOfBuffets = 0;  // diners; 0 for a room

    // The bookings as the backend last told them.
    Ptr<Backend::BookingTO> BookingTO;
    Ptr<Backend::BuffetTO> BuffetTO;
    List<Ptr<LoyaltyTileStatus>> Status;
    std::string Announcement;
    bool IsAnnouncementLocalized = false;
    int OwedHotelBookingCount = 0, OwedBuffetBookingCount = 0; // these need no VIP level

private:
    Routine FetchInfo();
    Routine FetchCalendar(std::string hotelId, std::string roomCode);
    Routine FetchBuffetCalendar(std::string hotelId);
    Routine BookRoom(Ptr<LoyaltyRewardsTileVO> tile);
    Routine BookBuffet();
    Routine CancelRoom(Ptr<Backend::BookingTO> booking);
    Routine CancelBuffet();
    Routine RedeemBuffet();
    void OnRedeemFailureAnswered(int result, const JsonValue&);
    void SetupCheckoutRateUs() const;
};

}
