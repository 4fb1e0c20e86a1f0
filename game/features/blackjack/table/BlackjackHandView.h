#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/blackjack/round/BlackjackHand.h"

namespace Com::Velquor {
class Animator;
class HorizontalLayout;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// One hand on the table: its cards, bet, total and result. The total counts only cards that have already turned on the screen.
class BlackjackHandView : public BaseViewComponent {
public:
    void Populate(bool isDealer = false);
    void SetResumeData();

    bool IsDealerView() const { return isDealerView; }
    bool IsBothCardsSpawned() const { return cardViewsList.Count() >= 2; }
    // Whether the hand has two cards, of which the first is a ten, jack, queen, king or ace. The dealer then checks the hidden card, as the
    // two may be a blackjack.
    bool IsFirstCardTenOrPicture() const;

    void SpawnCard(const Ref<PlayingCardView>& cardView, bool isResume = false);
    void FlipSecondCard();
    // Removes the view of the last card and returns it, for the new hand's `AddSplitCard`.
    Ref<PlayingCardView> SplitHand();
    void AddSplitCard(const Ref<PlayingCardView>& cardView);
    void RemoveAllCards();

    void ToggleArrow(bool isOn);
    // Shows an arrow at the hand if the player has several hands and this one is to be played now.
    void RefreshActiveHandArrow();
    void UpdateBet();
    void UpdateTotal();
    // While the round is running, shows only a bust or a blackjack.
    void UpdateHandResult(bool isRoundComplete = true);
    // Hides the result, the total and the bet.
    void HideResult();

    Ptr<BlackjackHand> Hand;

protected:
    void OnComponentReady() override { HideResult(); }

private:
    static void PlayDealOneCardAudio();
    int DisplayedCardsTotal() const;
    void AddCard(const Ref<PlayingCardView>& cardView, bool isResume);
    void ToggleBetView(bool isVisible);
    void HideResultContainers();

    List<Ref<PlayingCardView>> cardViewsList;
    bool isDealerView = false;

    Ref<Animator> stateAnimator, handTotalAnimator;
    Ref<HorizontalLayout> cardsContainer;
    // How far each card lies to the right of the one before, and how far the last one may at most lie to the right of the first.
    float cardStep = 0, widestFan = 0;
    Ref<SceneObject> betContainer, handTotalContainer;
    Ref<SceneObject> winContainer, bustContainer, lostContainer, pushContainer, winBlackjackContainer, blackjackWinsTextContainer;
    Ref<Label> betText, handTotalText, blackjackWinsText;
    Ref<Image> betCurrencyIcon;

    FIELDS(BlackjackHandView, BaseViewComponent, stateAnimator, handTotalAnimator, cardsContainer, cardStep, widestFan, betContainer,
           handTotalContainer, winContainer, bustContainer, lostContainer, pushContainer, winBlackjackContainer, blackjackWinsTextContainer,
           betText, handTotalText, blackjackWinsText, betCurrencyIcon)
};

}
