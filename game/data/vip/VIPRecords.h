#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A tier of the VIP programme and its benefits. Its id is its level.
struct VIPTierVO : BaseValueObject {
    static constexpr const char* EntryTierId = "0";

    int Level = 0;
    std::int64_t PointRequired = 0;
    float LoyaltyDiscount = 0; // in percent
    std::int64_t GemsConversionMultiplier = 0;
    bool BuffetEnabled = false, RoomBookingEnabled = false, QuillavaneRoomBookingEnabled = false;
    int ConsecutiveRoomBookings = 0, CancellationDeduction = 0, BuffetCancellationDeduction = 0, NumberOfBuffetAllowedPerMonth = 0;
    std::string SupportURL;
    int StoreBonus = 0; // in percent
    int RoomBookingAllowedPerCycle = 0;
    int GemCap = 0; // a player who has this many gems earns no more of them by playing

    FIELDS(VIPTierVO, BaseValueObject, Level, PointRequired, LoyaltyDiscount, GemsConversionMultiplier, BuffetEnabled, RoomBookingEnabled,
           QuillavaneRoomBookingEnabled, ConsecutiveRoomBookings, CancellationDeduction, BuffetCancellationDeduction,
           NumberOfBuffetAllowedPerMonth, SupportURL, StoreBonus, RoomBookingAllowedPerCycle, GemCap)
};

namespace Backend {

// A player's VIP tier, and his points in the current period.
struct VIPStatusTO {
    bool IsIdentical(const VIPStatusTO& other) const {
        return PlayerId == other.PlayerId && TierId() == other.TierId() && EndTime == other.EndTime &&
               CurrentVIPPoint == other.CurrentVIPPoint;
    }
    std::string TierId() const { return VIPTierVO ? VIPTierVO->Id : ""; }

    std::string PlayerId;
    Ptr<Corvane::VIPTierVO> VIPTierVO;
    std::int64_t EndTime = 0; // milliseconds since the Unix epoch
    std::int64_t CurrentVIPPoint = 0;
    Ptr<Corvane::VIPTierVO> VIPTierVOByPoints;
    std::int64_t PointsDelta = 0; // set by the client: how many points the player has gained since the last record

    FIELDS(VIPStatusTO, void, PlayerId, VIPTierVO, EndTime, CurrentVIPPoint, VIPTierVOByPoints, PointsDelta)
};

}
}
