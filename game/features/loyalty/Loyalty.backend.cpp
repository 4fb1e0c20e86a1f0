/*
 * Sells hotel nights and buffet vouchers for gems, and handles their cancellation and use. Rates
 * are worked out anew for each request, so the only lasting state is one `ResortGuest` per player,
 * with at most one room and one voucher. Requests about bookings reach it through
 * `ResortGuestOf()`, which first clears what has run out. Booking goes through all its checks,
 * then charges the gems, then writes the record; cancelling refunds the price less a fee and gives
 * back what was owed. `WhyClosed()` decides both what the client shows as bookable and what the
 * backend accepts.
 */
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/loyalty/LoyaltyRecords.h"

// Two invented resorts, where gems buy rooms and buffets. Prices depend only on the date, and no other guest ever takes a room or seat.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int DaysOnOffer = 90, CheckOutHour = 11, CooldownHours = 72;
// The days of each month on which the resorts pretend that something can't be booked, or that only one seat is left. There are no other
// guests who could have booked it.
constexpr int SoldOutNight = 18, NoArrivalDay = 9, NoDepartureDay = 22, FullBuffetDay = 13, LastSeatDay = 14;
// The time zone in which a new day begins first: UTC+14. The backend doesn't know the player's own time zone. So he can use a voucher for a
// buffet as soon as its day has begun in this one.
constexpr int EarliestZoneHours = 14;
// Base prices per night, before the change by date and the VIP discount.
constexpr std::pair<std::string_view, int> NightlyGems[] = {{"PINE", 300}, {"SUMMIT", 1100}, {"LAGOON", 750}, {"PEARL", 2400}};
constexpr std::string_view ClosedRoom = "PEARL";

// The player as a guest of the resorts. Other personal data in his requests is not kept.
struct ResortGuest {
    std::string FirstName, LastName, Email;
    Ptr<BookingTO> Room;
    Ptr<BuffetTO> Buffet;
    int OwedNights = 1, OwedBuffets = 1; // nights and buffets that he may still book without the VIP level that they otherwise need
    int OwedNightsInRoom = 0;            // how many nights of `Room` were taken from `OwedNights`; a cancellation returns them
    bool WasBuffetOwed = false;
    List<std::int64_t> BuffetsEaten; // when he ate each buffet that counts for his monthly limit; those from `OwedBuffets` don't
    int Bookings = 0, RoomBookings = 0;
    // Both are switched by the command `resort`. The first is used up by the next buffet booking
    // that gets as far as the check for seats.
    bool IsBuffetFull = false, MustUpdate = false;

    FIELDS(ResortGuest, void, FirstName, LastName, Email, Room, Buffet, OwedNights, OwedBuffets, OwedNightsInRoom, WasBuffetOwed,
           BuffetsEaten, Bookings, RoomBookings, IsBuffetFull, MustUpdate)
};

std::string GemsId(Call& call) { return call.Config().Setting("PremiumCurrencyId"); }
List<Ptr<LoyaltyRewardsTileVO>> TilesOf(Call& call) { return call.Config().Rows<LoyaltyRewardsTileVO>("LoyaltyRewardsTiles").Values(); }

// Falls back to a default tier if the player has no VIP status, so that callers needn't check for
// null.
VIPTierVO TierOf(Call& call) {
    const Ptr<VIPStatusTO> status = Account(call).VipStatus();
    return status && status->VIPTierVO ? *status->VIPTierVO : VIPTierVO();
}

// Returns the player's bookings at the resorts. First removes a voucher that has expired, and a room if `CooldownHours` have passed since
// the check-out.
Ptr<ResortGuest> ResortGuestOf(Call& call) {
    const Ptr<ResortGuest> guest = call.Player().Get<ResortGuest>();
    if (guest->Buffet && guest->Buffet->ExpireDate <= call.Now()) guest->Buffet = nullptr;
    // During the cooldown the room stays in the record although the stay is over. That is what
    // makes `BookStay()` refuse a new one.
    if (guest->Room && !guest->Room->IsActive(call.DateNow())) {
        // `CheckoutTime` is in Unix seconds, unlike the voucher's dates in milliseconds, so the 72
        // hours are added as 259,200 seconds.
        guest->Room->NextBookingEligibleTime = guest->Room->CheckoutTime + CooldownHours * 3600;
        if (guest->Room->CooldownHoursLeft(call.DateNow()) == 0) guest->Room = nullptr;
    }
    return guest;
}

