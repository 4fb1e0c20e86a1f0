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

// A ball in the letter and the colour of its number's column.
class BingoBallView : public BaseViewComponent {
public:
    // -1 when the configuration has no columns.
    static int GetColumn(int number, const BingoConfigTO& config);

    void Populate(int number, int column);

private:
    Ref<Image> ballColor;
    Ref<Label> numberText, letterText;

    FIELDS(BingoBallView, BaseViewComponent, ballColor, numberText, letterText)
};

// The row of balls that calls, one at a time, the numbers that have dropped since the player last looked. Its clips set the pace: each
// ends in one of the three events.
class BingoDroppedBallsView : public BaseViewComponent {
public:
    void Populate(Ref<BingoView> owner);

    // Skips the calling, but not before the first ball has been called.
    void Skip();
    // Marks all that is left at once.
    void SkipCompleteEvent();
    // Takes all numbers as seen, and raises a win that is due. Balls that are still moving go on.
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
    List<int> cachedDroppedNumbersList; // all new numbers of this opening
    List<Ref<BingoBallView>> ballViewList;
    int upcomingDroppedNumberIndex = 0;     // the first that has no ball yet
    int disappearingDroppedNumberIndex = 0; // the one being called
    bool isFirstShift = false, isAnimationSkipped = false, isAnimationEnded = false;

    Ptr<Template> ballTemplate;
    List<Ref<SceneObject>> ballsContainers;
    Ref<Animator> animator;

    CALLS(BingoDroppedBallsView, BallsAppearedEvent, ShiftCompleteEvent, SkipCompleteEvent, PlayBingoWoosh, PlayBingoHitHeavy,
          PlayBingoHitMedium, PlayBingoHitLight)
    FIELDS(BingoDroppedBallsView, BaseViewComponent, ballTemplate, ballsContainers, animator)
};

}
