#pragma once
#include "engine/core/Routine.h"
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BlackjackSinglePlayerController;

// The game module that is active while the player sits at a blackjack table. He can leave only once the backend has confirmed his balance.
class BlackjackGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "BlackjackGameModule";
    static Ref<BlackjackGameModule> Get();

    BlackjackGameModule() : BaseGameModule(ModuleNameString) {}

    // The controller that runs the blackjack table. It is created at the player's first visit, and used again at all later ones.
    const Ptr<BlackjackSinglePlayerController>& CurrentBlackjackController() const { return controller; }

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

    int BetLevelIndex = 0; // index in the list of the tables' minimum bets

private:
    void LoadBlackjackGame();
    void OnCasinoGameLoaded();
    void OnCasinoGameLoadFail() { OnModuleTransitionFailed(); }
    Routine RequestNewGame();
    void StartGame(const std::string& gameId);
    Routine Leave();
    void OnSyncStateResult(bool isSynced);

    Ptr<BlackjackSinglePlayerController> controller;
};

}