// The secret that the next request to book a room must contain. Each booking changes it, so that a device which hasn't heard of the booking
// can't book, too.
std::string TokenOf(Call& call) {
    // Depends only on the player's secret and on `RoomBookings`, so it can be computed again at
    // any time and needn't be stored.
    const std::uint64_t seed = std::uint64_t(call.Player().Secret()) + std::uint64_t(call.Player().Get<ResortGuest>()->RoomBookings);
    return std::to_string(Random(seed).NextBits() >> 24);
}

std::string NewBookingId(Call& call, std::string_view prefix) {
    // The counter goes up with each booking, so two bookings in the same millisecond still start
    // from different seeds.
    const std::uint64_t seed = std::uint64_t(call.Now()) + std::uint64_t(++call.Player().Get<ResortGuest>()->Bookings);
    return Format("{0}-{1}", prefix, Random(seed).Range(100'000, 1'000'000));
}

// The first booking fixes the guest's name, while the e-mail address may change later. All checks
// come before the first assignment, and callers register the guest before they charge him, so a
// refusal here costs no gems and leaves the record as it was.
void Register(ResortGuest& guest, const std::string& firstName, const std::string& lastName, const std::string& email) {
    if (firstName.empty() || lastName.empty() || email.empty()) throw Refusal("The guest has no name or e-mail address");
    if (!guest.FirstName.empty() && (guest.FirstName != firstName || guest.LastName != lastName))
        throw Refusal("The guest is known by another name");
    guest.FirstName = firstName;
    guest.LastName = lastName;
    guest.Email = email;
}

// Goes by the night and not the day after it, so Sunday has the normal price.
bool IsWeekend(DateTime day) { return day.DayOfWeek() == DayOfWeek::Friday || day.DayOfWeek() == DayOfWeek::Saturday; }

// Returns the rates by date, from `firstAhead` days from now up to `DaysOnOffer`. An unknown room
// gives an empty map.
DailyRatesMap RoomRates(Call& call, const std::string& roomCode, int firstAhead = 1) {
    const auto* room = std::ranges::find(NightlyGems, roomCode, [](const auto& one) { return one.first; });
    DailyRatesMap rates;
    for (int ahead = firstAhead; room != std::end(NightlyGems) && ahead <= DaysOnOffer; ++ahead) {
        const DateTime night = call.DateNow().Date().AddDays(ahead);
        // A sold-out night has no entry at all, rather than one without inventory. `CostOfStay()`
        // relies on this to notice it.
        if (night.Day() == SoldOutNight) continue;
        // Gives 90 to 110 percent on normal nights and 130 to 150 on weekends, in steps of 5. On
        // day 11 of the year, 77 % 5 is 2, so a normal night costs 100 percent.
        const int percent = (IsWeekend(night) ? 130 : 90) + 5 * (night.DayOfYear() * 7 % 5);
        // Rounds down to a multiple of 10: a base of 300 at 95 percent is 28,500, which becomes 28
        // and then 280.
        const std::int64_t gems = room->second * percent / 1000 * 10;
        rates.Set(DayText(night), Create<DailyRateTO>(DailyRateTO{.Date = DayText(night),
                                                                  .TotalZemPrice = gems,
                                                                  .ZemBucket = gems,
                                                                  .RoomCode = roomCode,
                                                                  .RateCode = "GEMS",
                                                                  .Inventory = 3 + night.DayOfYear() % 9,
                                                                  .CloseToArrival = night.Day() == NoArrivalDay,
                                                                  .CloseToDeparture = night.Day() == NoDepartureDay,
                                                                  .EnableResortFee = true}));
    }
    return rates;
}

// The prices and free seats of the buffets on the coming days. They are the same at both resorts, as the request to book one doesn't name a
// resort.
List<Ptr<DailyBuffetRateTO>> BuffetRates(Call& call) {
    List<Ptr<DailyBuffetRateTO>> rates;
    // Starts with today, as a table can still be booked for the same day.
    for (int ahead = 0; ahead < DaysOnOffer; ++ahead) {
        const DateTime day = call.DateNow().Date().AddDays(ahead);
        // A quarter more on weekends, rounded down: a setting of 50 gives 62.
        const std::int64_t gems = call.Config().WholeSetting("BuffetPriceInGem") * (IsWeekend(day) ? 125 : 100) / 100;
        const int seats = day.Day() == FullBuffetDay ? 0 : day.Day() == LastSeatDay ? 1 : 40;
        rates.Add(Create<DailyBuffetRateTO>(DailyBuffetRateTO{DayText(day), gems, seats}));
    }
    return rates;
}

// The id of the text that says why this room or buffet can't be booked. Empty if it can.
std::string WhyClosed(Call& call, const LoyaltyRewardsTileVO& tile) {
    if (tile.IsComingSoon) return "ComingSoon";
    if (tile.RoomCode == ClosedRoom) return "LoyaltyRewardsRenovation";
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    // The monthly limit concerns buffets alone. It is passed over for a player who is owed one,
    // and for one who holds a voucher, whom `BookTable()` turns away by itself.
    if (tile.BookingType != "Buffet" || guest->Buffet || guest->OwedBuffets > 0) return {};
    // On the 14th this goes back 13 days, to midnight on the 1st.
    const std::int64_t monthStart = call.DateNow().Date().AddDays(1 - call.DateNow().Day()).UnixMilliseconds();
    // Meals from earlier months no longer count, so they are dropped here and the list stays
    // short.
    guest->BuffetsEaten.RemoveAll([&](std::int64_t time) { return time < monthStart; });
    const int allowed = TierOf(call).NumberOfBuffetAllowedPerMonth;
    // An allowance of 0 means that there is no limit.
    return allowed > 0 && guest->BuffetsEaten.Count() >= allowed ? "LoyaltyRewardsNoMoreBuffets" : "";
}

// Finds the lowest price at which the player could book this tile now. Returns 0 if it is closed
// or nothing is on offer, so callers must take 0 as "no price" and not as free.
std::int64_t LeastGems(Call& call, const LoyaltyRewardsTileVO& tile) {
    if (!WhyClosed(call, tile).empty()) return 0;
    std::int64_t least = std::numeric_limits<std::int64_t>::max();
    if (tile.BookingType == "Buffet") {
        for (const auto& day : BuffetRates(call))
            if (day->Inventory > 0) least = std::min(least, day->TotalGemPrice);
    } else {
        const DailyRatesMap rates = RoomRates(call, tile.RoomCode);
        // Prices each night as a stay of its own through the same class that `CostOfStay()` uses,
        // so the VIP discount is included.
        for (const auto& [night, rate] : rates)
            least = std::min(least, LoyaltyRewardsCostInfo({DayOfText(night)}, rates, TierOf(call).LoyaltyDiscount, 1).TotalFinalCost);
    }
    return least == std::numeric_limits<std::int64_t>::max() ? 0 : least;
}

LoyaltyInfoServiceResponse GetLoyaltyInfo(Call& call) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    LoyaltyInfoServiceResponse info;
    info.BookingTO = guest->Room;
    info.BuffetTO = guest->Buffet;
    info.FirstName = guest->FirstName;
    info.LastName = guest->LastName;
    info.EmailAddress = guest->Email;
    info.OwedHotelBookingCount = guest->OwedNights;
    info.OwedBuffetBookingCount = guest->OwedBuffets;
    info.IsAnnouncementLocalized = true;
    // Waiting for the cooldown to end takes precedence over what is owed, as no room can be booked
    // until then. With one night and no buffet owed, the id is `LoyaltyRewardsOwedRoom`; with
    // both, it is `LoyaltyRewardsOwedRoomBuffet`.
    if (guest->Room && !guest->Room->IsActive(call.DateNow())) info.Announcement = "LoyaltyRewardsWait";
    else if (guest->OwedNights > 0 || guest->OwedBuffets > 0)
        info.Announcement = Format("LoyaltyRewardsOwed{0}{1}", guest->OwedNights > 0 ? "Room" : "", guest->OwedBuffets > 0 ? "Buffet" : "");
    for (const Ptr<LoyaltyRewardsTileVO>& tile : TilesOf(call)) {
        const std::string reason = WhyClosed(call, *tile);
        info.Status.Add(Create<LoyaltyTileStatus>(LoyaltyTileStatus{tile->Id, reason.empty(), true, reason, LeastGems(call, *tile)}));
    }
    return info;
}

struct StayRequest {
    std::string hotelId, roomCode, firstName, lastName, startDate, endDate, email, phone, street, city, zip, state, country, playerToken;

    FIELDS(StayRequest, void, hotelId, roomCode, firstName, lastName, startDate, endDate, email, phone, street, city, zip, state, country,
           playerToken)
};

// The hotel's id is ignored, because the rates depend on the room's code alone.
CalendarFeedServiceResponse GetCalendarFeed(Call& call, const std::string&, const std::string& roomCode) {
    CalendarFeedServiceResponse feed;
    feed.DailyRates = RoomRates(call, roomCode).Values();
    return feed;
}

// Prices a stay and refuses it if a night is missing or the desk is closed. `checkOut` must be
// after `checkIn`, which `BookStay()` has checked before: without nights there would be no first
// rate to look at.
LoyaltyRewardsCostInfo CostOfStay(Call& call, const std::string& roomCode, DateTime checkIn, DateTime checkOut) {
    // Tonight must be among the rates, too. The client offers stays only from tomorrow on, but midnight may pass before the player books.
    const DailyRatesMap rates = RoomRates(call, roomCode, 0);
    List<DateTime> nights;
    // The day of check-out isn't a night: from the 10th to the 12th, the guest pays for the 10th
    // and the 11th.
    for (DateTime night = checkIn; night < checkOut; night = night.AddDays(1)) nights.Add(night);
    const LoyaltyRewardsCostInfo cost(nights, rates, TierOf(call).LoyaltyDiscount, 1);
    // Looked up apart from the nights, since the day of departure isn't among them. It may have no
    // rate, for instance when it is sold out, and leaving is then allowed.
    const Ptr<DailyRateTO> departure = rates.Get(DayText(checkOut));
    // Nights without a rate are missing from the list of selected rates, so a shorter list shows
    // that the stay includes one.
    if (cost.SelectedRatesList.Count() != nights.Count()) throw Refusal("A night is not on offer");
    if (cost.SelectedRatesList.First()->CloseToArrival || (departure && departure->CloseToDeparture))
        throw Refusal("The desk is closed that day");
    return cost;
}

BookingServiceResponse BookStay(Call& call, const StayRequest& request) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    const VIPTierVO tier = TierOf(call);
    const auto tile =
        TilesOf(call).Find([&](const auto& one) { return one->HotelId == request.hotelId && one->RoomCode == request.roomCode; });
    const DateTime checkIn = DayOfText(request.startDate), checkOut = DayOfText(request.endDate);
    const int nights = (checkOut - checkIn).Days();
    // Checked before the other conditions, so that a device that missed a booking is told that it
    // is behind, and not that the player already has a room.
    if (request.playerToken != TokenOf(call)) RefuseDeviceBehind("The token is spent");
    if (!tile || !WhyClosed(call, *tile).empty()) throw Refusal("There is no such room, or it is closed");
    if (guest->Room) throw Refusal("The player has a room, or has just had one");
    // An owed night stands in for the VIP level.
    if (tier.Level < tile->VipLevel && guest->OwedNights < 1) throw Refusal("The VIP level is too low");
    // The limit is the larger of the two numbers, not their sum: a tier with 2 nights and 3 owed
    // ones allow a stay of 3.
    if (nights < 1 || nights > std::max(tier.ConsecutiveRoomBookings, guest->OwedNights))
        throw Refusal("The stay is too long or too short");

    // The price comes from the backend's own rates; the request doesn't contain one.
    const std::int64_t gems = CostOfStay(call, request.roomCode, checkIn, checkOut).TotalFinalCost;
    Register(*guest, request.firstName, request.lastName, request.email);
    Account(call).Charge(GemsId(call), gems);
    // Owed nights are used up first, even if the tier would have been enough. With 3 owed, a stay
    // of 2 leaves 1; with 1 owed, the same stay leaves none, and a cancellation returns just that
    // 1.
    guest->OwedNightsInRoom = std::min(nights, guest->OwedNights);
    guest->OwedNights -= guest->OwedNightsInRoom;
    // This changes the token, so it must come before `TokenOf()` below, which gives the client the
    // one for its next booking.
    ++guest->RoomBookings;
    // The cancellation fee is fixed now, by the present tier: at 25 percent, a stay for 2000 gems
    // costs 500 to cancel. A later change of tier doesn't affect it. The check-out time is 11:00
    // UTC on the last day, in seconds.
    guest->Room = Create<BookingTO>(BookingTO{.BookingId = NewBookingId(call, "R"),
                                              .StartDate = DayText(checkIn),
                                              .EndDate = DayText(checkOut),
                                              .Email = guest->Email,
                                              .FirstName = guest->FirstName,
                                              .LastName = guest->LastName,
                                              .PlayerId = call.Player().Id(),
                                              .TotalGem = gems,
                                              .CancelFeeGems = gems * tier.CancellationDeduction / 100,
                                              .RoomCode = tile->RoomCode,
                                              .HotelId = tile->HotelId,
                                              .CheckoutTime = checkOut.AddHours(CheckOutHour).UnixMilliseconds() / 1000});
    BookingServiceResponse reply;
    reply.BookingTO = guest->Room;
    reply.PlayerTO = Account(call).RecordForClient();
    reply.PlayerToken = TokenOf(call);
    return reply;
}

