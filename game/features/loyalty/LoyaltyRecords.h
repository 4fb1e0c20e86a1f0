#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/data/player/PlayerStatsTO.h"

// The records that client and backend exchange about the resorts, where gems buy rooms and buffets.
namespace Com::Velquor::Corvane::Backend {

ENUM(LoyaltyRewardLocationEnum, None, Varnholt, Tessmoor, Quillavane)

// The day as a text such as "2027-01-31", which the records of the resorts use.
inline std::string DayText(DateTime day) { return day.ToString("yyyy-MM-dd"); }
// The day that `text` names. If it names none, the smallest date.
inline DateTime DayOfText(std::string_view text) { return DateTime::TryParse(text).value_or(DateTime()).Date(); }

// A tile of the loyalty window's first page: a kind of room, or the buffet, at one resort.
struct LoyaltyRewardsTileVO : BaseValueObject {
    // `Location` and `BookingType` as enums. An unknown name logs a warning.
    LoyaltyRewardLocationEnum LocationEnum() const;
    LoyaltyRewardBookingTypeEnum BookingTypeEnum() const;
    bool IsRoom() const { return BookingTypeEnum() == LoyaltyRewardBookingTypeEnum::Room; }
    bool IsBuffet() const { return BookingTypeEnum() == LoyaltyRewardBookingTypeEnum::Buffet; }

    int Order = 0;
    std::string BookingType, TileTitleKey, Location, LocationTitleKey, InfoDescriptionKey1, InfoDescriptionKey2;
    int VipLevel = 0;
    bool IsComingSoon = false;
    std::string ImageAssetId, HotelId, RoomCode;
    float ImagePivot = 0; // which height of the picture is in the middle of the tile: 0 for its bottom, 1 for its top

    FIELDS(LoyaltyRewardsTileVO, BaseValueObject, Order, BookingType, TileTitleKey, Location, LocationTitleKey, InfoDescriptionKey1,
           InfoDescriptionKey2, VipLevel, IsComingSoon, ImageAssetId, HotelId, RoomCode, ImagePivot)
};

struct LoyaltyTileStatus {
    std::string LoyaltyRewardTileId;
    bool IsOpen = false, IsLocalized = false;
    std::string Reason;
    std::int64_t LeastGems = 0; // the price of the cheapest night or buffet that he can book here; 0 if there is none

    FIELDS(LoyaltyTileStatus, void, LoyaltyRewardTileId, IsOpen, IsLocalized, Reason, LeastGems)
};

// A stay in a room. Never log it, as it names the guest.
struct BookingTO {
    std::int64_t BookedNights() const { return (DayOfText(EndDate) - DayOfText(StartDate)).Days(); }
    bool IsActive(DateTime utcNow) const { return DateTime::UnixEpoch().AddSeconds(CheckoutTime) >= utcNow; }
    // In how many hours the player can book again, rounded up.
    std::int64_t CooldownHoursLeft(DateTime utcNow) const {
        const double hours = (DateTime::UnixEpoch().AddSeconds(NextBookingEligibleTime) - utcNow).TotalHours();
        return hours > 0 ? std::int64_t(hours) + 1 : 0;
    }

    std::string BookingId;
    std::string StartDate, EndDate; // the first night, and the day after the last night
    std::string Email, FirstName, LastName, PlayerId;
    std::int64_t TotalGem = 0, CancelFeeGems = 0;
    std::string RoomCode, HotelId;
    std::int64_t CheckoutTime = 0, NextBookingEligibleTime = 0; // seconds since the Unix epoch

    FIELDS(BookingTO, void, BookingId, StartDate, EndDate, Email, FirstName, LastName, PlayerId, TotalGem, CancelFeeGems, RoomCode, HotelId,
           CheckoutTime, NextBookingEligibleTime)
};

// A voucher for one visit to a buffet. Never log it, as it names the guest.
struct BuffetTO {
    int AdditionalGuests() const { return std::max(GuestCount, 1) - 1; }

    std::string BookingId;
    std::int64_t ExpireDate = 0, Date = 0; // milliseconds since the Unix epoch
    std::string Email, FirstName, LastName, PlayerId;
    std::int64_t TotalGem = 0, CancelFeeGems = 0;
    int GuestCount = 0; // including the player
    std::string OtherGuestNames;

    FIELDS(BuffetTO, void, BookingId, ExpireDate, Date, Email, FirstName, LastName, PlayerId, TotalGem, CancelFeeGems, GuestCount,
           OtherGuestNames)
};

// The price of one night in one kind of room.
struct DailyRateTO {
    std::string Date;
    std::int64_t TotalZemPrice = 0;
    std::int64_t ZemBucket = 0; // the price in gems, without discount
    std::string RoomCode, RateCode;
    int Inventory = 0;
    bool CloseToArrival = false, CloseToDeparture = false, EnableResortFee = false;

    FIELDS(DailyRateTO, void, Date, TotalZemPrice, ZemBucket, RoomCode, RateCode, Inventory, CloseToArrival, CloseToDeparture,
           EnableResortFee)
};

// The price of one day at the buffet.
struct DailyBuffetRateTO {
    // Converts this to a room's rate, which is what the calendar and `LoyaltyRewardsCostInfo` use.
    Ptr<DailyRateTO> AsDailyRate() const {
        return Create<DailyRateTO>(DailyRateTO{.Date = Date, .ZemBucket = TotalGemPrice, .Inventory = Inventory});
    }

