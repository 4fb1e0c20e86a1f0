#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

class BingoView;

// A bingo ball with a number. Its letter (B, I, N, G or O) and its colour tell the column in which the number stands on the card.
class BingoBallView : public BaseViewComponent {
public:
    // The number's column, counted from 0; -1 if the config has no columns.
    static int GetColumn(int number, const BingoConfigTO& config);

    void Populate(int number, int column);

private:
    Ref<Image> ballColor;
    Ref<Label> numberText, letterText;

    FIELDS(BingoBallView, BaseViewComponent, ballColor, numberText, letterText)
};

// The row of balls. It shows, one after the other, the numbers that have dropped since the player last looked, and marks each on his card.
// Its animations call `BallsAppearedEvent`, `ShiftCompleteEvent` or `SkipCompleteEvent` at their end.
class BingoDroppedBallsView : public BaseViewComponent {
public:
    void Populate(Ref<BingoView> owner);

    // Removes the balls that haven't been called yet, and marks all their numbers at once. The first ball can't be skipped.
    void Skip();
    // Removes the balls, marks their numbers at once, and sends `OnCardWon` if a prize is due.
    void SkipCompleteEvent();
    // Stores that the player has seen all numbers, and sends `OnCardWon` if a prize is due. Balls that are still moving go on.
    void EndCalling();
    bool IsCalling() const { return !ballViewList.IsEmpty(); }

private:
    void BallsAppearedEvent();
    void ShiftCompleteEvent();
    void PlayBingoWoosh() { PlayCue("BingoWoosh"); }
    void PlayBingoHitHeavy() { PlayCue("BingoHitHeavy"); }
    void PlayBingoHitMedium() { PlayCueIfBallFollows("BingoHitMedium"); }
    void PlayBingoHitLight() { PlayCueIfBallFollows("BingoHitLight"); }
    void PlayCue(const char* soundId) const;
    void PlayCueIfBallFollows(const char* soundId) const;

    void InstantiateBallView(const Ref<SceneObject>& container);
    void DoShift();
    void UpdateBallContainers();
    void ExecuteAnimationEndedLogic();

    Ref<BingoView> ownerView;
    List<int> cachedDroppedNumbersList; // the numbers that were new when the window opened
    List<Ref<BingoBallView>> ballViewList;
    int upcomingDroppedNumberIndex = 0;     // index of the first number that has no ball yet
    int disappearingDroppedNumberIndex = 0; // index of the number whose ball disappears next
    bool isFirstShift = false, isAnimationSkipped = false, isAnimationEnded = false;

    Ptr<Template> ballTemplate;
    List<Ref<SceneObject>> ballsContainers;
    Ref<Animator> animator;

    CALLS(BingoDroppedBallsView, BallsAppearedEvent, ShiftCompleteEvent, SkipCompleteEvent, PlayBingoWoosh, PlayBingoHitHeavy,
          PlayBingoHitMedium, PlayBingoHitLight)
    FIELDS(BingoDroppedBallsView, BaseViewComponent, ballTemplate, ballsContainers, animator)
};

}