// Cancels a stay. Allows it up to 12 hours after the deadline, as the client computes the deadline in the player's own time zone.
CancelBookingServiceResponse CancelStay(Call& call, const std::string& bookingId) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    // A setting of 48 hours gives 36 here, so the stay can be cancelled until 36 hours before
    // midnight UTC at the start of its first day.
    const std::int64_t notice = call.Config().WholeSetting("LoyaltyCancellationExpiryHours") - 12;
    CancelBookingServiceResponse reply;
    reply.BookingId = bookingId;
    // A wrong id or a late request isn't refused with an exception. The reply says that nothing
    // was cancelled and still brings the player's record.
    reply.CancelSuccessFull =
        guest->Room && guest->Room->BookingId == bookingId && call.DateNow() < DayOfText(guest->Room->StartDate).AddHours(-notice);
    if (reply.CancelSuccessFull) {
        reply.RefundAmount = guest->Room->TotalGem - guest->Room->CancelFeeGems;
        Account(call).Grant(GemsId(call), reply.RefundAmount);
        // `RoomBookings` isn't lowered along with this, so a token that has been spent doesn't
        // become valid again.
        guest->OwedNights += guest->OwedNightsInRoom;
        // Clearing the room at once means that no cooldown follows a cancelled stay. It has to
        // come last, as the refund and the fee are read from the room.
        guest->Room = nullptr;
    }
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

