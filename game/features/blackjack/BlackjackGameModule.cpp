#include "game/features/blackjack/BlackjackGameModule.h"

#include "game/CorvaneEngine.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/features/blackjack/BlackjackServices.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static const GameModuleFeature blackjackModule([]() -> Ptr<IGameModule> { return Create<BlackjackGameModule>(); });

Ref<BlackjackGameModule> BlackjackGameModule::Get() {
    return Cast<BlackjackGameModule>(GameEngine::GetService<CorvaneGameModulesManger>()->GetModule(ModuleNameString));
}

void BlackjackGameModule::TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    if (!controller) controller = Create<BlackjackSinglePlayerController>();
    if (!onSuccess) return GameEngine::LogMissingArgument("onSuccess");
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    LoadBlackjackGame();
}

void BlackjackGameModule::LoadBlackjackGame() {
    const List<std::int64_t>& minBets = GameSettings().BlackjackMinBetsList(CorvaneEngine::IsInvitational());
    if (!minBets.HasIndex(BetLevelIndex)) {
        GameEngine::LogError("There is no blackjack table of the bet level [{0}]", BetLevelIndex);
        return OnModuleTransitionFailed();
    }
    controller->BetLevelIndex = BetLevelIndex;
    controller->Load(minBets[BetLevelIndex], 1, {}, CasinoGameLoadSource::All, {this, &BlackjackGameModule::OnCasinoGameLoaded},
                     {this, &BlackjackGameModule::OnCasinoGameLoadFail});
}

void BlackjackGameModule::OnCasinoGameLoaded() {
    if (const Ptr<BlackjackGameSTO> pending = BlackjackState::Get().PendingBlackjackGameSto()) StartGame(pending->GameId);
    else Start(RequestNewGame());
}

// Asks the backend for a new game. If the player's data is being fetched, waits for that first, as it may bring a hand that he has left
// unfinished on another device.
Routine BlackjackGameModule::RequestNewGame() {
    while (IsFetching()) co_await NextFrame{};
    if (BlackjackState::Get().PendingBlackjackGameSto()) co_return OnCasinoGameLoaded();
    auto newGame = BlackjackStartNewGameService(CorvaneEngine::IsInvitational(), {.hasSpinner = false});
    co_await newGame;
    if (!newGame) co_return OnModuleTransitionFailed();
    BlackjackState::Get().BJToken = newGame->BJToken;
    StartGame(newGame->GameId);
}

void BlackjackGameModule::StartGame(const std::string& gameId) {
    controller->GameId = gameId;
    if (Guarded([this] { controller->StartGame(); })) OnModuleTransitionSuccess();
    else OnModuleTransitionFailed();
}

void BlackjackGameModule::TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    Start(Leave());
}

Routine BlackjackGameModule::Leave() {
    // Waits for a running request, as it still changes the player's balance on the client. `ValidateStateWithServer` then compares that
    // with the backend's.
    Running request = controller->RequestUnderWay();
    co_await request;
    controller->Unload();
    GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    GameEngine::GetService<PlayerStateManager>()->ValidateStateWithServer({this, &BlackjackGameModule::OnSyncStateResult});
}

void BlackjackGameModule::OnSyncStateResult(bool isSynced) {
    if (isSynced) OnModuleTransitionSuccess();
    else GameEngine::LogError("State sync failed, failed to transition out from module [{0}].", ModuleNameString);
}

}
