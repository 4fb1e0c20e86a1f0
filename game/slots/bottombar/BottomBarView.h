#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class AutoSpinSelectorView;
class BaseSlotsBettingView;
class SpinTimeoutView;
class TurboButtonView;

// The controls under the reels. The machine view makes one and drives its parts.
class BottomBarView : public BaseViewComponent {
public:
    const Ref<Button>& SpinButton() const { return spinButton; }
    const Ref<Label>& SpinText() const { return spinText; }
    const Ref<Label>& SpinSubText() const { return spinSubText; }
    const Ref<AutoSpinSelectorView>& AutoSpinSelector() const { return autoSpinSelector; }
    const Ref<TurboButtonView>& TurboButton() const { return turboButton; }
    const Ref<Button>& PiggyBankButton() const { return piggyBankButton; }
    const Ref<SceneObject>& PiggyBankNotification() const { return piggyBankNotification; }
    const Ref<Button>& BingoButton() const { return bingoButton; }
    const Ref<Animator>& BingoAnimator() const { return bingoButtonAnimator; }
    const Ref<Label>& BingoBallsText() const { return bingoBallsText; }
    const Ref<BaseSlotsBettingView>& BetMeter() const { return betMeter; }
    const Ref<Label>& WinNumberText() const { return winNumberText; }
    const Ref<Button>& InfoButton() const { return infoButton; }
    const Ref<Animator>& WinBoxAnimator() const { return winBoxAnimator; }
    const Ref<SceneObject>& FreeGamesContainer() const { return freeGamesContainer; }
    const Ref<Label>& FreeGamesCurrentText() const { return freeGamesCurrentText; }
    const Ref<Label>& FreeGamesTotalText() const { return freeGamesTotalText; }
    // Where a mini tournament's widget stands until it is opened.
    const Ref<SceneObject>& TournamentTab() const { return tournamentTab; }
    // Where the caption of a winning line stands.
    const Ref<SceneObject>& LineCaption() const { return lineCaption; }
    // These two are empty in a bar without battle parts.
    const Ref<SceneObject>& PoorConnectionIndicator() const { return poorConnectionIndicator; }
    const Ref<SpinTimeoutView>& SpinTimeout() const { return spinTimeout; }
    bool IsVertical() const { return isVertical; }

    // The spin button is red while it says STOP.
    void ShowStop(bool stops);
    // Shows the sign for endless spins below the spin button, where spins that have a number count down.
    void ShowEndless(bool isEndless);
    // The spin button beckons when nobody has tapped it for a while, though the next spin is free.
    void AskForTap(bool isAsked);
    // Says below the spin button that holding it plays all respins, in turns with the other line there.
    void TellThatHoldingPlaysAll(bool isSo);
    // Says on the grey spin button that a tap hurries the show.
    void OfferHaste(bool isOffered);
    void PopPiggyBank();
    // A feature that was bought with "WINS ×3" says so as long as it lasts.
    void ShowWinsTimes(std::int64_t times, const std::string& key);
    // The bet's buttons make room for the counter of free games.
    void ToggleFreeGames(bool isOn);
    // Hides the counter of free games with the feature's last message, before the base game is back.
    void FoldFreeGames();

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;
    void OnComponentDestroyed() override { Listen(false); }

private:
    void Listen(bool isOn);
    void OnSpinStarted() { ShowSpinning(true); }
    void OnReelsStopped() { ShowSpinning(false); }
    void ShowSpinning(bool isSpinning);

    Ref<Button> spinButton, piggyBankButton, bingoButton, infoButton;
    Ref<Label> spinText, spinSubText, bingoBallsText, winCaption, winNumberText, freeGamesCurrentText, freeGamesTotalText;
    Ref<AutoSpinSelectorView> autoSpinSelector;
    Ref<TurboButtonView> turboButton;
    Ref<BaseSlotsBettingView> betMeter;
    Ref<Animator> spinButtonAnimator, piggyBankAnimator, bingoButtonAnimator, winBoxAnimator;
    Ref<SceneObject> piggyBankNotification, freeGamesContainer, tournamentTab, lineCaption, poorConnectionIndicator;
    Ref<SpinTimeoutView> spinTimeout;
    bool isDisableCompetitiveUi = false, isVertical = false;

    OPTIONAL(spinButtonAnimator, poorConnectionIndicator, spinTimeout)
    FIELDS(BottomBarView, BaseViewComponent, spinButton, spinButtonAnimator, spinText, spinSubText, autoSpinSelector, turboButton,
           piggyBankButton, piggyBankAnimator, piggyBankNotification, bingoButton, bingoButtonAnimator, bingoBallsText, betMeter,
           winCaption, winNumberText, infoButton, winBoxAnimator, freeGamesContainer, freeGamesCurrentText, freeGamesTotalText,
           tournamentTab, lineCaption, isDisableCompetitiveUi, poorConnectionIndicator, spinTimeout, isVertical)
};

}
