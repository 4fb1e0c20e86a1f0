#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// Events for the loyalty window. The manager and the window's own pages send them.
struct LoyaltyRewardsManagerEvent : BaseGameEvent {
    static constexpr const char* OnLoyaltyInfoRequestSuccess = "LoyaltyRewardsManagerEvent.OnLoyaltyInfoRequestSuccess";
    static constexpr const char* OnCalendarAndBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCalendarAndBookingRequestSuccess";
    static constexpr const char* OnBuffetCalendarAndBookingRequestSuccess =
        "LoyaltyRewardsManagerEvent.OnBuffetCalendarAndBookingRequestSuccess";
    static constexpr const char* OnBookingRequest = "LoyaltyRewardsManagerEvent.OnBookingRequest";
    static constexpr const char* OnBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnBookingRequestSuccess";
    static constexpr const char* OnBuffetBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnBuffetBookingRequestSuccess";
    // The backend has answered a request to cancel a booking. These events are sent even if it has refused, as the window then fetches the
    // player's bookings again.
    static constexpr const char* OnCancelBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCancelBookingRequestSuccess";
    static constexpr const char* OnCancelBuffetBookingRequestSuccess = "LoyaltyRewardsManagerEvent.OnCancelBuffetBookingRequestSuccess";
    static constexpr const char* OnNextButtonClick = "LoyaltyRewardsManagerEvent.OnNextButtonClick";
    static constexpr const char* OnTermsButtonClick = "LoyaltyRewardsManagerEvent.OnTermsButtonClick";
    static constexpr const char* OnCancelButtonClick = "LoyaltyRewardsManagerEvent.OnCancelReservationButtonClick";
    static constexpr const char* OnBuffetRedeemSuccess = "LoyaltyRewardsManagerEvent.OnBuffetRedeemSuccess";
    // The next two are sent after the player has closed the message about the failure.
    static constexpr const char* OnBuffetRedeemFailed = "LoyaltyRewardsManagerEvent.OnBuffetRedeemFailed";
    static constexpr const char* OnBuffetMaxedError = "LoyaltyRewardsManagerEvent.OnBuffetMaxedError";

    explicit LoyaltyRewardsManagerEvent(std::string_view eventType, List<Ptr<DailyRateTO>> rates = {})
        : BaseGameEvent(eventType), DailyRates(std::move(rates)) {}

    static void Send(std::string_view eventType);

    List<Ptr<DailyRateTO>> DailyRates; // the days on offer, for a room or a buffet
};

// The name and address for a booking. They are kept in memory only: they must never reach a log, an analytics event or a file.
struct LoyaltyGuest {
    std::string firstName, lastName, email, phone, country, address, city, state, zip;
};

// Books and cancels rooms and buffets for gems. It also holds the booking that the player is putting together on the window's pages.
class LoyaltyRewardsManager : public Object, public virtual IGameService {
public:
    static Ref<LoyaltyRewardsManager> Get();
    static void ContactSupport();

    // Each of these functions ends with an event, or with the error popup if the request fails.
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
    // The row of the booked room. Null if none is booked, or if the table lacks that room.
    Ptr<LoyaltyRewardsTileVO> BookedRoomVO() const;
    std::int64_t BookingCooldownHoursLeft() const;
    Ptr<LoyaltyTileStatus> GetStatusForTileId(std::string_view tileId) const;

    // The first and the last day that the player has selected, and his day of departure. While no day is selected, these are no real dates.
    DateTime FirstSelectedDate() const { return selectedDates.At(0); }
    DateTime LastSelectedDate() const { return selectedDates.At(selectedDates.Count() - 1); }
    DateTime CheckOutDate() const { return LastSelectedDate().AddDays(1); }
    void ClearSelection();

    void Destroy() override {}

    // The booking that the player is preparing:
    List<DateTime> selectedDates; // the nights of a stay or the day of a buffet, in order
    LoyaltyGuest guest;
    LoyaltyRewardsCostInfo cost;
    bool enforceName = false; // whether the backend already has the guest's name, which then can't be changed
    int numberOfBuffets = 0;  // guests at the buffet; 0 for a room

    // What the backend has sent last:
    Ptr<Backend::BookingTO> BookingTO;
    Ptr<Backend::BuffetTO> BuffetTO;
    List<Ptr<LoyaltyTileStatus>> Status;
    std::string Announcement;
    bool IsAnnouncementLocalized = false;
    // How many nights and buffets the player can still book without the VIP level that they otherwise need. He begins with one of each.
    int OwedHotelBookingCount = 0, OwedBuffetBookingCount = 0;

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
