#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/CarryToMessage.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/respins/SwiftPot/SwiftPotSettings.h"
#include "game/machines/respins/SwiftPot/SwiftPotSlotDataSTO.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/respins/RespinMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/RisingNumber.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::SwiftPot {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
PLAIN_ROW(SwiftPotRespinWeightsVO, BaseValueObject)
CONFIG_TABLE(SwiftPotRespinWeights, SwiftPotRespinWeightsVO)

constexpr int FewestWinningPots = 7;

// The kettle beside the respin grid, into which the held pots fly. It shows how much they have won so far, and how much one more pot would
// win.
class SwiftPotKettleView : public BaseViewComponent {
public:
    // `heat` is 0 for the fewest pots that win a jackpot, and rises by 1 with each further pot. The kettle and its fire grow with it.
    void Show(int heat, std::int64_t prize, std::int64_t next, bool isRaised) {
        Tween::Scale(figure, 1 + HeatGrowth * float(heat), GrowSeconds).Ease(Ease::OutBack);
        Tween::Scale(fire, 1 + FireGrowth * float(heat), GrowSeconds);
        if (isRaised) animator->SetTrigger("Raise");
        won.CountTo(prize, isRaised ? CountSeconds : 0);
        nextText->SetText(next > 0 ? Format(GetLocalizedString("SwiftPotOneMore"), FormatCount(next))
                                   : GetLocalizedString("SwiftPotNoMore"));
    }

    void Splash() { animator->SetTrigger("Splash"); }
    // At the end of the respins, counts up to the jackpot that was paid. It can be more than the kettle has shown before, as the highest
    // jackpot goes on growing during the respins.
    void BoilOver(std::int64_t paid) {
        animator->SetTrigger("BoilOver");
        won.CountTo(paid, CountSeconds);
    }

    Counter& Pots() { return pots; }
    Label& Prize() const { return *prizeText; }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        pots.Bind(potsText);
        won.Bind(prizeText);
    }

private:
    static constexpr float HeatGrowth = 0.02f, FireGrowth = 0.06f, GrowSeconds = 0.4f, CountSeconds = 0.5f;

    Counter pots, won;

    Ref<Animator> animator;
    Ref<SceneObject> figure, fire;
    Ref<Label> potsText, prizeText, nextText;

    FIELDS(SwiftPotKettleView, BaseViewComponent, animator, figure, fire, potsText, prizeText, nextText)
};

// No pots land in the free game, so its logic has no respins.
MACHINE(SwiftPot, BaseRespinBaseGameLogicController, BaseFreeGameLogicController)

// Pots are the respin symbols. The respins are played for jackpots: the more pots are held, the higher is the jackpot.
class SwiftPotMachineView : public BaseRespinMachineView {
public:
    bool IsPlatinumWon() const override { return CurrentRespinSTO()->NumberOfRespinSymbols >= MaximumNumberOfRespinSymbols(); }

    // After the last respin, the name of the jackpot that the pots have won.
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
        if (mode == MachineMode::Respins) OpenKettle();
        if (mode == MachineMode::Free) ShowMultiplier(*freeMultiplierText, freeMultiplier);
    }

    // Shows by how much the wins of the free game are multiplied. If they aren't, hides `sign`.
    void ShowMultiplier(Label& text, const Ref<SceneObject>& sign) const {
        const int multiplier = Data<SwiftPotSlotDataSTO>()->FreeSpinsMultiplier;
        sign->SetActive(multiplier >= 2);
        text.SetText(Format(GameSettings().SwiftPotFreeSpinMultipliersWonStr(), multiplier));
    }

    void StartSpin() override {
        if (!IsInRespinFeature()) Ladder()->LightsOff();
        Base::StartSpin();
    }

    // If the spin has won respins, stops the jackpots' meters, so that the amounts for which the player plays don't change.
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        if (HasRespins()) Ladder()->SetIsUpdateStopped(true);
        Base::OnSpinResultReadyEvent(event);
    }

    // Lets each new pot fly into the kettle. Then the next higher jackpot lights up.
    void PreOnAllReelsStopped() override {
        const auto showResult = [this] {
            Base::PreOnAllReelsStopped();
            HighlightProgressives();
        };
        const RespinCells landed =
            IsRespin() ? HeldPots().Where([this](const auto& pot) { return !inKettle.Contains(pot); }) : RespinCells();
        if (landed.IsEmpty()) return showResult();
        inKettle.AddRange(landed);
        NoteProgress();
        potFlight->Run(HoldersOf(landed), kettle->Pots(), inKettle.Count(), Hold("the new pots", {this, showResult}));
    }

    void DispatchJackpotWonEvent() override {
        Base::DispatchJackpotWonEvent();
        AudioUtils::PlayAudioClip(GameSettings().SwiftPotJackpotWonSoundId());
    }

    // After the last respin, lets the coins of all pots fly into the kettle until it boils over. Then opens the closing message.
    void StartRespinEndSequence() override {
        ShowRespinsLeft(0);
        NoteProgress();
        const auto tellWin = Hold("the pots' coins", {this, &SwiftPotMachineView::TellWin});
        const auto boilOver = [=, this] {
            kettle->BoilOver(JackpotWinnings());
            CallAfter(BoilSeconds, {this, [=, this] { CarryToMessage(*this, kettle->Prize(), tellWin); }});
        };
        poured.Set(0);
        coinFlight->Run(HoldersOf(HeldPots()), poured, inKettle.Count(), {this, boilOver});
    }

    void EndRespinGame() override {
        Ladder()->SetIsUpdateStopped(false);
        Base::EndRespinGame();
    }

    // Reports the last respin to analytics as "_RESPIN", with the win of all respins. Earlier ones are reported like ordinary spins.
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (IsEndOfRespinFeature()) RecordRespins();
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        potFlight->onArrival.Add({this, &SwiftPotMachineView::OnPotInKettle});
        coinFlight->onArrival.Add({this, [this] { kettle->Splash(); }});
    }

