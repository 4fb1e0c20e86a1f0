#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/BlackjackServices.h"
#include "game/features/blackjack/BlackjackSettings.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/features/blackjack/cards/CardsManager.h"
#include "game/features/blackjack/table/BlackjackTableView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Controller = BlackjackSinglePlayerController;
using TableEvent = BlackjackTableEvent;

constexpr CallOptions TableCall{.hasSpinner = false, .caller = "BlackjackSinglePlayerController.OnServiceFailed"};

void AddToBalance(std::int64_t amount) {
    GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>(Controller::CurrencyId(), amount));
}

void Stake(std::int64_t bet) {
    AddToBalance(Saturate::Subtract(0, bet));
    const bool allowGems = GameSettings<BlackjackSettings>().BlackjackAllowGemEarning() && !CorvaneEngine::IsInvitational();
    CorvaneEngine::PlayerStats()->CoinsSpendingToLoyaltyFragments(bet, allowGems);
}

}

std::string Controller::CurrencyId() {
    return CorvaneEngine::IsInvitational() ? GameSettings().InvitationalCurrencyId() : GameSettings().RegularCurrencyId();
}

Ptr<BlackjackPlayer> Controller::FindPlayer(std::string_view playerId) const {
    return playersList.Find([&](const Ptr<BlackjackPlayer>& player) { return player->PlayerId == playerId; });
}

Ptr<BlackjackHand> Controller::GetHand(std::string_view playerId, int handIndex) const {
    if (playerId.empty() && handIndex == 0 && dealer) return dealer->ActiveHand;
    const Ptr<BlackjackPlayer> player = FindPlayer(playerId);
    return player ? player->Hands.At(handIndex) : nullptr;
}

const BlackjackHandSTO& Controller::RecordOf(const BlackjackHand& hand) const {
    return *currentGameSto->GetHand(hand.Player->PlayerId, hand.HandIndex);
}

void Controller::ExecuteLoadLogic() {
    Unload(); // removes the table of an earlier load that failed
    GameEngine::AssetsManager()->LoadBundleWithSpriteAtlases(GameSettings<BlackjackSettings>().BlackjackBundleId(),
                                                             {this, &Controller::OnBundleLoaded},
                                                             {this, [this] { InvokeCallbacks(false); }}, AssetLoadingTypeEnum::OnDemand);
}

void Controller::OnBundleLoaded() {
    LoadStep([this] {
        GameEngine::RegisterService<CardsManager>(Create<CardsManager>());
        tableView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BlackjackTableView>("BlackjackTableView");
        InvokeCallbacks(bool(tableView));
    });
}

void Controller::Listen(bool isOn) {
    ToggleListener(isOn, BlackjackPlayerEvent::OnPlayerDealRequest, {this, &Controller::OnPlayerDealRequest});
    ToggleListener(isOn, BlackjackPlayerEvent::OnHitRequest, {this, &Controller::OnPlayerHitRequest});
    ToggleListener(isOn, BlackjackPlayerEvent::OnStandRequest, {this, &Controller::OnPlayerStandRequest});
    ToggleListener(isOn, BlackjackPlayerEvent::OnSplitRequest, {this, &Controller::OnPlayerSplitRequest});
    ToggleListener(isOn, BlackjackPlayerEvent::OnDoubleRequest, {this, &Controller::OnPlayerDoubleRequest});
}

void Controller::StartGame() {
    currentPlayerIndex = 0;
    Listen(true);
    dealer = Create<BlackjackDealer>();
    sittingPlayer = Create<BlackjackPlayer>(CorvaneEngine::PlayerId());
    playersList = {sittingPlayer};
    if (tableView) tableView->Populate(this);
    for (const Ptr<BlackjackPlayer>& player : playersList) player->ActiveHand->HandState = BlackjackHandStateEnum::Betting;

    BlackjackState& state = BlackjackState::Get();
    if (!state.PendingBlackjackGameSto()) return GameEngine::Dispatch<TableEvent>(TableEvent::OnGameStart);
    if (const Ptr<BlackjackGameSTO> game = state.ResumableGame()) {
        Resume(game);
        state.SetPendingBlackjackGameSto(nullptr);
    } else {
        if (tableView) tableView->ShowInvitationalTournamentEndedPopup();
        state.GiveUpPendingGame();
    }
}

void Controller::Resume(const Ptr<BlackjackGameSTO>& game) {
    currentGameSto = game;
    currentPlayerIndex = game->CurrentPlayerIndex;
    dealer->SetResumeData(*game->Dealer);
    for (const Ptr<BlackjackPlayer>& player : playersList) player->SetResumeData(*game->GetPlayer(player->PlayerId));
    if (tableView) tableView->SetResumeData(*game);
}

