/*
 * Opens a machine for a task without passing through its launcher, once the machine's settings are
 * found and nothing else holds the player.
 */
#include "game/lobby/games/OpenTaskGame.h"

#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/popups/LobbyNotices.h"

namespace Com::Velquor::Corvane {

bool OpenTaskGame(CasinoGamesEnum game, CasinoGameLoadSource source) {
    const Ptr<GameLauncherVO> launcher = GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(game);
    const Ptr<SlotsConfigVO> config = launcher ? launcher->BaseGameConfigVo() : nullptr;
    // The first multiplier is needed below, so an empty list counts as no machine.
    if (!config || config->MultipliersList().IsEmpty()) {
        GameEngine::LogError("There is no machine [{0}] to open for a task", game);
        return false;
    }
    const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
    // Here true means only that the machine exists: nothing opens during another load or while the
    // player is asked.
    if (modules->IsLoading() || LobbyNotices::AskAboutUnfinishedGame()) return true;
    CorvaneEngine::SetGameMode(GameMode::Standard); // leaves the present mode, which may have other bets
    modules->LoadCasinoGame(game, config->MinBet, config->MultipliersList().First(), {}, source);
    return true;
}

}
