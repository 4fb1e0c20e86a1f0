#include "game/features/blackjack/table/BlackjackHandView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/features/blackjack/BlackjackSettings.h"
#include "game/features/blackjack/cards/CardsUtils.h"
#include "game/features/blackjack/cards/PlayingCardView.h"
#include "game/features/blackjack/round/BlackjackPlayer.h"
#include "game/features/blackjack/table/BlackjackPlayerView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlackjackHandView)

void BlackjackHandView::Populate(bool isDealer) {
    isDealerView = isDealer;
    BlackjackPlayerView::SetBetIcon(betCurrencyIcon);
}

void BlackjackHandView::SetResumeData() {
    for (const Ptr<Card>& card : Hand->Cards) SpawnCard(card->GetCardView(), true);
    UpdateTotal();
    UpdateBet();
    UpdateHandResult();
}

bool BlackjackHandView::IsFirstCardTenOrPicture() const {
    return IsBothCardsSpawned() && CardsUtils::IsTenOrPicture(*cardViewsList[0]->OwnerCard());
}

void BlackjackHandView::PlayDealOneCardAudio() {
    const auto settings = GameSettings<BlackjackSettings>();
    AudioUtils::PlayAudioClip(settings.BlackjackDealOneCardPrefix() +
                              ToText(IntegerExtensions::RandomRange(1, settings.BlackjackDealOneCardCount())));
}

// Adds a card to the hand. The more cards a hand has, the closer they lie, so that they don't cover the neighbouring hands.
void BlackjackHandView::AddCard(const Ref<PlayingCardView>& cardView, bool isResume) {
    const float step = cardViewsList.IsEmpty() ? cardStep : std::min(cardStep, widestFan / float(cardViewsList.Count()));
    cardViewsList.Add(cardView);
    cardView->AddToView(&cardsContainer->OwnerSceneObject(), isResume);
    cardsContainer->SetSpacing(step - cardView->OwnerSceneObject().Width());
    Layout::Rebuild(cardsContainer->OwnerSceneObject());
}

void BlackjackHandView::SpawnCard(const Ref<PlayingCardView>& cardView, bool isResume) {
    AddCard(cardView, isResume);
    if (!isResume) PlayDealOneCardAudio();
}

void BlackjackHandView::FlipSecondCard() {
    cardViewsList[1]->UpdateCardFace();
    PlayDealOneCardAudio();
}

Ref<PlayingCardView> BlackjackHandView::SplitHand() {
    const Ref<PlayingCardView> cardView = cardViewsList.TakeLast();
    UpdateTotal();
    RefreshActiveHandArrow();
    return cardView;
}

void BlackjackHandView::AddSplitCard(const Ref<PlayingCardView>& cardView) {
    AddCard(cardView, false);
    UpdateTotal();
    UpdateBet();
}

void BlackjackHandView::RemoveAllCards() {
    for (const Ref<PlayingCardView>& cardView : std::exchange(cardViewsList, {}))
        if (cardView) cardView->RemoveFromView();
}

void BlackjackHandView::ToggleArrow(bool isOn) { stateAnimator->SetBoolIfActive("IsActive", isOn); }

void BlackjackHandView::RefreshActiveHandArrow() {
    if (!isDealerView) ToggleArrow(Hand->IsInAction() && Hand->Player->HasMultiHands());
}

void BlackjackHandView::ToggleBetView(bool isVisible) { betContainer->SetActive(isVisible && !isDealerView); }

void BlackjackHandView::UpdateBet() {
    betText->SetText(FormatCount(Hand->CurrentBet));
    ToggleBetView(Hand->CurrentBet > 0);
}

int BlackjackHandView::DisplayedCardsTotal() const {
    return BlackjackUtils::CalculateBlackjackCardsTotal(Hand->Cards.Where([this](const Ptr<Card>& card) {
        return cardViewsList.Any([&](const auto& view) { return view->OwnerCard().Get() == card.Get() && view->IsSpawnedAndFlipped(); });
    }));
}

void BlackjackHandView::UpdateTotal() {
    const int total = DisplayedCardsTotal();
    handTotalText->SetText(FormatCount(total));
    handTotalContainer->SetActive(total > 0);
}

void BlackjackHandView::HideResultContainers() {
    for (const Ref<SceneObject>& mark : {bustContainer, lostContainer, winContainer, pushContainer, winBlackjackContainer})
        mark->SetActive(false);
}

void BlackjackHandView::HideResult() {
    handTotalContainer->SetActive(false);
    ToggleBetView(false);
    HideResultContainers();
}

void BlackjackHandView::UpdateHandResult(bool isRoundComplete) {
    const bool isBlackjack = Hand->IsBlackJack();
    const auto markBlackjack = [this] { handTotalAnimator->SetTriggerIfActive("ShowBlackjack"); };
    switch (Hand->HandState) {
        using enum BlackjackHandStateEnum;
    case Stands:
        if (isBlackjack) markBlackjack();
        else HideResultContainers();
        break;
    case Busted: bustContainer->SetActive(true); break;
    case Lost: lostContainer->SetActive(true); break;
    case Tied:
        if (isRoundComplete) pushContainer->SetActive(true);
        else if (isBlackjack) markBlackjack();
        break;
    case Won:
        if (!isBlackjack) {
            winContainer->SetActive(true);
        } else if (isRoundComplete) {
            winBlackjackContainer->SetActive(true);
            blackjackWinsTextContainer->SetActive(true);
            TweenUtils::TweenNumber(0, Hand->Win, blackjackWinsText, 1);
        } else {
            markBlackjack();
        }
        break;
    default: return HideResultContainers();
    }
    ToggleArrow(false);
}

}