// The number of guests counts for price and seats; `otherGuestNames` isn't read.
struct TableRequest {
    std::string firstName, lastName, email, phone, street, city, zip, state, country;
    int totalGuests = 0;
    std::string date, otherGuestNames;

    FIELDS(TableRequest, void, firstName, lastName, email, phone, street, city, zip, state, country, totalGuests, date, otherGuestNames)
};

BuffetCalendarServiceResponse GetBuffetCalendar(Call& call) {
    BuffetCalendarServiceResponse feed;
    feed.DailyBuffetRates = BuffetRates(call);
    return feed;
}

BuffetServiceResponse BookTable(Call& call, const TableRequest& request) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    const VIPTierVO tier = TierOf(call);
    // A buffet admits the player if it is open to him and he has either the VIP level or an owed
    // buffet. One such tile is enough, because the request doesn't say which is meant.
    const auto admits = [&](const Ptr<LoyaltyRewardsTileVO>& tile) {
        return tile->BookingType == "Buffet" && WhyClosed(call, *tile).empty() && (tier.Level >= tile->VipLevel || guest->OwedBuffets > 0);
    };
    if (guest->Buffet) RefuseDeviceBehind("The player has a voucher");
    if (!TilesOf(call).Any(admits)) throw Refusal("No buffet is open to the player");
    if (request.totalGuests < 1 || request.totalGuests > call.Config().WholeSetting("LoyaltyMaxBufetTotalGuestCount"))
        throw Refusal("The party is too large or too small");

    BuffetServiceResponse reply;
    // Null if the date isn't among the days on offer, which is then answered like a full buffet.
    const Ptr<DailyBuffetRateTO> rate = BuffetRates(call).Find([&](const auto& day) { return day->Date == request.date; });
    // The exchange stands first so that it always runs and clears the flag, whatever the seats
    // are. A full buffet gets a result code instead of a refusal, so the client can tell it from
    // other failures. Nothing has been charged by then.
    if (std::exchange(guest->IsBuffetFull, false) || !rate || rate->Inventory < request.totalGuests) {
        reply.ResultCode = ServicesErrorCodes::BUFFET_INVENTORY_EXCEEDED;
        reply.ErrorMsg = "The buffet is full";
        return reply;
    }

    const std::int64_t gems = rate->TotalGemPrice * request.totalGuests;
    const DateTime day = DayOfText(rate->Date);
    Register(*guest, request.firstName, request.lastName, request.email);
    Account(call).Charge(GemsId(call), gems);
    // An owed buffet is used even if the player's level would have been enough. The flag is
    // remembered, as both cancelling and redeeming the voucher depend on it.
    guest->WasBuffetOwed = guest->OwedBuffets > 0;
    // Subtracts 1 or 0, so the number can't fall below zero here.
    guest->OwedBuffets -= guest->WasBuffetOwed;
    guest->Buffet =
        Create<BuffetTO>(BuffetTO{.BookingId = NewBookingId(call, "B"),
                                  .ExpireDate = day.AddDays(call.Config().WholeSetting("BuffetExpiryInDays")).UnixMilliseconds(),
                                  .Date = day.UnixMilliseconds(),
                                  .Email = guest->Email,
                                  .FirstName = guest->FirstName,
                                  .LastName = guest->LastName,
                                  .PlayerId = call.Player().Id(),
                                  .TotalGem = gems,
                                  .CancelFeeGems = gems * tier.BuffetCancellationDeduction / 100,
                                  .GuestCount = request.totalGuests});
    reply.BuffetTO = guest->Buffet;
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

