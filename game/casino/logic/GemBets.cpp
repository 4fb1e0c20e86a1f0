#include "game/casino/logic/GemBets.h"

#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

bool ValidBetLevelForGemCollection(std::int64_t betLevel, bool isHighRoller, bool isCompetitive) {
    const auto& settings = GameSettings();
    return betLevel >= (isHighRoller    ? settings.HighRollerMinimumBetLevelToEarnGems()
                        : isCompetitive ? settings.CompetitiveMinimumBetLevelToEarnGems()
                                        : settings.MinimumBetLevelToEarnGems());
}

}
