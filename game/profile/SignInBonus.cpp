#include "game/profile/SignInBonus.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static constexpr std::int64_t ShareThatTempts = 200; // a bonus of less than one in 200 of the player's coins doesn't tempt him

std::optional<std::int64_t> TemptingSignInBonus() {
    const std::int64_t bonus = GameSettings().FacebookIncentiveAmount();
    if (CorvaneEngine::PlayerStats()->RegularCurrency() / ShareThatTempts > bonus) return {};
    return bonus;
}

}
