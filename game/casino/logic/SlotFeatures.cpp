#include "game/casino/logic/SlotFeatures.h"

#include "framework/core/GameEngine.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

Ref<ISlotTournaments> ISlotTournaments::Find() {
    return GameEngine::HasService<ISlotTournaments>() ? GameEngine::GetService<ISlotTournaments>() : nullptr;
}

bool ValidBetLevelForGemCollection(std::int64_t betLevel, bool isHighRoller, bool isCompetitive) {
    const auto& settings = GameSettings();
    return betLevel >= (isHighRoller    ? settings.HighRollerMinimumBetLevelToEarnGems()
                        : isCompetitive ? settings.CompetitiveMinimumBetLevelToEarnGems()
                                        : settings.MinimumBetLevelToEarnGems());
}

}
