#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/wilds/MooseBucks/MooseBucksSettings.h"
#include "game/machines/wilds/moose/MooseLogic.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/reels/ResultSymbols.h"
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

// A message whose number reads 0 until the message comes, and then counts up.
template <class View> class WithRisingNumber : public View {
public:
    using View::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t value) override {
        amount = value;
        View::StartSequence(std::move(owner), value);
    }

protected:
    Delegate<void()> CountUp(const Ref<Label>& label, float seconds) {
        number.Bind(label);
        number.Set(0);
        return {this, [this, seconds] { number.CountTo(amount, seconds); }};
    }

private:
    Counter number;
    std::int64_t amount = 0;
};

// Takes the base panel away, and brings the bonus panel when the first free spin is already turning.
class MooseBucksFreeIntroSequence : public WithRisingNumber<BaseFreeGameIntroSequenceView> {
protected:
    Rows CreateTimetable() override {
        const auto showBonusPanel = [show = ShowPanels(*this, false, true)] { Tween::After(1, show); };
        Rows rows = {{Step::Message, At(1), ShowPanels(*this, false, false)},
                     {Step::Message, At(1), CountUp(spinsText, 1)},
                     {Step::Finish, At(0), {this, showBonusPanel}}};
        rows.AddRange(Base::CreateTimetable());
        return rows;
    }

    FIELDS(MooseBucksFreeIntroSequence, BaseFreeGameIntroSequenceView)
};

// Counts the winnings up, and brings the base panel back.
class MooseBucksFreeOutroSequence : public WithRisingNumber<BaseFreeGameOutroSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(1), ShowPanels(*this, false, false)},
                     {Step::Message, At(1), CountUp(winningsText, 1)},
                     {Step::Finish, At(0.5), ShowPanels(*this, true, false)}};
        rows.AddRange(Base::CreateTimetable());
        return rows;
    }

    FIELDS(MooseBucksFreeOutroSequence, BaseFreeGameOutroSequenceView)
};

// Counts the extra spins up, and can be passed only then.
class MooseBucksAdditionalSequence : public WithRisingNumber<BaseFreeGameAdditionalSequenceView> {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Active(additionalSpinsAnimator, true)},
                {Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                {Step::Message, At(0), CountUp(spinsText, 0.75f)},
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
