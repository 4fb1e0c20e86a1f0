/*
 * Holds event and attribute names as compile-time text, so that the code that records an event and
 * the wrapper that looks for it can't drift apart in spelling. The names inherited from the base
 * are reachable through the same struct and its short alias.
 */
#pragma once
#include "framework/services/analytics/BaseAnalyticsDataConstants.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Names that are used both where events are recorded and in the wrappers of the analytics services.
struct CorvaneAnalyticsDataConstants : BaseAnalyticsDataConstants {
    // These are plain pointers, so compare them as std::string_view; == between two const char*
    // compares addresses.
    static constexpr const char* AE_DailyRewardsClaim = "daily_rewards_claim";
    static constexpr const char* AE_PlayerLevelUp = "player_level_up";
    static constexpr const char* AT_FirstName = "first_name";
    static constexpr const char* AT_LastName = "last_name";
    static constexpr const char* AT_AppleEmail = "apple_email";
    static constexpr const char* AT_AppleFirstName = "apple_first_name";
    static constexpr const char* AT_AppleLastName = "apple_last_name";
    static constexpr const char* AT_ExistingEmail = "existing_email";
    static constexpr const char* AT_NewEmail = "new_email";
    static constexpr const char* AT_ClanRevenueShareEligible = "clan_revenue_share_eligible";
    static constexpr const char* ME_CoinPurchased = "coin_purchased";
    static constexpr const char* ME_TotalPayments = "total_payments";
};

using AnalyticsNames = CorvaneAnalyticsDataConstants;

}
