#include "engine/core/text/Text.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackReelView.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackSettings.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackSlotDataSTO.h"
#include "game/machines/kit/sidebet/BoughtWindows.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::SwiftPotMaxStack {

// The logic of the free game, which only collects pots: no line pays, and the backend decides which spin is the last.
class SwiftPotMaxStackFreeGameLogicController : public SideBetFreeLogic<> {
public:
    using SideBetFreeLogic::SideBetFreeLogic;

    bool IsLastSpin() const override { return (Data() && Data()->NumberOfFreeSpins == 0) || SideBetFreeLogic::IsLastSpin(); }

    std::string ExtraAnalyticsParam() const override {
        if (!IsLastSpin()) return SideBetFreeLogic::ExtraAnalyticsParam();
        int pots = 0;
        for (const std::string& window : Data()->StickyMap)
            if (!window.empty()) pots += Text::Split(Text::TrimView(window, ","), ',').Count();
        return Format(GameSettings().SwiftPotMaxStackRespinAnalyticsParam(), pots);
    }

protected:
    void PayMatchesWins(const SlotPayResults&) override {}

private:
    Ptr<const SwiftPotMaxStackSlotDataSTO> Data() const { return SideBetFreeLogic::Data<SwiftPotMaxStackSlotDataSTO>(); }
};

// Loads the template of the extra windows' reels together with the machine.
class SwiftPotMaxStackGameController : public BaseCasinoSlotController {
public:
    using BaseCasinoSlotController::BaseCasinoSlotController;

protected:
    List<std::string> ReelAssetIds() const override {
        List<std::string> ids = BaseCasinoSlotController::ReelAssetIds();
        const std::string additional = GameSettings().SwiftPotMaxStackAdditionalReelTemplateId();
        if (!additional.empty() && !ids.Contains(additional)) ids.Add(additional);
        return ids;
    }
};

MACHINE_WITH_OWN_CONTROLLER(SwiftPotMaxStack, BoughtWindowsLogic, SwiftPotMaxStackFreeGameLogicController)

// Three windows on top of each other, the main one at the bottom. In the free game, pots stick in all windows that the player has bought.
class SwiftPotMaxStackMachineView : public BoughtWindowsMachineView {
public:
    bool IsValidComponent() override { return additionalReelParents.Count() == 2 && Base::IsValidComponent(); }

    void SetReelsSpinData() override {
        additionalReelsSymbols = StripsOfSet(AdditionalReelSet);
        Base::SetReelsSpinData();
    }

    // Sets the lights before it calls the base function, which may end the spin and so set them to Idle.
    void OnAllReelsStopped() override {
        if (HasWin()) SetMachineState(MachineStates::Win);
        LightPrizes();
        BaseSlotsMachineView::OnAllReelsStopped();
    }

    void OnResultRenderCompleted() override {
        SetMachineState(MachineStates::Idle);
        Base::OnResultRenderCompleted();
    }

    void StartFreeGameSequence() override {
        Base::StartFreeGameSequence();
        for (const auto& reel : ReelsInPlay()) reel->PopulateSticky(false);
        LightPrizes();
    }

    void ShowMode(MachineMode mode) override {
        for (const auto& reel : ReelsInPlay()) {
            if (mode == MachineMode::Base) reel->Covers().Release();
            else if (IsResuming()) reel->PopulateSticky(true);
            reel->ToggleReelSymbolsVisual(mode == MachineMode::Free);
        }
        LightPrizes();
    }

    void SwitchToStandardGame() override {
        ToggleAllSymbolsAnimations(false);
        SetMachineState(MachineStates::Idle);
        Base::SwitchToStandardGame();
    }

    List<Ref<SwiftPotMaxStackReelView>> ReelsInPlay() const {
        List<Ref<SwiftPotMaxStackReelView>> inPlay;
        for (int window = Windows::Main; window < ExtraWindows().Count() && IsWindowEnabled(window); ++window)
            for (const auto& reel : ReelsOf(window)) inPlay.Add(Cast<SwiftPotMaxStackReelView>(reel));
        return inPlay;
    }

    // How many pots stick in each window that is in play, the main one first.
    List<int> PotsByWindow() const {
        List<int> pots;
        for (int window = Windows::Main; window < ExtraWindows().Count() && IsWindowEnabled(window); ++window) {
            int& count = pots.Add(0);
            for (const auto& reel : ReelsOf(window)) count += reel->Covers().Views().Count();
        }
        return pots;
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        for (const auto& set : {topLeftLightSetAnimators, topMiddleLightSetAnimators, topRightLightSetAnimators})
            lights.Add(set, Lights::StateNames, Lights::Reach::OnlyActive);
        for (const auto& set : {bottomReelDividerAnimators, middleReelDividerAnimators, topReelDividerAnimators})
            AddDividers(set, Lights::StateNames, Lights::Reach::OnlyActive);
    }

