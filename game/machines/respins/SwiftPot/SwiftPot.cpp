#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/SwiftPot/SwiftPotSettings.h"
#include "game/machines/respins/SwiftPot/SwiftPotSlotDataSTO.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/respins/RespinMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::SwiftPot {

// The client only carries this table along.
PLAIN_ROW(SwiftPotRespinWeightsVO, BaseValueObject)
CONFIG_TABLE(SwiftPotRespinWeights, SwiftPotRespinWeightsVO)

constexpr int FewestWinningPots = 7;

// No pot lands in its free game.
MACHINE(SwiftPot, BaseRespinBaseGameLogicController, BaseFreeGameLogicController)

// Respins that are played for jackpots: the number of held pots lights the one that it wins.
class SwiftPotMachineView : public BaseRespinMachineView {
public:
    bool IsPlatinumWon() const override { return CurrentRespinSTO()->NumberOfRespinSymbols >= MaximumNumberOfRespinSymbols(); }

    // Each number of pots has a jackpot of its own.
    std::string WordsOverGrid() const override {
        const auto won = IsEndOfRespinFeature() && !IsGridFull() ? WonProgressivesDataVo() : nullptr;
        return won ? GetLocalizedString(won->Title) + "!" : Base::WordsOverGrid();
    }

    void ToggleMachineVisibility(bool isVisible) {
        StageVeil::KeepBehind(baseMachineAnimator, !isVisible);
        baseMachineAnimator->SetBool("IsVisible", isVisible);
        machineBottom->SetActive(isVisible);
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Respins) HighlightProgressives();
        if (mode == MachineMode::Free) ShowMultiplier(*freeMultiplierText, freeMultiplier);
    }

    // Says by how much the free spins multiply, if they do.
    void ShowMultiplier(Label& text, const Ref<SceneObject>& sign) const {
        const int multiplier = Data<SwiftPotSlotDataSTO>()->FreeSpinsMultiplier;
        sign->SetActive(multiplier >= 2);
        text.SetText(Format(GameSettings().SwiftPotFreeSpinMultipliersWonStr(), multiplier));
    }

    void StartSpin() override {
        if (!IsInRespinFeature()) Ladder()->LightsOff();
        Base::StartSpin();
    }

    // The amounts stay those that the respins are played for.
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        if (HasRespins()) Ladder()->SetIsUpdateStopped(true);
        Base::OnSpinResultReadyEvent(event);
    }

    void PreOnAllReelsStopped() override {
        Base::PreOnAllReelsStopped();
        HighlightProgressives();
    }

    void DispatchJackpotWonEvent() override {
        Base::DispatchJackpotWonEvent();
        Ladder()->ShowWin();
        AudioUtils::PlayAudioClip(GameSettings().SwiftPotJackpotWonSoundId());
    }

    // The win meter counts while the message comes.
    void StartRespinEndSequence() override {
        Base::StartRespinEndSequence();
        const auto renderer = ResultsRenderer();
        renderer->SetWinsTextTo(renderer->PreviousSpinAccumulatedWinnings());
        renderer->SetWinsTextTo(renderer->AccumulatedWinnings(), 1000);
    }

    void EndRespinGame() override {
        Ladder()->SetIsUpdateStopped(false);
        Base::EndRespinGame();
    }

    // The last respin reports for all of them.
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (IsEndOfRespinFeature()) RecordRespins();
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

private:
    Ref<JackpotRow> Ladder() const { return Cast<JackpotRow>(ProgressivesView()); }

    void HighlightProgressives() {
        const int pots = CurrentRespinSTO() ? CurrentRespinSTO()->NumberOfRespinSymbols : 0;
        if (pots >= FewestWinningPots) Ladder()->LightUp(MaximumNumberOfRespinSymbols() - pots);
    }

    Ref<Animator> baseMachineAnimator;
    Ref<SceneObject> machineBottom, freeMultiplier;
    Ref<Label> freeMultiplierText;

    FIELDS(SwiftPotMachineView, BaseRespinMachineView, baseMachineAnimator, machineBottom, freeMultiplier, freeMultiplierText)
};

// Any symbol. Beside the pots it is less dark than on other machines.
class SwiftPotReelSymbolView : public BaseRespinReelSymbolView {
public:
    void ToggleSymbolDimmer(bool dimmed) override {
        Base::ToggleSymbolDimmer(dimmed);
        if (IsDimmable() && dimmed) symbolImage->SetColor({0.5f, 0.5f, 0.5f});
    }

    FIELDS(SwiftPotReelSymbolView, BaseRespinReelSymbolView)
};

// Promises the free spins, and with them their multiplier.
class SwiftPotFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        Cast<SwiftPotMachineView>(owner)->ShowMultiplier(*multiplierText, multiplierContainer);
        Base::StartSequence(owner, spins);
        spinsText->SetText(Format(GameSettings().SwiftPotFreeSpinsWonStr(), spins));
    }

private:
    Ref<SceneObject> multiplierContainer;
    Ref<Label> multiplierText;

    FIELDS(SwiftPotFreeIntroSequence, BaseFreeGameIntroSequenceView, multiplierContainer, multiplierText)
};

static void ToggleMachine(const Ref<BaseRespinMachineView>& machine, bool isVisible) {
    Cast<SwiftPotMachineView>(machine)->ToggleMachineVisibility(isVisible);
}

// The grid of the respins appears when it has gone.
class SwiftPotRespinAwardedSequence : public BaseRespinAwardedSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) override {
        Base::StartSequence(owner, respins);
        AudioUtils::PlayAudioClip(GameSettings().SwiftPotRespinIntoSoundId());
        ToggleMachine(RespinMachineView, false);
    }

protected:
    void ExecuteOnSequenceCompleteLogic() override {
        ToggleMachine(RespinMachineView, true);
        Base::ExecuteOnSequenceCompleteLogic();
    }

    FIELDS(SwiftPotRespinAwardedSequence, BaseRespinAwardedSequenceView)
};

// Pots have no value of their own, so there is only the message.
class SwiftPotRespinCompleteSequence : public BaseRespinCompletedSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t total) override {
        Base::StartSequence(owner, total);
        ToggleMachine(RespinMachineView, false);
    }

protected:
    void StartCollectionSequence() override { NextStep(); }
    // A quick tap ends the win meter's count.
    void ExecuteFinishStepLogic() override {
        const auto renderer = RespinMachineView->ResultsRenderer();
        renderer->SetWinsTextTo(renderer->AccumulatedWinnings());
        Base::ExecuteFinishStepLogic();
    }
    void ExecuteOnSequenceCompleteLogic() override {
        ToggleMachine(RespinMachineView, true);
        Base::ExecuteOnSequenceCompleteLogic();
    }

    FIELDS(SwiftPotRespinCompleteSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(SwiftPotMachineView)
COMPONENT(SwiftPotReelSymbolView)
COMPONENT(SwiftPotFreeIntroSequence)
COMPONENT(SwiftPotRespinAwardedSequence)
COMPONENT(SwiftPotRespinCompleteSequence)

}
