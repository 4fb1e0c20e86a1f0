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

// One hand on the felt: its cards, bet, total and result. The total counts only what has turned, so it follows the show, not the hand.
class BlackjackHandView : public BaseViewComponent {
public:
    // The dealer's shows no bet.
    void Populate(bool isDealer = false);
    void SetResumeData();

    bool IsDealerView() const { return isDealerView; }
    bool IsBothCardsSpawned() const { return cardViewsList.Count() >= 2; }
    // Once there are two cards; an ace counts too.
    bool IsFirstCardTenOrPicture() const;

    void SpawnCard(const Ref<PlayingCardView>& cardView, bool isResume = false);
    void FlipSecondCard();
    // Gives its last card away, for the other half of a split to add.
    Ref<PlayingCardView> SplitHand();
    void AddSplitCard(const Ref<PlayingCardView>& cardView);
    void RemoveAllCards();

    void ToggleArrow(bool isOn);
    // The arrow points at the hand in action, when its owner has several.
    void RefreshActiveHandArrow();
    void UpdateBet();
    void UpdateTotal();
    // Before the round is complete only a bust or a blackjack shows.
    void UpdateHandResult(bool isRoundComplete = true);
    // The total and the bet too.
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
    float cardStep = 0, widestFan = 0; // from one card's left edge to the next one's, and to the last one's at most
    Ref<SceneObject> betContainer, handTotalContainer;
    Ref<SceneObject> winContainer, bustContainer, lostContainer, pushContainer, winBlackjackContainer, blackjackWinsTextContainer;
    Ref<Label> betText, handTotalText, blackjackWinsText;
    Ref<Image> betCurrencyIcon;

    FIELDS(BlackjackHandView, BaseViewComponent, stateAnimator, handTotalAnimator, cardsContainer, cardStep, widestFan, betContainer,
           handTotalContainer, winContainer, bustContainer, lostContainer, pushContainer, winBlackjackContainer, blackjackWinsTextContainer,
           betText, handTotalText, blackjackWinsText, betCurrencyIcon)
};

}