    ReelViews SetupAdditionalMachineReels(int, Ref<SceneObject> parent) override {
        List<Ptr<SlotReelVO>> rows;
        for (int reel = 1; reel <= NumberOfReels(); ++reel)
            rows.Add(GameEngine::GetVO<SlotReelVO>(OwnSetting("AdditionalReelVOIdPrefix") + ToText(reel)));
        return CreateReels(rows, StripsOfSet(AdditionalReelSet), parent);
    }

    const ReelStrips& StopStrips(int) const override { return additionalReelsSymbols; }
    bool HasWin() const override { return HasJackpotWins() || Data()->AccumulatedWinnings > 0; }

private:
    static constexpr int AdditionalReelSet = 1, LeastPots = 3;

    // At the end of the free game, each window pays a prize for the number of its pots. Lights the prizes for the pots that have landed so
    // far.
    void LightPrizes() {
        const List<int> pots = PotsByWindow();
        for (int prize = 0; prize < prizeAnimators.Count(); ++prize)
            prizeAnimators[prize]->SetBoolIfActive("IsReached", pots.Contains(LeastPots + prize));
    }

    ReelStrips additionalReelsSymbols;

    // The signs of the prizes that the free game can pay for the pots in a window. The first one takes the fewest pots.
    List<Ref<Animator>> prizeAnimators;

    List<Ref<Animator>> topLeftLightSetAnimators, topMiddleLightSetAnimators, topRightLightSetAnimators;
    List<Ref<Animator>> bottomReelDividerAnimators, middleReelDividerAnimators, topReelDividerAnimators;

    OPTIONAL(topLeftLightSetAnimators, topMiddleLightSetAnimators, topRightLightSetAnimators, bottomReelDividerAnimators,
             middleReelDividerAnimators, topReelDividerAnimators)
    FIELDS(SwiftPotMaxStackMachineView, BoughtWindowsMachineView, prizeAnimators, topLeftLightSetAnimators, topMiddleLightSetAnimators,
           topRightLightSetAnimators, bottomReelDividerAnimators, middleReelDividerAnimators, topReelDividerAnimators)
};

// Highlights the winning lines in the base game. The free game has none, so there it highlights the pots when they are paid at the end.
class SwiftPotMaxStackResultsRenderer : public WindowsResultsRenderer {
public:
    SlotPayResults CurrentPayResult() const override { return Machine().IsInFreeGame() ? SlotPayResults() : Base::CurrentPayResult(); }

    void HighlightAllWinningSymbols(bool playSounds) override {
        if (!Machine().IsInFreeGame()) Base::HighlightAllWinningSymbols(playSounds);
        else if (HasWins()) ToggleJackpotSymbols(true, true, playSounds);
    }

protected:
    // At the end of the free game, waits until the last pots have landed, then highlights all pots, and only then announces the win.
    void ExecutePreHighlightAll() override {
        if (!Machine().IsInFreeGame() || !HasWins()) return Base::ExecutePreHighlightAll();
        CallAfter(LandingSeconds, ForThisStep({this, [this] { HighlightAllWinningSymbols(true); }}));
        CallAfter(LandingSeconds + ShineSeconds, ForThisStep({this, [this] {
                                                                  if (Machine().HasJackpotWins()) CallJackpot();
                                                                  Advance();
                                                              }}));
    }

    void ExecuteHighlightAllWinningSymbols() override {
        if (Machine().IsInFreeGame()) Advance();
        else Base::ExecuteHighlightAllWinningSymbols();
    }

    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override {
        const auto pot = GameEngine::GetVO<SlotSymbolVO>(Machine().OwnSetting("SwiftPotSymbolId"));
        for (const auto& reel : static_cast<SwiftPotMaxStackMachineView&>(Machine()).ReelsInPlay())
            for (const auto& view : reel->GetDisplayedSymbols(pot)) {
                view->ToggleAnimation(isAnimated);
                view->ToggleHighlight(showHighlight);
            }
        if (isAnimated && playAudio) PlayJackpotSounds(pot->SymbolSoundId);
    }

private:
    static constexpr float LandingSeconds = 0.4f, ShineSeconds = 0.9f;

    // Announces the jackpot over the window with the most pots, which has won it.
    void CallJackpot() {
        const List<int> pots = static_cast<SwiftPotMaxStackMachineView&>(Machine()).PotsByWindow();
        const int fullest = Windows::Main + pots.IndexOf(std::ranges::max(pots));
        CallOutView::Of(Machine())->Tell(CallOfWonJackpot(Machine()), Machine().ReelsOf(fullest)[1]->GetImageWorldRect(1).Center());
    }

    FIELDS(SwiftPotMaxStackResultsRenderer, WindowsResultsRenderer)
};

COMPONENT(SwiftPotMaxStackMachineView)
COMPONENT(SwiftPotMaxStackResultsRenderer)

PLAIN_VIEW(SwiftPotMaxStackFreeIntroSequence, BaseFreeGameIntroSequenceView)
PLAIN_VIEW(SwiftPotMaxStackFreeOutroSequence, BaseFreeGameOutroSequenceView)

}
