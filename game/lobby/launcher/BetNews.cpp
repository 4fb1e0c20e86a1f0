/*
 * Supplies the level-up news with a line about a newly opened bet, found by matching the new level
 * against the unlock levels in the settings.
 */
#include "framework/core/GameEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/settings/SettingsConfigController.h"

#include <algorithm>

namespace Com::Velquor::Corvane {

// The text about a bet that a new level unlocks. The amount is that of the lobby's first machine, as nearly all have the same bets.
static std::string TellOfBet(int level) {
    const auto games = GameEngine::GetVOList<GameLauncherVO>();
    const auto first = std::ranges::min_element(games, {}, [](const Ptr<GameLauncherVO>& game) { return game->DisplayOrder; });
    const auto machine = first == games.end() ? nullptr : (*first)->BaseGameConfigVo();
    // With no machines in the lobby, or no config for the first, there is no amount to name and
    // the text stays empty.
    if (!machine) return {};
    const auto tell = [&](const char* text, const List<std::int64_t>& levels, const List<std::int64_t>& multipliers) {
        // The lists run side by side. With levels 1, 5, 10 and multipliers 1, 2, 5, level 10 gives
        // 5, and a MinBet of 100 makes the bet 500.
        const std::int64_t multiplier = multipliers.At(levels.IndexOf(level));
        if (multiplier < 1) return std::string();
        return Format(GameEngine::GetLocalizedString(text), FormatCount(multiplier * machine->MinBet, {.form = CountForm::Short}));
    };
    const std::string bet = tell("LevelUpOpensBet", GameSettings().BetLevelUnlockLevelsList(), machine->MultipliersList());
    // Looked up only when the level opens no regular bet, so a level that opens both tells of the
    // regular one.
    return !bet.empty() ? bet
                        : tell("LevelUpOpensHighRollerBet", GameSettings().HighRollerBetLevelUnlockLevelsList(),
                               machine->HighRollerMultipliersList());
}

static const LevelNews betNews(TellOfBet);

}
