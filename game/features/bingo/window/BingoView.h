#pragma once
#include "game/features/bingo/window/BingoDroppedBallsView.h"
#include "game/features/bingo/window/BingoTiles.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class BingoManager;

// The bingo window: the player's card, the sheet of all numbers, the balls, the prize and the time left. It shows the card as it was when
// the window opened. Between two rounds, that is the last round's card, which the device has stored.
class BingoView : public BaseViewComponent {
public:
    static Ref<BingoManager> Manager();
    // The numbers that have dropped in the running round, but whose balls the player hasn't seen yet, in the order in which they dropped.
    static List<int> NewDroppedNumbers();
    static bool HasNewDroppedNumbers() { return !NewDroppedNumbers().IsEmpty(); }

    void Populate();
    void UpdateTimerText();
    void SetNumberOfBallsToAnimate(int count);
    // Shows an effect, which must remove itself at its end.
    void PlayVfx(const Ptr<Template>& effect, Vec2 worldPosition);

    const Ref<BingoCardView>& CardView() const { return cardView; }
    const Ref<BingoCallSheetView>& CallSheetView() const { return callSheetView; }
    const Ref<BingoDroppedBallsView>& BallsView() const { return droppedBallsView; }
    const Ptr<Template>& MatchTemplate() const { return matchVfxTemplate; }
    const Ptr<Template>& SmokeTemplate() const { return smokeVfxTemplate; }

private:
    static void UpdateCurrentState();
    static BingoCardTO CachedCard();
    void UpdateNoBallsText();
    void UpdatePrizeContainer(const BingoCardTO& card);
    void UpdateTime();

    void OnBingoCardWon();
    void OnSkipButtonClick();
    void OnHelpButtonClick();
    void OnCloseButtonClick();

    Ref<BingoCardView> cardView;
    Ref<BingoCallSheetView> callSheetView;
    Ref<BingoDroppedBallsView> droppedBallsView;
    Ref<Label> platinumPrizeText, goldPrizeText, silverPrizeText, bronzePrizeText;
    Ref<BaseCountdownTimer> timeRemaining;
    Ref<Label> timerStatusText, spendText, ballsRemaningText, noBallsText;
    Ref<Animator> ballsRemainingAnimator;
    Ref<Button> skipButton, helpButton, closeButton;
    Ptr<Template> matchVfxTemplate, smokeVfxTemplate;

    FIELDS(BingoView, BaseViewComponent, cardView, callSheetView, droppedBallsView, platinumPrizeText, goldPrizeText, silverPrizeText,
           bronzePrizeText, timerStatusText, timeRemaining, spendText, ballsRemaningText, noBallsText, ballsRemainingAnimator, skipButton,
           helpButton, closeButton, matchVfxTemplate, smokeVfxTemplate)
};

}
