#pragma once
#include "framework/core/GameEngine.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/casino/registry/CasinoGameManagerEvent.h"

namespace Com::Velquor::Corvane {

class PlayerStatsView;

using CasinoGameControllerDelegate = CasinoGameDelegate;

// The registry of games: one controller for each machine of this build, which of them is being played, and the spins of this run.
class CasinoGamesManager : public Object, public virtual IGameService {
public:
    // The id of a machine's base game row; empty for any other game.
    static std::string GameGameConfigId(CasinoGamesEnum game);
    static GameEngine::GameOrientation GameOrientation(CasinoGamesEnum game);

    std::string ServiceReport() const override;
    void Destroy() override;

    // Takes the place of the controller that its game has.
    void AddGame(const Ptr<BaseCasinoGameController>& controller) { gamesControllers.Set(controller->GameType(), controller); }
    bool HasGame(CasinoGamesEnum game) const { return gamesControllers.Contains(game); }
    bool IsMultiplayerGame(CasinoGamesEnum game) const;

    // For a game that is not registered, `onFail` gets no controller.
    void LoadCasinoGame(CasinoGamesEnum game, std::int64_t multiplier, std::int64_t minBet, std::string_view battleId,
                        CasinoGameLoadSource source, CasinoGameControllerDelegate onSuccess, CasinoGameControllerDelegate onFail);
    void StartGame();
    // The game's controller stays the current one until the next load.
    void UnloadCurrentCasinoGame();

    // These three name the latest game, from the start of its load.
    const Ref<BaseCasinoGameController>& CurrentGameControler() const { return currentGameControler; }
    CasinoGamesEnum CurrentCasinoGame() const { return currentCasinoGame; }
    const std::string& CompetitiveGameId() const { return competitiveGameId; }
    // Empty outside a machine.
    Ref<BaseSlotsHomeView> CurrentSlotsHomeView() const;
    Ref<PlayerStatsView> CurrentSlotsPlayerStatsView() const;
    // Whether a spin still runs, so that what it has won must not be told yet. False outside a machine.
    static bool IsSpinOnShow();

    void LogGameSpin(CasinoGamesEnum game);
    int GetNumberOfSpinsPlayed(CasinoGamesEnum game) const { return numberOfGamesSpinsDic.Get(game); }
    std::int64_t GetNumberOfUniqueSlotsPlayed() const { return numberOfGamesSpinsDic.Count(); }

protected:
    void OnCreated() override;

private:
    Ref<BaseCasinoGameController> ControllerOf(CasinoGamesEnum game) const;
    void OnCasinoGameLoaded(Ref<BaseCasinoGameController> controller);
    void OnCasinoGameLoadFailed(Ref<BaseCasinoGameController> controller);

    CasinoGameControllerDelegate onLoadCasinoGameSuccess, onLoadCasinoGameFail;
    Dictionary<CasinoGamesEnum, Ptr<BaseCasinoGameController>> gamesControllers;
    Dictionary<CasinoGamesEnum, int> numberOfGamesSpinsDic;
    Ref<BaseCasinoGameController> currentGameControler;
    CasinoGamesEnum currentCasinoGame = CasinoGamesEnum::None;
    std::string competitiveGameId;
};

}
