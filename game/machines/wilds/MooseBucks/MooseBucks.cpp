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

// The machine's view. Golden moose that land are collected, and certain numbers of them win a prize from a ladder. The free game has other
// panels around the reels than the base game.
class MooseBucksMachineView : public CollectingMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        if (GameEngine::IsSdPerformance()) return;
        for (const auto& lamp : progressivePayAnimators) lamp->SetBool("IsIdle", true);
    }

    void PreOnAllReelsStopped() override {
        TriggerScatterAnimationIfApplicable(*this, Reels());
        Base::PreOnAllReelsStopped();
    }

    std::string IncrementLoopId() const override {
        return IsInFreeGame() ? Base::IncrementLoopId() : GameSettings().MooseBucksBonusGameIncrementLoopSoundId();
    }

protected:
    // If the golden moose have reached a prize, shows in large figures how many times the bet it is.
    void OnCollectionCompleted(Delegate<void()> done) override {
        const std::int64_t times = TotalAdditionalPay() / ActiveController()->PlayerBet();
        if (times > 0) CallOutView::Of(*this)->Tell(Format("×{0}", times), reelsContainer->WorldPosition());
        Base::OnCollectionCompleted(std::move(done));
    }

private:
    List<Ref<Animator>> progressivePayAnimators;

    FIELDS(MooseBucksMachineView, CollectingMachineView, progressivePayAnimators)
};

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
COMPONENT(MooseBucksAdditionalSequence)

}