// Cancels a voucher. Unlike a stay, it has no deadline and can be returned until it expires or is
// redeemed.
CancelBuffetServiceResponse CancelTable(Call& call, const std::string& bookingId) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    CancelBuffetServiceResponse reply;
    reply.BookingId = bookingId;
    reply.IsActionSuccess = guest->Buffet && guest->Buffet->BookingId == bookingId;
    if (reply.IsActionSuccess) {
        reply.RefundAmount = guest->Buffet->TotalGem - guest->Buffet->CancelFeeGems;
        Account(call).Grant(GemsId(call), reply.RefundAmount);
        // Gives the owed buffet back only if this voucher had used one.
        guest->OwedBuffets += guest->WasBuffetOwed;
        guest->Buffet = nullptr;
    }
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

RedeemBuffetServiceResponse RedeemVoucher(Call& call, const std::string& bookingId) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    RedeemBuffetServiceResponse reply;
    reply.BookingId = bookingId;
    // A voucher for 10 June is accepted from 10:00 UTC on 9 June, when the 10th begins in UTC+14.
    reply.IsActionSuccess = guest->Buffet && guest->Buffet->BookingId == bookingId &&
                            call.DateNow().AddHours(EarliestZoneHours).UnixMilliseconds() >= guest->Buffet->Date;
    if (reply.IsActionSuccess) {
        // The monthly limit counts meals when they are redeemed, not when they are booked. So a
        // cancelled or expired voucher doesn't use up the allowance.
        if (!guest->WasBuffetOwed) guest->BuffetsEaten.Add(call.Now());
        guest->Buffet = nullptr;
    }
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