    std::string Date;
    std::int64_t TotalGemPrice = 0; // for each guest
    int Inventory = 0;              // free seats

    FIELDS(DailyBuffetRateTO, void, Date, TotalGemPrice, Inventory)
};

using DailyRatesMap = Dictionary<std::string, Ptr<DailyRateTO>>;

// What a booking costs in gems, for the nights of a stay or the day of a buffet. A day without a rate adds nothing, and neither does the
// resort fee, which isn't paid in gems.
struct LoyaltyRewardsCostInfo {
    LoyaltyRewardsCostInfo() = default;
    LoyaltyRewardsCostInfo(const List<DateTime>& dates, const DailyRatesMap& rates, float discountPercent, int guestCount) {
        for (const DateTime date : dates)
            if (const Ptr<DailyRateTO> rate = rates.Get(DayText(date))) TotalBaseCost += SelectedRatesList.Add(rate)->ZemBucket;
        TotalBaseCost *= guestCount;
        TotalDiscount = std::int64_t(double(discountPercent) / 100 * double(TotalBaseCost));
        TotalFinalCost = TotalBaseCost - TotalDiscount;
    }

    bool HasResortFee() const {
        return SelectedRatesList.All([](const Ptr<DailyRateTO>& rate) { return rate->EnableResortFee; });
    }

    std::int64_t TotalBaseCost = 0, TotalDiscount = 0, TotalFinalCost = 0;
    List<Ptr<DailyRateTO>> SelectedRatesList;
};

// The part of the player's data that is about booking rooms and buffets at the resorts.
struct LoyaltySlice {
    std::string PlayerToken;
    std::int64_t LeastGemsForNight = 0, LeastGemsForBuffet = 0; // the lowest prices at any resort

    FIELDS(LoyaltySlice, void, PlayerToken, LeastGemsForNight, LeastGemsForBuffet)
};

struct LoyaltyInfoServiceResponse : BaseServiceResponse {
    Ptr<Backend::BookingTO> BookingTO;
    Ptr<Backend::BuffetTO> BuffetTO;
    std::string FirstName, LastName, EmailAddress;
    bool IsAnnouncementLocalized = false;
    std::string Announcement;
    int OwedHotelBookingCount = 0, OwedBuffetBookingCount = 0;
    List<Ptr<LoyaltyTileStatus>> Status;
    std::int64_t RoomBookingLeftInCurrentCycle = 0;

    FIELDS(LoyaltyInfoServiceResponse, BaseServiceResponse, BookingTO, BuffetTO, FirstName, LastName, EmailAddress, IsAnnouncementLocalized,
           Announcement, OwedHotelBookingCount, OwedBuffetBookingCount, Status, RoomBookingLeftInCurrentCycle)
};

struct CalendarFeedServiceResponse : BaseServiceResponse {
    List<Ptr<DailyRateTO>> DailyRates;

    FIELDS(CalendarFeedServiceResponse, BaseServiceResponse, DailyRates)
};

struct BookingServiceResponse : BaseServiceResponse {
    Ptr<Backend::BookingTO> BookingTO;
    Ptr<PlayerStatsTO> PlayerTO;
    std::int64_t RoomBookingLeftInCurrentCycle = 0;
    std::optional<std::string> PlayerToken;

    FIELDS(BookingServiceResponse, BaseServiceResponse, BookingTO, PlayerTO, RoomBookingLeftInCurrentCycle, PlayerToken)
};

struct CancelBookingServiceResponse : BaseServiceResponse {
    std::string BookingId;
    Ptr<PlayerStatsTO> PlayerTO;
    bool CancelSuccessFull = false;
    std::int64_t RefundAmount = 0, RoomBookingLeftInCurrentCycle = 0;

    FIELDS(CancelBookingServiceResponse, BaseServiceResponse, BookingId, PlayerTO, CancelSuccessFull, RefundAmount,
           RoomBookingLeftInCurrentCycle)
};

struct BuffetCalendarServiceResponse : BaseServiceResponse {
    List<Ptr<DailyBuffetRateTO>> DailyBuffetRates;

    FIELDS(BuffetCalendarServiceResponse, BaseServiceResponse, DailyBuffetRates)
};

struct BuffetServiceResponse : BaseServiceResponse {
    Ptr<Backend::BuffetTO> BuffetTO;
    Ptr<PlayerStatsTO> PlayerTO;

    FIELDS(BuffetServiceResponse, BaseServiceResponse, BuffetTO, PlayerTO)
};

struct RedeemBuffetServiceResponse : BaseServiceResponse {
    std::string BookingId;
    Ptr<PlayerStatsTO> PlayerTO;
    bool IsActionSuccess = false;

    FIELDS(RedeemBuffetServiceResponse, BaseServiceResponse, BookingId, PlayerTO, IsActionSuccess)
};

struct CancelBuffetServiceResponse : RedeemBuffetServiceResponse {
    std::int64_t RefundAmount = 0;

    FIELDS(CancelBuffetServiceResponse, RedeemBuffetServiceResponse, RefundAmount)
};

}
