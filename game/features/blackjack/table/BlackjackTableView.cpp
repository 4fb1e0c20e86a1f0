#include "game/features/blackjack/table/BlackjackTableView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/Layout.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/features/blackjack/BlackjackSettings.h"
#include "game/features/blackjack/cards/PlayingCardView.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BettingViewComponent.h"
#include "game/features/blackjack/table/BlackjackFeltView.h"
#include "game/features/blackjack/table/BlackjackHandView.h"
#include "game/features/blackjack/table/BlackjackPlayerView.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlackjackTableView)

bool BlackjackTableView::IsValidComponent() {
    if (Base::IsValidComponent()) return true;
    GameEngine::LogError("Invalid component [{0}] please validate all required parameters are set", GetClass().Name());
    return false;
}

Ref<PlayerStatsView> BlackjackTableView::PlayerStatsView() const { return topBarHost->TopBarView()->PlayerStatsView(); }

void BlackjackTableView::Populate(Ref<BlackjackSinglePlayerController> tableController) {
    controller = std::move(tableController);
    topBarHost->Populate();
    topBarHost->TopBarView()->SetIsMiniLevelUpPopups(true);

    dealerHandView = playerHandTemplate->Instantiate<BlackjackHandView>(dealerLocator);
    dealerHandView->Populate(true);
    dealerHandView->Hand = controller->Dealer()->ActiveHand;
    for (int seat = 0; seat < controller->PlayersList().Count(); ++seat) AddPlayerToTable(controller->SittingPlayer(), seat);

    PopulateControls();
    GameEngine::AudioManager()->ChangeMusicLoop(GameSettings<BlackjackSettings>().BlackjackBackgroundMusicAudioId(), 0.5f);
    Listen();
}

void BlackjackTableView::Listen() {
    using Table = BlackjackTableView;
    const std::pair<const char*, GameEventListener> listeners[] = {
        {BlackjackTableEvent::OnGameStart, {this, &Table::OnGameStartEvent}},
        {BlackjackTableEvent::OnPlayerEnteredNewDeal, {this, &Table::UpdateHandsBets}},
        {BlackjackTableEvent::OnRoundCleared, {this, &Table::ClearTable}},
        {BlackjackTableEvent::OnCardDealt, {this, &Table::OnCardDealtEvent}},
        {BlackjackTableEvent::OnRoundStarted, {this, &Table::OnRoundStartedEvent}},
        {BlackjackTableEvent::OnHandTurn, {this, &Table::OnHandTurnEvent}},
        {BlackjackTableEvent::OnHandSplit, {this, &Table::OnHandSplitEvent}},
        {BlackjackTableEvent::OnHandDouble, {this, &Table::OnHandDoubleEvent}},
        {BlackjackTableEvent::OnDealerSecondCardFlipped, {this, &Table::OnDealerSecondCardFlippedEvent}},
        {BlackjackTableEvent::OnRoundResolved, {this, &Table::OnRoundResolvedEvent}},
        {BlackjackPlayerEvent::OnNewPlayerJoined, {this, &Table::OnNewPlayerJoinedEvent}},
        {BlackjackPlayerEvent::OnPlayerLeftTable, {this, &Table::OnPlayerLeftTableEvent}}};
    for (const auto& [event, listener] : listeners) GameEngine::AddEventListener(event, listener);
    GameEngine::AddEventListener(TournamentEvents::OnInvitationalEnded, {this, [this] { CheckInvitationalOver(false, false); }});
    GameEngine::AddEventListener(PlayingCardEvent::OnCardSpawnAnimationDone, {this, &Table::OnCardSpawnAnimationDoneEvent}, Priority::High);
    GameEngine::AddEventListener(PlayingCardEvent::OnCardFlipAnimationDone, {this, &Table::OnCardFlipAnimationDoneEvent}, Priority::High);
}

void BlackjackTableView::SetResumeData(const BlackjackGameSTO& game) {
    dealerHandView->Hand = controller->GetHand("", 0);
    for (const Ptr<Card>& card : dealerHandView->Hand->Cards) dealerHandView->SpawnCard(card->GetCardView(), true);
    dealerHandView->UpdateTotal();

    for (const Ptr<BlackjackPlayerSTO>& player : game.Players) {
        ChangeTable(player->BetLevelIndex); // the unfinished hand may be from his other device, and from another table
        playerBettingView->SetMultiplierIndex(player->BetMultiplierIndex);
        OnBettingChange();
        for (const Ptr<BlackjackHandSTO>& hand : player->Hands)
            InstantiateHandView(controller->GetHand(player->PlayerId, hand->HandIndex))->SetResumeData();
        GetPlayerView(player->PlayerId)->RefreshTotalBet();
    }
    HideAllHandsArrows();
    RefreshPlayerActionAndArrows();
}