// Adds to the player's payload the token for his next room booking and the lowest prices for a
// night and for a buffet.
void AddLoyaltySlice(Call& call, FetchPlayerServiceResponse& payload) {
    LoyaltySlice slice{.PlayerToken = TokenOf(call)};
    for (const Ptr<LoyaltyRewardsTileVO>& tile : TilesOf(call)) {
        // A reference, so that the next line updates the right one of the two prices in the slice.
        std::int64_t& least = tile->BookingType == "Buffet" ? slice.LeastGemsForBuffet : slice.LeastGemsForNight;
        // 0 means that no price has been found yet, so the first one is taken whatever it is.
        // Closed tiles also return 0 and are passed over.
        if (const std::int64_t gems = LeastGems(call, *tile); gems > 0 && (least == 0 || gems < least)) least = gems;
    }
    payload.Slices.Add(slice);
    if (!call.Player().Get<ResortGuest>()->MustUpdate) return;
    // Another part of the payload may have created this already, so its other settings are kept.
    if (!payload.ShowUpdateButtonConfig) payload.ShowUpdateButtonConfig = Create<ShowUpdateButtonTO>();
    payload.ShowUpdateButtonConfig->ShowUpdateToBook = true;
}

// The command `resort`. `owe` sets how many nights and buffets the player may book without the VIP level that they need. After `full`, his
// next buffet booking finds no free seat. `update` switches whether he must update the game before he can book.
std::string RunResortCommand(Call& call, const DevCommand::Words& words) {
    const Ptr<ResortGuest> guest = ResortGuestOf(call);
    if (words[0] == "owe") guest->OwedNights = Parse::Int(words[1]).value(), guest->OwedBuffets = Parse::Int(words[2]).value();
    else if (words[0] == "full") guest->IsBuffetFull = true;
    else if (words[0] == "update") guest->MustUpdate = !guest->MustUpdate;
    else Throw("There is no such word");
    return "ok";
}

// `RunsOnce` marks the methods that book, cancel or redeem. The three without it only report, and
// may be called as often as the client likes.
const ServiceMethod loyaltyMethods[] = {{"loyaltyService/getLoyaltyInfo", GetLoyaltyInfo},
                                        {"loyaltyService/getCalendarFeed", GetCalendarFeed},
                                        {"loyaltyService/processBookingV2", BookStay, RunsOnce},
                                        {"loyaltyService/cancelBooking", CancelStay, RunsOnce},
                                        {"loyaltyService/getBuffetCalendar", GetBuffetCalendar},
                                        {"loyaltyService/processBuffetBooking", BookTable, RunsOnce},
                                        {"loyaltyService/cancelBuffetBooking", CancelTable, RunsOnce},
                                        {"loyaltyService/redeemBuffetBooking", RedeemVoucher, RunsOnce}};
const PlayerPayloadHook loyaltySlice(AddLoyaltySlice);
const DevCommand resortCommand("resort <owe <nights> <buffets>|full|update>", RunResortCommand);

}
}
