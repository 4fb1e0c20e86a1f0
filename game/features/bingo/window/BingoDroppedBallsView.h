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

// A ball with its number, in the letter and the colour of the number's column.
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

// A row of balls that calls, one at a time, the numbers that have dropped since the player last looked. Its animations call
// `BallsAppearedEvent`, `ShiftCompleteEvent` or `SkipCompleteEvent` at their end.
class BingoDroppedBallsView : public BaseViewComponent {
public:
    void Populate(Ref<BingoView> owner);

    // Skips the other balls, but only once the first has been called.
    void Skip();
    // Marks all the numbers at once that have not been called yet.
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
    int disappearingDroppedNumberIndex = 0; // index of the number that is being called
    bool isFirstShift = false, isAnimationSkipped = false, isAnimationEnded = false;

    Ptr<Template> ballTemplate;
    List<Ref<SceneObject>> ballsContainers;
    Ref<Animator> animator;

    CALLS(BingoDroppedBallsView, BallsAppearedEvent, ShiftCompleteEvent, SkipCompleteEvent, PlayBingoWoosh, PlayBingoHitHeavy,
          PlayBingoHitMedium, PlayBingoHitLight)
    FIELDS(BingoDroppedBallsView, BaseViewComponent, ballTemplate, ballsContainers, animator)
};

}