void Controller::Unload() {
    Listen(false);
    // Store the hand as the player's unfinished one. Otherwise he could start a new game before his data is fetched again, and lose the
    // hand.
    if (const auto game = std::exchange(currentGameSto, {}))
        BlackjackState::Get().SetPendingBlackjackGameSto(IsDealersTurn() ? nullptr : game);
    if (GameEngine::HasService<CardsManager>()) GameEngine::GameServicesManager()->UnregisterService<CardsManager>(true);
    dealer = nullptr;
    sittingPlayer = nullptr;
    playersList.Clear();
    if (const auto view = std::exchange(tableView, {})) view->Destroy();
}

void Controller::OnPlayerDealRequest(const BlackjackPlayerEvent& event) {
    if (request) return;
    event.Player->ActiveHand->CurrentBet = event.Amount;
    event.Player->ActiveHand->HandState = BlackjackHandStateEnum::WaitingTurn;
    GameEngine::Dispatch<TableEvent>(TableEvent::OnPlayerEnteredNewDeal, event.Player);

    const auto hasBet = [](const Ptr<BlackjackPlayer>& player) {
        return player->ActiveHand->HandState == BlackjackHandStateEnum::WaitingTurn;
    };
    if (playersList.All(hasBet)) request = Start(RequestStartRound());
}

void Controller::Ask(BlackjackAction action, Replay replay) {
    if (!request) request = Start(RequestAction(action, replay));
}

Routine Controller::RequestStartRound() {
    auto round =
        BlackjackRequestStartRoundService(GameId, sittingPlayer->ActiveHand->CurrentBet, BetLevelIndex, sittingPlayer->BetMultiplierIndex,
                                          CorvaneEngine::IsInvitational(), BlackjackState::Get().BJToken, TableCall);
    ShowWaiting(true);
    co_await round;
    if (round) TakeReply(*round.Reply(), &Controller::OnNewRoundServiceSuccess);
}

Routine Controller::RequestAction(BlackjackAction action, Replay replay) {
    auto call =
        BlackjackRequestPlayerActionService(GameId, int(action), CorvaneEngine::IsInvitational(), BlackjackState::Get().BJToken, TableCall);
    ShowWaiting(true);
    co_await call;
    if (call) TakeReply(*call.Reply(), replay);
}

void Controller::ShowWaiting(bool isOn) {
    if (tableView) tableView->ToggleWaitingSign(isOn);
}

// Calls `replay`, which shows the backend's reply at the table. If the reply doesn't fit the table, an error popup restarts the game, which
// then gets the hand and the balance from the backend.
void Controller::TakeReply(const BaseBlackjackServiceResponse& reply, Replay replay) {
    ShowWaiting(false);
    BlackjackState::Get().BJToken = reply.BJToken;
    currentGameSto = reply.GameSTO;
    isFreshDeck = reply.IsFreshDeck;
    const auto follow = [&] {
        currentGameSto->Sanitize();
        (this->*replay)();
        ProcessTurn();
    };
    if (!Guarded(follow)) BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, TableCall.caller);
}

// What `TakeReply` calls after each kind of request

void Controller::OnNewRoundServiceSuccess() {
    Stake(currentGameSto->Players.First()->Hands.First()->CurrentBet);
    DealNewPlay();
    GameEngine::Dispatch<TableEvent>(TableEvent::OnRoundStarted, isFreshDeck);
}

void Controller::DealNewPlay() {
    currentPlayerIndex = 0;
    for (const Ptr<BlackjackPlayer>& player : playersList) player->ClearAllHands();
    dealer->ClearAllHands();
    GameEngine::Dispatch<TableEvent>(TableEvent::OnRoundCleared);
    for (const Ptr<BlackjackPlayer>& player : playersList) player->ActiveHand->CurrentBet = RecordOf(*player->ActiveHand).CurrentBet;

    for (const int pass : {0, 1}) {
        for (const Ptr<BlackjackPlayer>& player : playersList)
            DealCard(Create<Card>(*currentGameSto->GetCard(player->PlayerId, 0, pass)), player->ActiveHand);
        const auto card = Create<Card>(*currentGameSto->GetCard(dealer->PlayerId, 0, pass));
        card->IsSecondDealerCard = pass == 1;
        DealCard(card, dealer->ActiveHand);
    }
}

void Controller::DealCard(const Ptr<Card>& card, const Ptr<BlackjackHand>& hand) {
    if (card->IsSecondDealerCard) card->FaceDown();
    else if (!card->IsFaceUp()) Throw("A card was dealt face down, and would never turn");
    hand->AddCard(card);
    GameEngine::Dispatch<TableEvent>(TableEvent::OnCardDealt, FindPlayer(hand->Player->PlayerId), hand, card);
}

