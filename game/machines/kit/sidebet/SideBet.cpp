#include "game/machines/kit/sidebet/SideBet.h"

#include "framework/core/GameEngine.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

std::int64_t SideBet::MinBet(const SlotsConfigVO& config, int level) {
    const std::string name = std::string(MachineDescription::TitleOf(config.CasinoGamesEnum())) + "AdditionalBetList";
    const auto& minBets = GameSettings().Get<SettingKind::Longs::CachedUnlessEmpty>(name);
    if (!minBets.HasIndex(level)) GameEngine::LogError("[{0}] has no minimum bet for level {1}", name, level);
    return minBets.At(level, minBets.At(0, config.MinBet));
}

void SideBet::Announce(int level) { GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnAdditionalBetIndexChanged, level); }

}
