#pragma once
#include "game/machines/respins/StarPurse/StarPurseSettings.h"
#include "game/machines/respins/StarPurse/StarPurseSlotDataSTO.h"
#include "game/slots/machine/ReelWindow.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Pelmont {
class SkeletonAnimationControllerComponent;
}

namespace Com::Velquor::Corvane::StarPurse {

using Backend::StarPurseSlotDataSTO;

inline constexpr const char* WildId = "STP_WW";

// A machine whose respins hold purses. These fall to the bottom of their reel, and a full reel grows by up to two cells. Over each reel
// hovers a saucer with a prize, which the player gets if the reel holds six purses.
class StarPurseMachineView : public BaseRespinMachineView {
public:
    bool IsValidComponent() override;

    Ptr<const StarPurseSlotDataSTO> Record() const { return Data<StarPurseSlotDataSTO>(); }
    std::string RespinMusicLoopId() const override { return GameSettings().StarPurseRespinLoopSoundId(); }
    bool IsPlatinumWon() const override { return false; }
    bool ShouldSetBaseGameTriggerAfterRespin() const override { return false; }
    GridResult ExtraGridResult(int) const override { return Record()->ExtraCells(); }
    const Ref<SkeletonAnimationControllerComponent>& Saucer(int col) const { return ufoSkeletonArray[col]; }
    std::string PrizeOver(int col) const { return bonusPrizesTextArray[col]->Text(); }

    void ToggleBaseMachine(bool isShown) { baseMachineAnimator->SetBool("IsVisible", isShown); }
    // While a message covers the screen, leaves the reels in view behind it, until the respin grid takes their place.
    void KeepBaseMachineBehindVeil(bool isKept) { baseMachineAnimator->SetBool("IsBehind", isKept); }
    void ClearRespinMachine() { respinMachineAnimator->SetTrigger("Clear"); }
    void ToggleRespinMachine(bool isShown);

    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void StartRespinGame() override;
    void StartRespinEndSequence() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    // The text for a full grid. As full reels grow, it comes only when all reels are as high as possible.
    std::string WordsOverGrid() const override {
        const bool hasGrown =
            grid.Cells().Count() == StarPurseSlotDataSTO::Reels * (StarPurseSlotDataSTO::Rows + StarPurseSlotDataSTO::ExtraRows);
        return hasGrown ? Base::WordsOverGrid() : "";
    }
    void PopulateIndependentReels() override;
    void MatchSymbolsForRespin() override;
    void StartBought(int) override { RequestSpin(); }
    void ResumeRespins(const Ptr<BaseRespinSlotDataSTO>& record) override;

private:
    static constexpr float FallSeconds = 1, RestSeconds = 1, LiftSeconds = 0.5f;
    static constexpr double ArrivalSeconds = 0.9, WonderSeconds = 0.8;
    // If a spin wins more than this many times the bet, the logo is animated.
    static constexpr int FineWin = 15;

    // Lets two saucers fly over the reels and turn symbols wild.
    Routine BringWilds(Delegate<void()> done);
    void SwitchToWild(const std::string& symbolId);
    void LetPursesFall(const Delegate<void()>& done);
    void GrowReels();
    // Moves the saucers above the tallest reel, which has grown by `grownRows`, and zooms so that everything can be seen.
    void LiftSaucers(int grownRows);

    Ref<Animator> baseMachineAnimator, respinMachineAnimator, visitors;
    Ref<ReelWindow> respinMachine;
    Ref<SceneObject> sky, shiftingSymbolsContainer, extraIndependentReelsContainer;
    Ptr<Template> extraReelTemplate;
    List<Ref<Label>> bonusPrizesTextArray;
    List<Ref<SkeletonAnimationControllerComponent>> ufoSkeletonArray;
    Ref<SkeletonAnimationControllerComponent> logoSkeleton;

    FIELDS(StarPurseMachineView, BaseRespinMachineView, baseMachineAnimator, respinMachineAnimator, visitors, respinMachine, sky,
           shiftingSymbolsContainer, extraIndependentReelsContainer, extraReelTemplate, bonusPrizesTextArray, ufoSkeletonArray,
           logoSkeleton)
};

}
