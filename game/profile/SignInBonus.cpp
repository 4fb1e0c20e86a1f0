#include "game/profile/SignInBonus.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static constexpr std::int64_t ShareThatTempts = 200; // the bonus must be at least this part of his coins: one in 200

std::optional<std::int64_t> TemptingSignInBonus() {
    const std::int64_t bonus = GameSettings().FacebookIncentiveAmount();
    if (CorvaneEngine::PlayerStats()->RegularCurrency() / ShareThatTempts > bonus) return {};
    return bonus;
}

}
