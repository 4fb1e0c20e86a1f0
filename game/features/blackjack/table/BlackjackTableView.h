#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "engine/scene/Template.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/blackjack/round/BlackjackTableEvent.h"

#include <functional>

namespace Com::Velquor {
class Animator;
class Button;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class BettingViewComponent;
class BlackjackFeltView;
class BlackjackHandView;
class BlackjackPlayerView;
class BlackjackSinglePlayerController;
class PlayerStatsView;
class PlayingCardEvent;
class TablePlayerContainerView;
class TopBarHostComponent;

// The blackjack screen. It shows the controller's table events as cards on the table, and sends the player's requests to the controller.
// BlackjackTableControls.cpp contains its buttons, and BlackjackTableDealing.cpp the order in which cards and results are shown.
class BlackjackTableView : public BaseViewComponent {
public:
    void Populate(Ref<BlackjackSinglePlayerController> tableController);
    // Shows the cards of an unfinished hand at once, without dealing them.
    void SetResumeData(const BlackjackGameSTO& game);
    Ref<Corvane::PlayerStatsView> PlayerStatsView() const;
    // Whether the player can bet or act now.
    bool IsWaitingForPlayer() const;
    // Shows or hides the sign that the backend is being asked for cards.
    void ToggleWaitingSign(bool isOn) { waitingSign->SetActive(isOn); }
    // Says that the invitational tournament has ended. When the player closes the popup, the game reloads, and he plays for coins again
    // instead of the tournament's chips.
    void ShowInvitationalTournamentEndedPopup();

protected:
    bool IsValidComponent() override;

private:
    // A card that is waiting to be shown, or is being dealt.
    struct QueuedCard {
        Ref<BlackjackHandView> handView;
        Ptr<Card> card;
    };

    // Seats and hands, in BlackjackTableView.cpp
    void Listen();
    void AddPlayerToTable(const Ptr<BlackjackPlayer>& player, int seatIndex);
    Ref<BlackjackHandView> InstantiateHandView(const Ptr<BlackjackHand>& hand);
    Ref<BlackjackHandView> ViewOf(const Ptr<BlackjackHand>& hand) const;
    Ref<BlackjackPlayerView> GetPlayerView(const std::string& playerId) const { return playersViewsDic[playerId]; }
    void GlideCardsThrough(const std::function<void()>& change);
    void HideAllHandsArrows();
    void UpdateHandsBets();
    void OnGameStartEvent();
    void ClearTable();
    void OnRoundStartedEvent(const BlackjackTableEvent& event);
    void OnHandSplitEvent(const BlackjackTableEvent& event);
    void OnHandDoubleEvent(const BlackjackTableEvent& event);
    void OnNewPlayerJoinedEvent(const BlackjackPlayerEvent& event);
    void OnPlayerLeftTableEvent(const BlackjackPlayerEvent& event);

    // Buttons and popups, in BlackjackTableControls.cpp
    void PopulateControls();
    void ToggleBettingControls(bool isVisible);
    void ToggleActionControls(bool isVisible);
    void ToggleCriticalButtons(bool isOn);
    void DisablePlayerButtonsInteraction();
    void DisableAllPlayerControls();
    void RefreshPlayerActionAndArrows();
    void OnBettingChange();
    void OnPlayerBetButtonClick();
    void OnActionButtonClick(const char* request, bool needsStake);
    void OnExitButtonClick();
    bool CanAfford(std::int64_t amount);
    bool CheckInvitationalOver(bool checkAffordability, bool reload);
    void OnOutOfCoinsPopupResult(int result, const JsonValue&);
    void TakeLowerBet();
    void ChangeTableForChips();
    void ChangeTable(int betLevelIndex);
    void OnTournamentEndedPopup();

    // Showing cards and results, in BlackjackTableDealing.cpp
    void OnCardDealtEvent(const BlackjackTableEvent& event);
    void AnimateNextCard();
    void OnCardSpawnAnimationDoneEvent(const PlayingCardEvent& event);
    void OnCardFlipAnimationDoneEvent(const PlayingCardEvent& event);
    void OnQueuedCardTurned();
    void ShowNext();
    void OnHandTurnEvent(const Ptr<BlackjackTableEvent>& event);
    void OnDealerSecondCardFlippedEvent();
    void StartDealerSecondCardFlip();
    void OnRoundResolvedEvent();
    void ResetDealing();
    Routine StartResultRendering();
    void PostResultRenderEnded();

    Ref<BlackjackSinglePlayerController> controller;
    Ref<BlackjackHandView> dealerHandView;
    List<Ref<BlackjackHandView>> handViews; // all hands except the dealer's
    Dictionary<std::string, Ref<BlackjackPlayerView>> playersViewsDic;

    List<QueuedCard> cardsQueue;
    Ptr<BlackjackTableEvent> pendingHandTurnEvent;
    bool isWaitingForCardAnimation = false, isDealerSecondCardWaiting = false, isWaitingToRenderResult = false;
    Running results;

    Ref<TopBarHostComponent> topBarHost;
    Ref<BlackjackFeltView> felt;
    Ptr<Template> playerViewTemplate, playerHandTemplate;
    Ref<SceneObject> dealerLocator, shoeMouth, waitingSign;
    List<Ref<TablePlayerContainerView>> playersHandsLocaters;
    Ref<BettingViewComponent> playerBettingView;
    Ref<SceneObject> playerBettingContainer, playerActionsContainer;
    Ref<Animator> playerBettingAnimator, playerActionsAnimator, freshDeckAnimator;
    Ref<Button> betButton, hitButton, standButton, splitButton, doubleButton, exitButton, betViewInfoButton, playerViewInfoButton;
    Ref<BaseTooltip> betViewInfoTooltip, playerViewInfoTooltip;

    FIELDS(BlackjackTableView, BaseViewComponent, topBarHost, felt, playerViewTemplate, playerHandTemplate, dealerLocator, shoeMouth,
           waitingSign, playersHandsLocaters, playerBettingView, playerBettingContainer, playerActionsContainer, playerBettingAnimator,
           playerActionsAnimator, freshDeckAnimator, betButton, hitButton, standButton, splitButton, doubleButton, exitButton,
           betViewInfoButton, playerViewInfoButton, betViewInfoTooltip, playerViewInfoTooltip)
};

}
