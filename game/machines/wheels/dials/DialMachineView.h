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

// A three-reel machine whose wheel is shown among the spin's results. Until then `IsFreeGameTriggered` is true, so that a feature's bell
// rings.
class DialMachineView : public BaseSlotsMachineView {
public:
    // How long the wheel stays once it has shown coins, and how long a jackpot's wedge is lit before the jackpot's celebration covers the
    // wheel.
    static constexpr float WheelCloseSeconds = 2, JackpotLookSeconds = 1.5f;

    bool IsFreeGameTriggered() const override { return wonWheelSpin; }
    void StartFreeGameSequence() override {}
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnResultRenderCompleted() override;

    // Holds the machine while the wheel is shown. `goOn` then goes on with the results.
    void StartWheel(Delegate<void()> goOn);

protected:
    // Whether the reply has won the wheel. If the wheel lacks the won wedge, logs that and returns false: the prize is then counted like
    // any win.
    virtual bool ReadWheel();
    // Shows the wheel. Must call `OnWheelStopped` at the end.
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
