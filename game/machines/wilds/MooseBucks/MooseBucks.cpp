#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/wilds/MooseBucks/MooseBucksSettings.h"
#include "game/machines/wilds/moose/MooseLogic.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::MooseBucks {

using MooseBucksSlotDataSTO = GoldenSlotDataSTO;
using MooseBucksBaseGameLogicController = GoldenMooseLogic<BaseGameLogicController, Transfers::OnlyDrawn>;

class MooseBucksFreeGameLogicController : public GoldenMooseFreeLogic {
public:
    using GoldenMooseFreeLogic::GoldenMooseFreeLogic;

protected:
    std::string AnalyticsKey() const override { return "mob_gb="; }
};

MACHINE(MooseBucks, MooseBucksBaseGameLogicController, MooseBucksFreeGameLogicController)

// Golden moose climb a ladder of prizes. The reels have one panel for the base game and one for the free game.
class MooseBucksMachineView : public CollectingMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        if (GameEngine::IsSdPerformance()) return;
        for (const auto& lamp : progressivePayAnimators) lamp->SetBool("IsIdle", true);
    }

    // A free game's messages move the panels themselves; a resumed one has had its message.
    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        if (mode == MachineMode::Base || IsResuming()) TriggerMachineAnimation(mode == MachineMode::Base, mode == MachineMode::Free);
    }

    void PreOnAllReelsStopped() override {
        TriggerScatterAnimationIfApplicable(*this, Reels());
        Base::PreOnAllReelsStopped();
    }

    std::string IncrementLoopId() const override {
        return IsInFreeGame() ? Base::IncrementLoopId() : GameSettings().MooseBucksBonusGameIncrementLoopSoundId();
    }

    void TriggerMachineAnimation(bool isBaseMachineVisible, bool isBonusMachineVisible) {
        baseMachineAnimator->SetBool("IsBaseVisible", isBaseMachineVisible);
        baseMachineAnimator->SetBool("IsBonusVisible", isBonusMachineVisible);
    }

protected:
    // A rung that has been reached says over the reels what it pays.
    void OnCollectionCompleted(Delegate<void()> done) override {
        if (TotalAdditionalPay() > 0)
            CallOutView::Of(*this)->Tell(FormatCount(TotalAdditionalPay()), baseMachineAnimator->OwnerSceneObject().WorldPosition());
        Base::OnCollectionCompleted(std::move(done));
    }

private:
    List<Ref<Animator>> progressivePayAnimators;

    FIELDS(MooseBucksMachineView, CollectingMachineView, progressivePayAnimators)
};

namespace {

Delegate<void()> ShowPanels(const BaseSlotGameUISequenceView& sequence, bool isBase, bool isBonus) {
    MooseBucksMachineView* machine = Cast<MooseBucksMachineView>(sequence.OwnerMachineView()).Get();
    return {machine, [=] { machine->TriggerMachineAnimation(isBase, isBonus); }};
}

}

// Takes the base panel away, and brings the bonus panel when the first free spin is already turning.
class MooseBucksFreeIntroSequence : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override {
        const auto showBonusPanel = [show = ShowPanels(*this, false, true)] { Tween::After(1, show); };
        Rows rows = {{Step::Message, At(1), ShowPanels(*this, false, false)}, {Step::Finish, At(0), {this, showBonusPanel}}};
        rows.AddRange(Base::CreateTimetable());
        return rows;
    }

    FIELDS(MooseBucksFreeIntroSequence, BaseFreeGameIntroSequenceView)
};

// Brings the base panel back.
class MooseBucksFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(1), ShowPanels(*this, false, false)}, {Step::Finish, At(0.5), ShowPanels(*this, true, false)}};
        rows.AddRange(Base::CreateTimetable());
        return rows;
    }

    FIELDS(MooseBucksFreeOutroSequence, BaseFreeGameOutroSequenceView)
};

// Can be passed once the extra spins have been counted up.
class MooseBucksAdditionalSequence : public BaseFreeGameAdditionalSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Active(additionalSpinsAnimator, true)},
                {Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                {Step::Message, At(0.75), Ready(ShortAutoDismissMS())},
                {Step::Finish, At(0), Visible(additionalSpinsAnimator, false)},
                {Step::Finish, At(0.5), Done()}};
    }

    FIELDS(MooseBucksAdditionalSequence, BaseFreeGameAdditionalSequenceView)
};

COMPONENT(MooseBucksMachineView)
COMPONENT(MooseBucksFreeIntroSequence)
COMPONENT(MooseBucksFreeOutroSequence)
COMPONENT(MooseBucksAdditionalSequence)

}