void Controller::DealLastCard(const Ptr<BlackjackHand>& hand) {
    DealCard(Create<Card>(*currentGameSto->GetLastCard(hand->Player->PlayerId, hand->HandIndex)), hand);
}

void Controller::OnRequestHitServiceSuccess() { DealLastCard(CurrentPlayer()->ActiveHand); }
void Controller::OnRequestStandServiceSuccess() { CurrentPlayer()->ActiveHand->HandState = BlackjackHandStateEnum::Stands; }

void Controller::OnRequestSplitServiceSuccess() {
    Stake(sittingPlayer->ActiveHand->CurrentBet);
    const Ptr<BlackjackPlayer> player = CurrentPlayer();
    const Ptr<BlackjackHand> hand = player->ActiveHand, added = player->SplitHand(*hand);
    hand->CanOnlySplit = RecordOf(*hand).CanOnlySplit;
    GameEngine::Dispatch<TableEvent>(TableEvent::OnHandSplit, player, hand);

    DealLastCard(hand);
    DealLastCard(added);
    UpdateHandState(*added);
    if (RecordOf(*hand).IsSplitAce)
        for (int i = hand->HandIndex; i < player->Hands.Count(); ++i) player->Hands[i]->CanOnlySplit = true;
}

void Controller::OnRequestDoubleServiceSuccess() {
    const Ptr<BlackjackHand> hand = CurrentPlayer()->ActiveHand;
    Stake(hand->CurrentBet);
    DealLastCard(hand);
    hand->CurrentBet = RecordOf(*hand).CurrentBet;
    GameEngine::Dispatch<TableEvent>(TableEvent::OnHandDouble, CurrentPlayer(), hand);
}

void Controller::ProcessTurn() {
    UpdateHandState(*CurrentPlayer()->ActiveHand);
    if (!CurrentPlayer()->ActiveHand->IsInAction()) {
        currentPlayerIndex = currentGameSto->CurrentPlayerIndex;
        if (IsDealersTurn()) return ProcessDealerHand();

        CurrentPlayer()->ChangeActiveHand(currentGameSto->GetPlayerActiveHandIndex(CurrentPlayer()->PlayerId));
        UpdateHandState(*CurrentPlayer()->ActiveHand);
        if (!CurrentPlayer()->ActiveHand->IsInAction()) Throw("It is nobody's turn");
    }
    GameEngine::Dispatch<TableEvent>(TableEvent::OnHandTurn, CurrentPlayer(), CurrentPlayer()->ActiveHand);
}

void Controller::ProcessDealerHand() {
    const Ptr<BlackjackHand> hand = dealer->ActiveHand;
    const List<Ptr<BlackjackCardSTO>>& cards = RecordOf(*hand).Cards;
    if (!dealer->IsSecondCardTurned()) {
        dealer->TurnDealerSecondCard(*cards[1]);
        GameEngine::Dispatch<TableEvent>(TableEvent::OnDealerSecondCardFlipped, nullptr, hand, hand->Cards[1]);
    }
    while (hand->Cards.Count() < cards.Count()) DealCard(Create<Card>(*cards[hand->Cards.Count()]), hand);
    ResolveRound();
}

void Controller::ResolveRound() {
    lastRoundWins.Clear();
    std::int64_t totalBet = 0, totalWin = 0;
    std::string playerHands;
    for (const Ptr<BlackjackPlayer>& player : playersList) {
        List<std::string> hands;
        for (const Ptr<BlackjackHand>& hand : player->Hands) {
            UpdateHandState(*hand);
            totalBet = Saturate::Add(totalBet, hand->CurrentBet);
            hands.Add(Format("{0}({1} - {2})", hand->CardsAnalyticsStr(), hand->HandTotal(), hand->HandState));
            if (const std::int64_t win = RecordOf(*hand).Win; win > 0 && player == sittingPlayer) {
                GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, CurrencyId(), win);
                AddToBalance(hand->Win = win);
                lastRoundWins.Set(player->PlayerId, totalWin = Saturate::Add(totalWin, win));
            }
        }
        playerHands += Text::Join(hands, "||");
    }

    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        const std::string dealerHand = Format("{0}({1})", dealer->ActiveHand->CardsAnalyticsStr(), dealer->ActiveHand->HandTotal());
        analytics->RecordBlackjackResult(totalBet, totalWin, dealerHand, playerHands);
    }
    GameEngine::Dispatch<TableEvent>(TableEvent::OnRoundResolved);
}

}
