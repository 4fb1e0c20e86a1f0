#pragma once
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane {

namespace Backend {

struct DialSlotDataSTO : BaseSlotDataSTO {
    // Empty unless the spin has won the wheel.
    std::string WedgeInfoVOId;

    FIELDS(DialSlotDataSTO, BaseSlotDataSTO, WedgeInfoVOId)
};

}

// A three-reel machine whose wheel opens inside the results. Until the wheel has been shown it passes for a free game, which rings the
// bell.
class DialMachineView : public BaseSlotsMachineView {
public:
    // A jackpot's wedge is lit for so long before its celebration covers the wheel.
    static constexpr float WheelCloseSeconds = 2, JackpotLookSeconds = 1.5f;

    bool IsFreeGameTriggered() const override { return wonWheelSpin; }
    void StartFreeGameSequence() override {}
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnResultRenderCompleted() override;

    // Holds the machine for the wheel's show; `goOn` is what the results do after it.
    void StartWheel(Delegate<void()> goOn);

protected:
    // Whether the reply has a wheel that can be shown; one that cannot is logged, and its prize counted like any win.
    virtual bool ReadWheel();
    // Shows the wheel, and ends with OnWheelStopped.
    virtual void ShowWheel() = 0;
    void OnWheelStopped();
    const std::string& WonWedgeId() const { return Data<DialSlotDataSTO>()->WedgeInfoVOId; }

    bool wonWheelSpin = false;
    Ref<CreditWheelView> wheelView;

private:
    Delegate<void()> afterWheel;
    bool isWheelDisplayed = false;

    FIELDS(DialMachineView, BaseSlotsMachineView, wheelView)
};

// Lights the symbols that have won the wheel.
class DialResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool HasWins() const override { return IsWheelDue() || Base::HasWins(); }
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    virtual bool IsWheelSymbol(const BaseReelSymbolComponent& symbol, int /*row*/) const { return symbol.IsScatterSymbol(); }

    DialMachineView& Machine() const { return *Cast<DialMachineView>(parentMachineView); }
    bool IsWheelDue() const { return parentMachineView->IsFreeGameTriggered(); }

    FIELDS(DialResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
