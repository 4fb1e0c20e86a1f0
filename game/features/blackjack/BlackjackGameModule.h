#pragma once
#include "engine/core/Routine.h"
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BlackjackSinglePlayerController;

// The phase in which the player sits at a blackjack table. It is left only once the server has agreed with the player's state.
class BlackjackGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "BlackjackGameModule";
    static Ref<BlackjackGameModule> Get();

    BlackjackGameModule() : BaseGameModule(ModuleNameString) {}

    // Made on the first visit, and loaded for each.
    const Ptr<BlackjackSinglePlayerController>& CurrentBlackjackController() const { return controller; }

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

    int BetLevelIndex = 0; // in the list of minimum bets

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
