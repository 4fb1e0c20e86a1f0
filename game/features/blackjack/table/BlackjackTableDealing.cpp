// The part of `BlackjackTableView` that shows cards and results one after the other, though the events of a reply come all at once. Each
// card lands and turns before the next. The player's turn or the results follow when no card is moving any more.
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/features/blackjack/BlackjackSettings.h"
#include "game/features/blackjack/cards/PlayingCardView.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BettingViewComponent.h"
#include "game/features/blackjack/table/BlackjackFeltView.h"
#include "game/features/blackjack/table/BlackjackHandView.h"
#include "game/features/blackjack/table/BlackjackPlayerView.h"
#include "game/features/blackjack/table/BlackjackTableView.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr double ResultSeconds = 2, GainDelaySeconds = 0.35; // the gain is shown a moment after the results of the hands

// The sound for the result of a hand. Empty for a blackjack and for a bust, whose sound was played when the last card turned.
std::string ResultSoundOf(const BlackjackHand& hand) {
    switch (hand.HandState) {
    case BlackjackHandStateEnum::Won: return hand.IsBlackJack() ? "" : GameSettings<BlackjackSettings>().BlackjackWinAudioId();
    case BlackjackHandStateEnum::Tied: return GameSettings<BlackjackSettings>().BlackjackPushAudioId();
    case BlackjackHandStateEnum::Lost: return hand.IsBusted() ? "" : GameSettings<BlackjackSettings>().BlackjackLoseAudioId();
    default: return "";
    }
}

}

void BlackjackTableView::OnCardDealtEvent(const BlackjackTableEvent& event) {
    cardsQueue.Add({event.Player ? ViewOf(event.Hand) : dealerHandView, event.Card});
    if (!isWaitingForCardAnimation) ShowNext();
}

void BlackjackTableView::OnHandTurnEvent(const Ptr<BlackjackTableEvent>& event) {
    pendingHandTurnEvent = isWaitingForCardAnimation ? event : nullptr;
    if (isWaitingForCardAnimation) return;
    HideAllHandsArrows();
    if (event->Player != controller->SittingPlayer()) return ToggleActionControls(false);
    RefreshPlayerActionAndArrows();
    GetPlayerView(event->Player->PlayerId)->RefreshTotalBet();
}

void BlackjackTableView::OnDealerSecondCardFlippedEvent() {
    isDealerSecondCardWaiting = true;
    for (const Ref<BlackjackHandView>& view : handViews) view->RefreshActiveHandArrow();
    if (!isWaitingForCardAnimation) StartDealerSecondCardFlip();
}

void BlackjackTableView::OnRoundResolvedEvent() {
    isWaitingToRenderResult = true;
    if (!isWaitingForCardAnimation) ShowNext();
}

// Shows the next card. The dealer's hidden card is turned after all cards of the player, and before the dealer's further cards.
void BlackjackTableView::ShowNext() {
    isWaitingForCardAnimation = false;
    const bool isPlayersCardNext = !cardsQueue.IsEmpty() && !cardsQueue.First().handView->IsDealerView();
    if (!isPlayersCardNext && isDealerSecondCardWaiting && dealerHandView->IsBothCardsSpawned()) StartDealerSecondCardFlip();
    else if (!cardsQueue.IsEmpty()) AnimateNextCard();
    else if (pendingHandTurnEvent) OnHandTurnEvent(Ptr(pendingHandTurnEvent));
    else if (isWaitingToRenderResult) results = Start(StartResultRendering());
    else RefreshPlayerActionAndArrows();
}

void BlackjackTableView::AnimateNextCard() {
    isWaitingForCardAnimation = true;
    DisableAllPlayerControls();
    const QueuedCard next = cardsQueue.First();
    const Ref<PlayingCardView> cardView = next.card->GetCardView();
    GlideCardsThrough([&] { next.handView->SpawnCard(cardView); });
    cardView->GlideFrom(shoeMouth->WorldPosition());
    HideAllHandsArrows();
}

void BlackjackTableView::StartDealerSecondCardFlip() {
    isWaitingForCardAnimation = true;
    dealerHandView->FlipSecondCard();
}

// Called when a card has landed on the table. Any card but the dealer's hidden one then turns over, and `OnCardFlipAnimationDoneEvent`
// shows the next card after that.
void BlackjackTableView::OnCardSpawnAnimationDoneEvent(const PlayingCardEvent& event) {
    if (!event.CardView->OwnerCard()->IsSecondDealerCard) return;
    cardsQueue.RemoveAt(0);
    if (dealerHandView->IsFirstCardTenOrPicture()) event.CardView->ShowCheckCardAnimation({this, &BlackjackTableView::ShowNext});
    else ShowNext();
}

void BlackjackTableView::OnCardFlipAnimationDoneEvent(const PlayingCardEvent& event) {
    if (event.CardView->OwnerCard()->IsSecondDealerCard) {
        isDealerSecondCardWaiting = false;
        dealerHandView->UpdateTotal();
    } else {
        OnQueuedCardTurned();
    }
    ShowNext();
}

void BlackjackTableView::OnQueuedCardTurned() {
    const Ref<BlackjackHandView> view = cardsQueue.TakeAt(0).handView;
    view->UpdateTotal();
    const bool isBusted = view->Hand->IsBusted(), isBlackjack = view->Hand->IsBlackJack() && view->IsBothCardsSpawned();
    if (view->IsDealerView() || !(isBusted || isBlackjack)) return;
    view->UpdateHandResult(false);
    AudioUtils::PlayAudioClip(isBusted ? GameSettings<BlackjackSettings>().BlackjackBustAudioId()
                                       : GameSettings<BlackjackSettings>().BlackjackWinBlackjackAudioId());
}

void BlackjackTableView::ResetDealing() {
    isWaitingForCardAnimation = isDealerSecondCardWaiting = isWaitingToRenderResult = false;
    pendingHandTurnEvent = nullptr;
    cardsQueue.Clear();
    results.Stop();
}

Routine BlackjackTableView::StartResultRendering() {
    ResetDealing();
    ToggleActionControls(false);
    for (const Ptr<BlackjackPlayer>& player : controller->PlayersList())
        for (const Ptr<BlackjackHand>& hand : player->Hands) {
            ViewOf(hand)->UpdateHandResult();
            AudioUtils::PlayAudioClip(ResultSoundOf(*hand));
        }
    co_await Seconds{GainDelaySeconds};
    const std::int64_t win = controller->GetPlayerLastRoundWins(CorvaneEngine::PlayerId());
    felt->ShowGain(win - controller->SittingPlayer()->TotalPlayerBetForAllHands(), playerBettingView->CurrentBet());
    co_await Seconds{ResultSeconds - GainDelaySeconds};

    if (win > 0) {
        Answer<> landed;
        const DooberManager::DooberType type = DooberManager::GetDooberTypeFromCurrencyId(controller->CurrencyId());
        GameEngine::GetService<DooberManager>()->FlyReward(win, landed, &felt->OwnerSceneObject(), type);
        co_await landed;
    }
    PostResultRenderEnded();
}

void BlackjackTableView::PostResultRenderEnded() {
    ToggleBettingControls(true);
    ToggleCriticalButtons(true);
}

}
