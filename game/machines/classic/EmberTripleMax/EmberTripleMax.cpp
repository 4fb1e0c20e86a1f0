/*
 * Runs a machine with two windows of reels on the client, and shows a prize for the wilds of both
 * together. The logic loads the strips of the top window in `Init`, and the machine view passes
 * them on through `StopStrips`. Each window has its own set of lights, since one can win while the
 * other doesn't. The results renderer takes the number of wilds and the extra pay from the spin's
 * record, shows them on a label, and hides it when the highlights are cleared.
 */
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSettings.h"
#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSlotDataSTO.h"
#include "game/machines/kit/GraphicSwap.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::EmberTripleMax {

namespace EmberTripleMaxConstants {
// From 3 wilds on, the prize is shown and reported to analytics. From 5 on, a call-out tells of
// them too, so 4 wilds bring only the label.
constexpr int MIN_WILD_SYMBOL_COUNT = 3, MANY_WILDS = 5;
}

// The logic of two windows of reels, one above the other. The reply covers both. `additionalReelSymbols` are the strips of the top one.
class EmberTripleMaxBaseGameLogicController : public WithWindows<BaseGameLogicController> {
public:
    using WithWindows::WithWindows;

    void Init() override {
        WithWindows::Init();
        additionalReelSymbols = GetPositionReelsSymbols(GameSettings().EmberTripleMaxAdditionalReelSetIdsStr());
    }
    const ReelStrips& AdditionalReelSymbols() const { return additionalReelSymbols; }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<EmberTripleMaxSlotDataSTO>();
        const std::string& wilds = GameSettings().EmberTripleMaxAnalysisExtraParamStr();
        // Falls back to the base's parameter if there is no reply yet, if fewer than three wilds
        // have landed, or if the setting holds no format text.
        if (!data || data->TotalWildSymbol < EmberTripleMaxConstants::MIN_WILD_SYMBOL_COUNT || wilds.empty())
            return WithWindows::ExtraAnalyticsParam();
        return Format(wilds, data->TotalWildSymbol, data->TotalAdditionalPay);
    }

private:
    ReelStrips additionalReelSymbols;
};

MACHINE(EmberTripleMax, EmberTripleMaxBaseGameLogicController)

// Two windows of reels, one above the other. Each has its own strips, lights and fires.
class EmberTripleMaxMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override {
        return topMachinePinLightAndDividerAnimators.Count() == 10 && bottomMachinePinLightAndDividerAnimators.Count() == 10 &&
               topMachineFireSkeletons.Count() == 4 && bottomMachineFireSkeletons.Count() == 4 && additionalReelParents.Count() == 1 &&
               Base::IsValidComponent();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        // The names stand for idle, spin and win, in this order. A spin uses the idle trigger
        // again, so these animators get no trigger of their own while the reels turn.
        constexpr Lights::Names triggers{"Idle", "Idle", "Win"};
        lights.Add(bottomMachineFireSkeletons, Lights::StateNames, false);
        lights.Add(bottomMachinePinLightAndDividerAnimators, triggers);
        topLights.Add(topMachineFireSkeletons, Lights::StateNames, false);
        topLights.Add(topMachinePinLightAndDividerAnimators, triggers);
    }

    ReelViews SetupAdditionalMachineReels(int, Ref<SceneObject> parent) override {
        // The window's number isn't needed, as `IsValidComponent` allows only one additional
        // parent. Its reels use strip set 1.
        return CreateReels(ActiveSlotsConfigVO()->ReelsVOs(), StripsOfSet(1), parent,
                           GameSettings().EmberTripleMaxAdditionalReelTemplateId());
    }
    const ReelStrips& StopStrips(int) const override {
        // The cast relies on `MACHINE` above, which registers this class as the machine's logic.
        return Cast<EmberTripleMaxBaseGameLogicController>(BaseGameLogicController())->AdditionalReelSymbols();
    }

    // Whether the bottom window has won. The top window has lights of its own, so its wins mustn't light those of the bottom one.
    bool HasWin() const override { return HasWinIn(Windows::Main); }

    void SetMachineState(MachineStates state) override {
        using enum MachineStates;
        // Returns before the lights of either window change, so that the two stay in step.
        if (AreLightsStill()) return;
        Base::SetMachineState(state);
        const auto data = Data<EmberTripleMaxSlotDataSTO>();
        // Looks at the top window's own pays instead of the state alone. If only the bottom window
        // wins, the state may be a win, but the top lights stay idle. They are idle as well if
        // there is no reply yet.
        topLights.Show(state == Spin ? Spin : data && data->HasListedPays(0) ? Win : Idle);
    }

private:
    // The lights of the top window. The inherited `lights` belong to the bottom one and follow
    // `HasWin`, while these are set in `SetMachineState`.
    Lights topLights;

    List<Ref<Animator>> topMachinePinLightAndDividerAnimators, bottomMachinePinLightAndDividerAnimators;
    List<Ref<Skeleton4AnimationControllerComponent>> topMachineFireSkeletons, bottomMachineFireSkeletons;

    FIELDS(EmberTripleMaxMachineView, WindowsMachineView, topMachinePinLightAndDividerAnimators, bottomMachinePinLightAndDividerAnimators,
           topMachineFireSkeletons, bottomMachineFireSkeletons)
};

// Three or more wilds pay wherever they lie. Highlights them together with the winning lines, and shows what they pay.
class EmberTripleMaxResultsRenderer : public WindowsResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        const auto record = Machine().Data<EmberTripleMaxSlotDataSTO>();
        if (record->TotalWildSymbol < EmberTripleMaxConstants::MIN_WILD_SYMBOL_COUNT) return;
        for (const auto& reel : CurrentReels())
            for (const auto& symbol : reel->GetDisplayedSymbols(Machine().ActiveSlotsConfigVO()->WildSymbolsVOs().First())) {
                symbol->ToggleHighlight(true);
                symbol->ToggleAnimation(true);
            }
        // The text is set before the label's object is switched on, so that the prize of an
        // earlier spin doesn't appear.
        wildPrizeText->SetText(
            Format(GetLocalizedString("EmberTripleMaxWildsPay"), record->TotalWildSymbol, FormatCount(record->TotalAdditionalPay)));
        wildPrize->SetActive(true);
    }

    void ClearAllSymbolsHighlights() override {
        Base::ClearAllSymbolsHighlights();
        // Undoes what `HighlightAllWinningSymbols` has switched on. Without this, the prize would
        // stay on the screen after its symbols have gone dark.
        wildPrize->SetActive(false);
    }

protected:
    void ExecuteHighlightAllWinningSymbols() override {
        Base::ExecuteHighlightAllWinningSymbols();
        const int wilds = Machine().Data<EmberTripleMaxSlotDataSTO>()->TotalWildSymbol;
        if (wilds >= EmberTripleMaxConstants::MANY_WILDS)
            CallOutView::Of(Machine())->TellAfterALook(Format(GetLocalizedString("EmberTripleMaxWilds"), wilds));
    }

private:
    Ref<SceneObject> wildPrize;
    Ref<Label> wildPrizeText;

    FIELDS(EmberTripleMaxResultsRenderer, WindowsResultsRenderer, wildPrize, wildPrizeText)
};

COMPONENT(EmberTripleMaxMachineView)
COMPONENT(EmberTripleMaxResultsRenderer)

PLAIN_VIEW(EmberTripleMaxReelView, GraphicSwapReelView)

}
