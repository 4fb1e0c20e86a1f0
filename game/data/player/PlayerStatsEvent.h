#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct PlayerLevelVO;

// A balance of the player's has changed. Its count is the change that was asked for, even where the balance stopped at 0.
class PlayerStatsEvent : public BaseCountEvent {
public:
    static constexpr const char* OnRegularCurrencyChange = "PlayerStatsEvent.OnRegularCurrencyChange";
    static constexpr const char* OnPremiumCurrencyChange = "PlayerStatsEvent.OnPremiumCurrencyChange";
    static constexpr const char* OnInvitationalBalanceChanged = "PlayerStatsEvent.OnInvitationalBalanceChanged";
    static constexpr const char* OnXPChange = "PlayerStatsEvent.OnXPChange";
    // Once for each level, before its rewards are paid and while the XP are still the old ones.
    static constexpr const char* OnLevelUp = "PlayerStatsEvent.OnLevelUp";
    // Its count is the new balance.
    static constexpr const char* OnLoyaltyFragmentsChange = "PlayerStatsEvent.OnLoyaltyFragmentsChange";
    // A game is about to pay a win that it shows later. It names the currency.
    static constexpr const char* OnWinPaid = "PlayerStatsEvent.OnWinPaid";
    // Any feature may send it, to make the bars read the balances again.
    static constexpr const char* OnRequestForcePlayerStatsRefresh = "PlayerStatsEvent.OnRequestForcePlayerStatsRefresh";

    explicit PlayerStatsEvent(std::string_view eventType, std::int64_t amount = 0, Ptr<PlayerLevelVO> level = {})
        : BaseCountEvent(eventType, {}, amount), PlayerLevelVo(std::move(level)) {}

    Ptr<PlayerLevelVO> PlayerLevelVo; // only for a level-up
};

}
