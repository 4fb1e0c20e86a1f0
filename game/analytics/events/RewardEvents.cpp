/*
 * Reports claimed rewards and hotel or buffet bookings, one event per call, sent at once and
 * without any state kept here. The booking methods share two helpers: GuestParams reads the
 * player's current stats, and RoomBookingParams adds them to the details of a room, so that
 * booking and cancelling a room give the same fields.
 */
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

namespace {

// Facts about the player for the events about hotel bookings. His name must not be among them.
AnalyticsData GuestParams() {
    const auto player = CorvaneEngine::PlayerStats();
    return {{"days_in_game", player->AgeInDays()}, {"payments_til_date", player->TotalPayments()}};
}

AnalyticsData RoomBookingParams(const RoomBookingSummary& booking) {
    AnalyticsData parameters{{"check_in_date", booking.startDate}, {"check_out_date", booking.endDate}};
    for (const auto& [key, value] : GuestParams()) parameters.Set(key, value);
    parameters.Set("booked_nights", booking.bookedNights);
    parameters.Set("booking_gem_cost", booking.totalGem);
    // Works back from the discounted cost to the full one. If 800 gems are left after 20 percent
    // off, 1 / (1 - 0.2) * 800 gives 1000. The discount is the player's at the time of this call,
    // not one stored in the booking.
    parameters.Set("gem_cost_before_discount", 1 / (1 - CorvaneEngine::PlayerStats()->LoyaltyDiscount() / 100) * float(booking.totalGem));
    parameters.Set("room_code", booking.roomCode);
    parameters.Set("hotel_id", booking.hotelId);
    return parameters;
}

}

void CorvaneAnalyticsManager::RecordDailyBonusClaim(std::string_view id, std::int64_t bonusAmount, std::int64_t jackpotReward,
                                                    int loginCount, std::int64_t spinReward) {
    Event("daily_bonus")
        .With("daily_bonus_id", id)
        .With("daily_bonus_amount", bonusAmount)
        .With("daily_bonus_jackpot_amount", jackpotReward)
        .With("daily_bonus_login_count", loginCount)
        .With("daily_bonus_spin_reward", spinReward)
        .Send();
}

// The minutes come before the multiplier in the parameters but after it in the event. Both are
// 64-bit integers, so the compiler won't notice if a caller swaps them.
void CorvaneAnalyticsManager::RecordDailyRewardClaim(std::string_view id, std::int64_t rewardAmount, std::int64_t minutesSinceReady,
                                                     std::int64_t rewardMultiplier, int vipPointsRewarded, int vipLevel) {
    Event(AnalyticsNames::AE_DailyRewardsClaim)
        .With("daily_reward_id", id)
        .With("daily_reward_amount", rewardAmount)
        .With("daily_reward_multiplier", rewardMultiplier)
        .With("minutes_since_ready", minutesSinceReady)
        .With("vip_points_collected", vipPointsRewarded)
        .With("vip_level", vipLevel)
        .Send();
}

// Shares its event name with RecordDailyRewardClaim, so only the fixed id StoreGiftBox tells the
// two apart. The multiplier, minutes and VIP fields are not set here.
void CorvaneAnalyticsManager::RecordGiftboxClaim(std::int64_t rewardAmount) {
    Event(AnalyticsNames::AE_DailyRewardsClaim).With("daily_reward_id", "StoreGiftBox").With("daily_reward_amount", rewardAmount).Send();
}

// The three rewards have the same type, so callers must keep the order coins, gems, XP.
void CorvaneAnalyticsManager::RecordAchievementClaim(std::string_view id, std::int64_t coinReward, std::int64_t gemReward,
                                                     std::int64_t xpReward) {
    Event("achievement_claim_event")
        .With("achievement_id", id)
        .With("achievement_coin_reward", coinReward)
        .With("achievement_gem_reward", gemReward)
        .With("achievement_xp_reward", xpReward)
        .Send();
}

// The type of the summary picks the overload, not bookingType, and nothing here checks that the
// two agree. A buffet has a single date, which is sent as check_in_date with no check_out_date.
void CorvaneAnalyticsManager::LogBookingServiceSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType,
                                                       const BuffetBookingSummary& buffet) {
    Event("booking_success")
        .With("booking_id", bookingId)
        .With("booking_type", bookingType)
        .With("check_in_date", buffet.date)
        .With(GuestParams())
        .With("booking_gem_cost", buffet.totalGem)
        .Send();
}

void CorvaneAnalyticsManager::LogBookingServiceSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType,
                                                       const RoomBookingSummary& booking) {
    Event("booking_success").With("booking_id", bookingId).With("booking_type", bookingType).With(RoomBookingParams(booking)).Send();
}

// The guest's facts are read again here, so they describe the player when he cancels and may
// differ from those sent with the booking.
void CorvaneAnalyticsManager::LogBookingCancelSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType,
                                                      const RoomBookingSummary& booking) {
    Event("booking_cancel").With("booking_id", bookingId).With("booking_type", bookingType).With(RoomBookingParams(booking)).Send();
}

void CorvaneAnalyticsManager::RecordLoyaltyUpdateButtonClick() {
    Event("in_game_button_click").With("button_id", "loyalty_update_button").Send();
}

}