private:
    static constexpr float BoilSeconds = 0.9f;

    Ref<JackpotRow> Ladder() const { return Cast<JackpotRow>(ProgressivesView()); }

    void HighlightProgressives() {
        const int pots = CurrentRespinSTO() ? CurrentRespinSTO()->NumberOfRespinSymbols : 0;
        if (pots >= FewestWinningPots) Ladder()->LightUp(MaximumNumberOfRespinSymbols() - pots);
    }

    RespinCells HeldPots() const {
        return IndependentReelsList().Where([](const auto& cell) { return cell->IsRespinSymbol(); });
    }

    static List<Flight::Holder> HoldersOf(const RespinCells& pots) {
        return pots.Select([](const auto& pot) { return Flight::Holder{pot->DisplayedSymbol()}; });
    }

    std::int64_t PrizeOf(int pots) const { return stakes.At(MaximumNumberOfRespinSymbols() - pots); }

    // Shows the kettle with the pots that are held when the respins start. The jackpots' meters stand still until the respins are over, so
    // that they show the same amounts as the kettle.
    void OpenKettle() {
        Ladder()->FreezeAt(stakes = Ladder()->Values());
        inKettle = HeldPots();
        kettle->Pots().Set(inKettle.Count());
        scale.Begin(MaximumNumberOfRespinSymbols() - inKettle.Count());
        ShowKettle(false);
        HighlightProgressives();
    }

    void ShowKettle(bool isRaised) {
        const int pots = int(kettle->Pots().Shown());
        kettle->Show(pots - FewestWinningPots, PrizeOf(pots), PrizeOf(pots + 1), isRaised);
    }

    void OnPotInKettle() {
        GameEngine::DispatchEvent(BaseRespinCompletedSequenceView::OnPrizeCounted);
        scale.PlayNext();
        ShowKettle(true);
        Ladder()->LightUp(MaximumNumberOfRespinSymbols() - int(kettle->Pots().Shown()));
    }

    void TellWin() {
        Base::StartRespinEndSequence();
        ResultsRenderer()->SetWinsTextTo(ResultsRenderer()->AccumulatedWinnings(), 1000);
    }

    List<std::int64_t> stakes;
    RespinCells inKettle;
    Counter poured;
    RisingScale scale;

    Ref<Animator> baseMachineAnimator;
    Ref<SceneObject> machineBottom, freeMultiplier;
    Ref<Label> freeMultiplierText;
    Ref<SwiftPotKettleView> kettle;
    // `potFlight` lets new pots fly into the kettle. After the last respin, `coinFlight` lets the coins of all pots fly there.
    Ref<Flight> potFlight, coinFlight;

    FIELDS(SwiftPotMachineView, BaseRespinMachineView, baseMachineAnimator, machineBottom, freeMultiplier, freeMultiplierText, kettle,
           potFlight, coinFlight)
};

// A symbol that is less dark than on other machines while it is dimmed.
class SwiftPotReelSymbolView : public BaseRespinReelSymbolView {
public:
    void ToggleSymbolDimmer(bool dimmed) override {
        Base::ToggleSymbolDimmer(dimmed);
        if (IsDimmable() && dimmed) symbolImage->SetColor({0.5f, 0.5f, 0.5f});
    }

    FIELDS(SwiftPotReelSymbolView, BaseRespinReelSymbolView)
};

// The message before the free game, with the number of spins and the multiplier of their wins.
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

// The message before the respins. While the message is open, the machine is hidden. It comes back with the respin grid.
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

// The message after the respins, with what they have won. The pots aren't collected one by one, as a single pot has no value.
class SwiftPotRespinCompleteSequence : public BaseRespinCompletedSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t total) override {
        Base::StartSequence(owner, total);
        RisingNumber::FinishIn(*this); // shows the total at once, as the kettle on the screen has already counted up to it
        ToggleMachine(RespinMachineView, false);
    }

protected:
    void StartCollectionSequence() override { NextStep(); }
    // Shows the final amount on the win meter, which may still be counting when the player taps.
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

COMPONENT(SwiftPotKettleView)
COMPONENT(SwiftPotMachineView)
COMPONENT(SwiftPotReelSymbolView)
COMPONENT(SwiftPotFreeIntroSequence)
COMPONENT(SwiftPotRespinAwardedSequence)
COMPONENT(SwiftPotRespinCompleteSequence)

}
