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
    // The place of a mini tournament's button, which opens its standings.
    const Ref<SceneObject>& TournamentTab() const { return tournamentTab; }
    // Where the caption of a winning line stands.
    const Ref<SceneObject>& LineCaption() const { return lineCaption; }
    // PoorConnectionIndicator and SpinTimeout are null in a bar that isn't made for battles.
    const Ref<SceneObject>& PoorConnectionIndicator() const { return poorConnectionIndicator; }
    const Ref<SpinTimeoutView>& SpinTimeout() const { return spinTimeout; }
    bool IsVertical() const { return isVertical; }

    // Makes the spin button red, as it is while it says STOP.
    void ShowStop(bool stops);
    // Shows the sign for endless auto spins below the spin button. Otherwise their number counts down there.
    void ShowEndless(bool isEndless);
    // Lets the spin button ask for a tap if the next spin costs nothing and the player hasn't tapped for a while.
    void AskForTap(bool isAsked);
    // Shows below the spin button, in turns with its usual line, that holding it plays all respins.
    void TellThatHoldingPlaysAll(bool isSo);
    // Shows or hides the hint on the spin button that a tap, wherever it is, speeds up the animations.
    void OfferHaste(bool isOffered);
    void PopPiggyBank();
    // Shows over the win meter by how much a bought feature multiplies its wins, as "WINS ×3". `key` is the key of that text, with {0} for
    // the number. With `times` 1 the usual caption returns.
    void ShowWinsTimes(std::int64_t times, const std::string& key);
    // Shows or hides the counter of free games, for which the bet's buttons make room.
    void ToggleFreeGames(bool isOn);
    // Hides the counter of free games while the feature's last message is shown.
    void FoldFreeGames();

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

private:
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