void BlackjackTableView::AddPlayerToTable(const Ptr<BlackjackPlayer>& player, int seatIndex) {
    const auto view = playerViewTemplate->Instantiate<BlackjackPlayerView>();
    playersHandsLocaters[seatIndex]->SpawnPlayerInfo(*view);
    view->Populate(player, seatIndex);
    playersViewsDic.Set(player->PlayerId, view);
}

Ref<BlackjackHandView> BlackjackTableView::InstantiateHandView(const Ptr<BlackjackHand>& hand) {
    const auto view = playerHandTemplate->Instantiate<BlackjackHandView>();
    view->OwnerSceneObject().SetName(Format("hand{0}", hand->HandIndex));
    view->Populate();
    view->Hand = hand;
    playersHandsLocaters[GetPlayerView(hand->Player->PlayerId)->LocationIndex()]->SpawnHand(*view);
    return handViews.Add(view);
}

Ref<BlackjackHandView> BlackjackTableView::ViewOf(const Ptr<BlackjackHand>& hand) const {
    return handViews.Find([&](const Ref<BlackjackHandView>& view) { return view->Hand == hand; });
}

// Calls `change`, and lets the cards that it moves glide to their new places.
void BlackjackTableView::GlideCardsThrough(const std::function<void()>& change) {
    Layout::RebuildAll();
    const List<Ref<PlayingCardView>> cards = OwnerSceneObject().GetAllInChildren<PlayingCardView>();
    const List<Vec2> places = cards.Select([](const Ref<PlayingCardView>& card) { return card->SeenAt(); });
    change();
    Layout::RebuildAll();
    for (int i = 0; i < cards.Count(); ++i)
        if (cards[i]->SeenAt() != places[i]) cards[i]->GlideFrom(places[i]);
}

void BlackjackTableView::HideAllHandsArrows() {
    for (const Ref<BlackjackHandView>& view : handViews) view->ToggleArrow(false);
}

void BlackjackTableView::UpdateHandsBets() {
    for (const Ref<BlackjackHandView>& view : handViews) view->UpdateBet();
}

void BlackjackTableView::OnGameStartEvent() {
    felt->ShowBetSpot();
    ToggleActionControls(false);
    ToggleBettingControls(true);
}

void BlackjackTableView::ClearTable() {
    felt->Clear();
    ResetDealing();
    ToggleActionControls(false);
    ToggleBettingControls(false);
    dealerHandView->HideResult();
    dealerHandView->RemoveAllCards();
    dealerHandView->Hand = controller->Dealer()->ActiveHand;
    for (const Ref<BlackjackHandView>& view : std::exchange(handViews, {})) view->RemoveAllCards();
    for (const Ref<TablePlayerContainerView>& seat : playersHandsLocaters) seat->RemoveAllHands();
    for (const auto& [id, view] : playersViewsDic) InstantiateHandView(view->Player()->ActiveHand);
}

void BlackjackTableView::OnRoundStartedEvent(const BlackjackTableEvent& event) {
    UpdateHandsBets();
    if (!event.IsFreshDeck) return;
    AudioUtils::PlayAudioClip(GameSettings<BlackjackSettings>().BlackjackCardsShuffleAudioId());
    freshDeckAnimator->SetTriggerIfActive("ShowText");
}

void BlackjackTableView::OnHandSplitEvent(const BlackjackTableEvent& event) {
    GlideCardsThrough([&] { InstantiateHandView(event.Player->LastActiveHand())->AddSplitCard(ViewOf(event.Hand)->SplitHand()); });
    GetPlayerView(event.Player->PlayerId)->RefreshTotalBet();
}

void BlackjackTableView::OnHandDoubleEvent(const BlackjackTableEvent& event) {
    ViewOf(event.Hand)->UpdateBet();
    GetPlayerView(event.Player->PlayerId)->RefreshTotalBet();
}

void BlackjackTableView::OnNewPlayerJoinedEvent(const BlackjackPlayerEvent& event) {
    AddPlayerToTable(event.Player, controller->PlayersList().IndexOf(event.Player));
}

void BlackjackTableView::OnPlayerLeftTableEvent(const BlackjackPlayerEvent& event) {
    for (const Ptr<BlackjackHand>& hand : event.Player->Hands)
        if (const Ref<BlackjackHandView> view = ViewOf(hand); handViews.Remove(view)) view->Destroy();
}

}
