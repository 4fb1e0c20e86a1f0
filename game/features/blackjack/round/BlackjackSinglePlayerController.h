#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/features/blackjack/round/BlackjackTableEvent.h"

namespace Com::Velquor::Corvane {

class BlackjackTableView;

// Runs the table for the player. The backend decides everything: this class sends the player's requests, turns each reply into table
// events, and changes the balance by stakes and wins. `Load` creates the view. Tests play without one.
class BlackjackSinglePlayerController : public BaseCasinoGameController {
public:
    BlackjackSinglePlayerController() : BaseCasinoGameController(CasinoGamesEnum::None) {}

    // The currency of all stakes and wins: chips in an invitational, else coins.
    static std::string CurrencyId();

    // Shows the table. If the player has left a hand unfinished, goes on with it.
    void StartGame() override;
    void Unload() override;

    std::int64_t MinBet() const { return minBet; }
    const Ref<BlackjackTableView>& TableView() const { return tableView; }
    const Ptr<BlackjackGameSTO>& CurrentGameSto() const { return currentGameSto; }
    const Ptr<BlackjackDealer>& Dealer() const { return dealer; }
    const List<Ptr<BlackjackPlayer>>& PlayersList() const { return playersList; }
    const Ptr<BlackjackPlayer>& SittingPlayer() const { return sittingPlayer; }
    // Returns the hand of a player, or of the dealer if `playerId` is empty.
    Ptr<BlackjackHand> GetHand(std::string_view playerId, int handIndex) const;
    std::int64_t GetPlayerLastRoundWins(std::string_view playerId) const { return lastRoundWins.Get(playerId); }
    // The request to the backend that is running now, such as one for another card. Until it ends, the player can't make a further one.
    const Running& RequestUnderWay() const { return request; }

    // `GameId` and `BetLevelIndex` must be set before the game starts.
    std::string GameId;
    int BetLevelIndex = 0;

private:
    using Replay = void (BlackjackSinglePlayerController::*)();

    void ExecuteLoadLogic() override;
    void OnBundleLoaded();
    void Listen(bool isOn);
    void Resume(const Ptr<BlackjackGameSTO>& game);

    void OnPlayerDealRequest(const BlackjackPlayerEvent& event);
    void OnPlayerHitRequest() { Ask(BlackjackAction::Hit, &BlackjackSinglePlayerController::OnRequestHitServiceSuccess); }
    void OnPlayerStandRequest() { Ask(BlackjackAction::Stand, &BlackjackSinglePlayerController::OnRequestStandServiceSuccess); }
    void OnPlayerSplitRequest() { Ask(BlackjackAction::Split, &BlackjackSinglePlayerController::OnRequestSplitServiceSuccess); }
    void OnPlayerDoubleRequest() { Ask(BlackjackAction::Double, &BlackjackSinglePlayerController::OnRequestDoubleServiceSuccess); }
    void Ask(BlackjackAction action, Replay replay);
    Routine RequestStartRound();
    Routine RequestAction(BlackjackAction action, Replay replay);
    void ShowWaiting(bool isOn);
    void TakeReply(const BaseBlackjackServiceResponse& reply, Replay replay);

    void OnNewRoundServiceSuccess();
    void OnRequestHitServiceSuccess();
    void OnRequestStandServiceSuccess();
    void OnRequestSplitServiceSuccess();
    void OnRequestDoubleServiceSuccess();
    void DealNewPlay();
    void DealCard(const Ptr<Card>& card, const Ptr<BlackjackHand>& hand);
    void DealLastCard(const Ptr<BlackjackHand>& hand);
    void ProcessTurn();
    void ProcessDealerHand();
    void ResolveRound();

    bool IsDealersTurn() const { return currentPlayerIndex >= playersList.Count(); }
    const Ptr<BlackjackPlayer>& CurrentPlayer() const { return playersList[currentPlayerIndex]; }
    Ptr<BlackjackPlayer> FindPlayer(std::string_view playerId) const;
    const BlackjackHandSTO& RecordOf(const BlackjackHand& hand) const;
    void UpdateHandState(BlackjackHand& hand) const { hand.HandState = RecordOf(hand).HandStateEnum(); }

    Ref<BlackjackTableView> tableView;
    Ptr<BlackjackGameSTO> currentGameSto;
    Ptr<BlackjackDealer> dealer;
    List<Ptr<BlackjackPlayer>> playersList;
    Ptr<BlackjackPlayer> sittingPlayer;
    int currentPlayerIndex = 0;
    bool isFreshDeck = false; // whether the cards were shuffled before the latest reply
    Dictionary<std::string, std::int64_t> lastRoundWins;
    Running request;
};

}
