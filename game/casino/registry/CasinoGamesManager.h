#pragma once
#include "framework/core/GameEngine.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/casino/registry/CasinoGameManagerEvent.h"

namespace Com::Velquor::Corvane {

using CasinoGameControllerDelegate = CasinoGameDelegate;

// Holds the controllers of all machines, knows which one is being played, and counts the spins since the app was started.
class CasinoGamesManager : public Object, public virtual IGameService {
public:
    // The id of a machine's row in SlotsConfig for the base game; empty for a game that isn't a slot machine.
    static std::string GameGameConfigId(CasinoGamesEnum game);
    static GameEngine::GameOrientation GameOrientation(CasinoGamesEnum game);

    std::string ServiceReport() const override;
    void Destroy() override;

    // Registers the controller of a game, in place of an earlier one.
    void AddGame(const Ptr<BaseCasinoGameController>& controller) { gamesControllers.Set(controller->GameType(), controller); }
    bool HasGame(CasinoGamesEnum game) const { return gamesControllers.Contains(game); }
    bool IsMultiplayerGame(CasinoGamesEnum game) const;

    // Loads the game and makes it the current one. `onFail` gets the game's controller, or null if the game isn't registered.
    void LoadCasinoGame(CasinoGamesEnum game, std::int64_t multiplier, std::int64_t minBet, std::string_view battleId,
                        CasinoGameLoadSource source, CasinoGameControllerDelegate onSuccess, CasinoGameControllerDelegate onFail);
    void StartGame();
    // Ends the current game. `CurrentGameControler` still returns its controller until the next game is loaded.
    void UnloadCurrentCasinoGame();

    // The game that was last loaded, or that is loading now.
    const Ref<BaseCasinoGameController>& CurrentGameControler() const { return currentGameControler; }
    CasinoGamesEnum CurrentCasinoGame() const { return currentCasinoGame; }
    const std::string& CompetitiveGameId() const { return competitiveGameId; }
    // The screen of the machine at which the player is. Null if he is at none.
    Ref<BaseSlotsHomeView> CurrentSlotsHomeView() const;
    // Whether a spin is still shown, so that its win must not be announced yet. False outside a machine.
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
