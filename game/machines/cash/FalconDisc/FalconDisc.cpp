#include "game/casino/registry/Machine.h"
#include "game/machines/cash/FalconDisc/FalconDiscMachineView.h"
#include "game/machines/cash/FalconDisc/FalconDiscSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::FalconDisc {

// The logic of the free game. It ends with "orb spins", each of which pays the prize of one collected orb. Analytics is told which prize
// that is.
class FalconDiscFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    void RequestSpin() override {
        currentOrb = Data<FalconDiscSlotDataSTO>()->OrbsStack.IsEmpty() ? nullptr : Data<FalconDiscSlotDataSTO>()->OrbsStack.Last();
        BaseFreeGameLogicController::RequestSpin();
    }

    std::string ExtraAnalyticsParam() const override {
        if (currentOrb && Data<FalconDiscSlotDataSTO>()->FreeGameMode == FG_MODE_FEATURE) {
            if (currentOrb->Type == ORB_TYPE_JACKPOT) return "JACKPOT," + currentOrb->Jackpot;
            if (currentOrb->Type == ORB_TYPE_MULTIPLIER) return Format("MULTIPLIER,{0}", currentOrb->Multiplier);
            if (currentOrb->Type == ORB_TYPE_CREDIT) return Format("CREDIT,{0}", currentOrb->Credit);
        }
        return BaseFreeGameLogicController::ExtraAnalyticsParam();
    }

private:
    Ptr<FalconDiscTransferSymbol> currentOrb;
};

MACHINE(FalconDisc, FalconDiscFreeGameLogicController)

// Shows what a spin has won. In the orb spins, each of which plays one collected orb, new orbs add spins without a message.
class FalconDiscResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Machine().SwitchLandingAnimatedSymbols("Win", true);
        Base::HighlightAllWinningSymbols(playSounds);
    }

protected:
    // Rings the bell only if scatters have won free spins, not if orbs have won orb spins.
    void ExecutePlayFeatureSound() override {
        if (Machine().IsFreeGameTriggered() && !Machine().IsFeature()) Base::ExecutePlayFeatureSound();
        else Advance();
    }
    void ExecuteAdditionalSpinsSequence() override { Machine().IsFeatureTrigger() ? Base::ExecuteAdditionalSpinsSequence() : Advance(); }
    // The symbols that swing like bells: the scatters that have won free spins, but not the orbs that have won orb spins.
    SymbolViews FeatureSymbols() const override { return Machine().IsFeature() ? SymbolViews() : Base::FeatureSymbols(); }

private:
    FalconDiscMachineView& Machine() const { return *Cast<FalconDiscMachineView>(parentMachineView); }

    FIELDS(FalconDiscResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The message that says how many orbs the falcon has taken. Each gives one spin.
class FalconDiscAdditionalSequence : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        StartSequence(std::move(owner));
        spinsText->SetText(ToText(spins));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(1), Visible(freeIntroAnimator, true)},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(freeIntroAnimator, false)},
                {Step::Finish, At(1), Done()}};
    }
    void ExecuteOnSequenceCompleteLogic() override { OwnerMachineView()->OnAdditionalGamesSequenceComplete(); }

private:
    Ref<Label> spinsText;
    Ref<Animator> freeIntroAnimator;

    FIELDS(FalconDiscAdditionalSequence, BaseSlotGameUISequenceView, spinsText, freeIntroAnimator)
};

// A message of the free game with a glowing orb behind it.
template <class View> class InOrbLight : public View {
protected:
    Timetable::Rows Lit(const Ref<Animator>& light, Timetable::Rows rows) {
        using enum SequenceStep;
        rows.Insert(0, {Message, Timetable::At(this->MessageAnimatorCallbackDuration()), this->Active(light, true)});
        rows.Insert(1, {Message, Timetable::Then(0), this->Trigger(light, "ScaleUp")});
        rows.Insert(2, {Finish, Timetable::At(0), this->Trigger(light, "ScaleDown")});
        rows.Insert(3, {Finish, Timetable::At(0.45), this->Active(light, false)});
        return rows;
    }
};

// The message before the free spins, or before the orb spins that follow them.
class FalconDiscFreeIntroSequence : public InOrbLight<BaseFreeGameIntroSequenceView> {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const bool isFeature = Cast<FalconDiscMachineView>(owner)->IsFeature();
        freeSpinsText->SetActive(!isFeature);
        featureSpinsText->SetActive(isFeature);
        Base::StartSequence(std::move(owner), spins);
    }

protected:
    Rows CreateTimetable() override { return Lit(orbLightAnimator, Base::CreateTimetable()); }

private:
    Ref<SceneObject> freeSpinsText, featureSpinsText;
    Ref<Animator> orbLightAnimator;

    FIELDS(FalconDiscFreeIntroSequence, BaseFreeGameIntroSequenceView, freeSpinsText, featureSpinsText, orbLightAnimator)
};

class FalconDiscFreeOutroSequence : public InOrbLight<BaseFreeGameOutroSequenceView> {
protected:
    Rows CreateTimetable() override { return Lit(orbLightAnimator, Base::CreateTimetable()); }

private:
    Ref<Animator> orbLightAnimator;

    FIELDS(FalconDiscFreeOutroSequence, BaseFreeGameOutroSequenceView, orbLightAnimator)
};

COMPONENT(FalconDiscResultsRenderer)
COMPONENT(FalconDiscAdditionalSequence)
COMPONENT(FalconDiscFreeIntroSequence)
COMPONENT(FalconDiscFreeOutroSequence)

}
