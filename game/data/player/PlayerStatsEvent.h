#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct PlayerLevelVO;

// Dispatched when one of the player's balances has changed. The event's count is the amount that was to be added or taken, even if the
// balance was too small for that and is now 0.
class PlayerStatsEvent : public BaseCountEvent {
public:
    static constexpr const char* OnRegularCurrencyChange = "PlayerStatsEvent.OnRegularCurrencyChange";
    static constexpr const char* OnPremiumCurrencyChange = "PlayerStatsEvent.OnPremiumCurrencyChange";
    static constexpr const char* OnInvitationalBalanceChanged = "PlayerStatsEvent.OnInvitationalBalanceChanged";
    static constexpr const char* OnXPChange = "PlayerStatsEvent.OnXPChange";
    // Dispatched for each new level, before its rewards are paid and before the XP change.
    static constexpr const char* OnLevelUp = "PlayerStatsEvent.OnLevelUp";
    // For this event, `Count()` is the new balance, not the change.
    static constexpr const char* OnLoyaltyFragmentsChange = "PlayerStatsEvent.OnLoyaltyFragmentsChange";
    // Dispatched when a game is about to pay a win that it shows only later, so that the counters leave the win out until then. The event
    // names the currency.
    static constexpr const char* OnWinPaid = "PlayerStatsEvent.OnWinPaid";
    // Any feature may dispatch this to let the top bars read the balances again.
    static constexpr const char* OnRequestForcePlayerStatsRefresh = "PlayerStatsEvent.OnRequestForcePlayerStatsRefresh";

    explicit PlayerStatsEvent(std::string_view eventType, std::int64_t amount = 0, Ptr<PlayerLevelVO> level = {})
        : BaseCountEvent(eventType, {}, amount), PlayerLevelVo(std::move(level)) {}

    Ptr<PlayerLevelVO> PlayerLevelVo; // only set for OnLevelUp
};

}
