/*
 * Makes a controller for each described machine and takes one game at a time through loading,
 * start and unloading. `LoadCasinoGame` keeps the caller's two callbacks and gives the controller
 * this class's own handlers instead. These update the current game, drop the callback that is no
 * longer needed and call the other. The spin counts are separate from this and outlast a change of
 * game.
 */
#include "game/casino/registry/CasinoGamesManager.h"

#include "framework/core/config/RowNamed.h"
#include "game/casino/controllers/BaseCasinoSlotController.h"
#include "game/casino/controllers/IMachineScreen.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/clanchat/ClanChatContract.h"

namespace Com::Velquor::Corvane {

// Constructing this object only enlists the step. The manager itself is made when the start-up
// reaches `StartUp::CasinoGames`.
static const StartUpStep registration(StartUp::CasinoGames, RegisterNew<CasinoGamesManager>);

std::string CasinoGamesManager::GameGameConfigId(CasinoGamesEnum game) { return MachineDescription::Setting(game, "ConfigId"); }

GameEngine::GameOrientation CasinoGamesManager::GameOrientation(CasinoGamesEnum game) {
    const std::string id = GameGameConfigId(game);
    const Ptr<SlotsConfigVO> row = RowNamed<SlotsConfigVO>(id);
    // A game without a row in SlotsConfig counts as horizontal.
    return row && row->IsVertical ? GameEngine::GameOrientation::Vertical : GameEngine::GameOrientation::Horizontal;
}

void CasinoGamesManager::OnCreated() {
    // If two descriptions yield controllers of the same game type, the later one stays, as
    // `AddGame` replaces.
    for (const MachineDescription& machine : MachineDescription::All()) AddGame(machine.createController(machine));
}

std::string CasinoGamesManager::ServiceReport() const { return Format("Current casino game [{0}]", currentCasinoGame); }

void CasinoGamesManager::Destroy() {
    numberOfGamesSpinsDic.Clear();
    gamesControllers.Clear();
}

// An unregistered game is logged and gives null, which the callers check.
Ref<BaseCasinoGameController> CasinoGamesManager::ControllerOf(CasinoGamesEnum game) const {
    if (!HasGame(game)) GameEngine::LogError("[{0}] game type is not registered.", game);
    return gamesControllers.Get(game);
}

bool CasinoGamesManager::IsMultiplayerGame(CasinoGamesEnum game) const {
    const Ref<BaseCasinoGameController> controller = ControllerOf(game);
    return controller && controller->IsMultiplayer();
}

void CasinoGamesManager::LoadCasinoGame(CasinoGamesEnum game, std::int64_t multiplier, std::int64_t minBet, std::string_view battleId,
                                        CasinoGameLoadSource source, CasinoGameControllerDelegate onSuccess,
                                        CasinoGameControllerDelegate onFail) {
    onLoadCasinoGameSuccess = std::move(onSuccess);
    // Copied, not moved, because `onFail` is still called below if there is no controller.
    onLoadCasinoGameFail = onFail;
    currentCasinoGame = game;
    competitiveGameId = battleId;
    const Ref<BaseCasinoGameController> controller = ControllerOf(game);
    if (!controller) return onFail(nullptr);
    if (auto* chat = GameEngine::FindService<IChatStatus>()) {
        // An empty battle id means an ordinary game, whose name goes into the status. The status
        // for a battle carries no name.
        if (battleId.empty()) chat->SendChatPlayerStatus(PlayerStatusEnum::InGame, ToText(game));
        else chat->SendChatPlayerStatus(PlayerStatusEnum::InBattle);
    }
    // Set before `Load`, because the failure handler clears it. If `Load` failed at once, setting
    // it afterwards would bring the failed controller back.
    currentGameControler = controller;
    // `Load` takes the minimum bet before the multiplier, the reverse of this method's order. Both
    // are plain integers, so the compiler wouldn't notice a swap.
    controller->Load(minBet, multiplier, battleId, source, {this, &CasinoGamesManager::OnCasinoGameLoaded},
                     {this, &CasinoGamesManager::OnCasinoGameLoadFailed});
}

void CasinoGamesManager::OnCasinoGameLoaded(Ref<BaseCasinoGameController> controller) {
    currentGameControler = controller;
    onLoadCasinoGameFail = {};
    // The field is emptied before the call. If the callback starts another load, the callbacks
    // stored by that load are kept.
    std::exchange(onLoadCasinoGameSuccess, {})(controller);
}

void CasinoGamesManager::OnCasinoGameLoadFailed(Ref<BaseCasinoGameController> controller) {
    GameEngine::LogError("Casino game controller [{0}] failed to load", controller->GameType());
    onLoadCasinoGameSuccess = {};
    // The callback still finds the failed game as the current one; that state is cleared after it
    // returns.
    std::exchange(onLoadCasinoGameFail, {})(controller);
    currentGameControler = nullptr;
    currentCasinoGame = CasinoGamesEnum::None;
}

void CasinoGamesManager::StartGame() {
    if (currentGameControler) currentGameControler->StartGame();
    else GameEngine::LogError("There is no active game to start");
}

void CasinoGamesManager::UnloadCurrentCasinoGame() {
    if (currentGameControler) currentGameControler->Unload();
    currentCasinoGame = CasinoGamesEnum::None;
}

Ref<BaseSlotsHomeView> CasinoGamesManager::CurrentSlotsHomeView() const {
    return currentGameControler ? currentGameControler->HomeView() : nullptr;
}

// Static, so it looks up the manager itself. A missing manager, controller or screen gives false.
bool CasinoGamesManager::IsSpinOnShow() {
    const auto* games = GameEngine::FindService<CasinoGamesManager>();
    const Ref<IMachineScreen> screen = games && games->currentGameControler ? games->currentGameControler->Screen() : nullptr;
    return screen && screen->IsSpinOnShow();
}

void CasinoGamesManager::LogGameSpin(CasinoGamesEnum game) {
    // `Ensure` adds a missing game with 0, so its first spin makes 1 and dispatches the event; the
    // second makes 2 and doesn't. Entries come only from here, which is why their number is that
    // of the different games played: two spins on A and one on B count as 2 games.
    if (++numberOfGamesSpinsDic.Ensure(game) == 1)
        GameEngine::Dispatch<CasinoGameManagerEvent>(CasinoGameManagerEvent::OnSessionSlotFirstSpin, game, 1);
}

}
