#pragma once
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane {

namespace Backend {

struct DialSlotDataSTO : BaseSlotDataSTO {
    // The wedge at which the wheel stops. Empty if the spin hasn't won the wheel.
    std::string WedgeInfoVOId;

    FIELDS(DialSlotDataSTO, BaseSlotDataSTO, WedgeInfoVOId)
};

}

// A machine with three reels whose wheel turns while the spin's results are shown. A spin that has won the wheel counts as one that has won
// a free game (`IsFreeGameTriggered`), so the same bell rings.
class DialMachineView : public BaseSlotsMachineView {
public:
    // `WheelCloseSeconds` is how long the wheel stays after it has shown the coins that it has won. If it has won a jackpot, the player
    // sees the lit wedge for `JackpotLookSeconds`, before the jackpot's celebration covers the wheel.
    static constexpr float WheelCloseSeconds = 2, JackpotLookSeconds = 1.5f;

    bool IsFreeGameTriggered() const override { return wonWheelSpin; }
    void StartFreeGameSequence() override {}
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnResultRenderCompleted() override;

    // Shows the wheel. Until it has stopped, no other spin can start. Then calls `goOn`.
    void StartWheel(Delegate<void()> goOn);

protected:
    // Whether the spin has won the wheel. If the wheel lacks the wedge that the reply names, logs that and returns false. Then the player
    // gets the prize without seeing the wheel.
    virtual bool ReadWheel();
    // Shows the wheel. Must call `OnWheelStopped` at the end.
    virtual void ShowWheel() = 0;
    void OnWheelStopped();
    const std::string& WonWedgeId() const { return Data<DialSlotDataSTO>()->WedgeInfoVOId; }

    bool wonWheelSpin = false;
    Ref<CreditWheelView> wheelView;

private:
    Delegate<void()> afterWheel;

    FIELDS(DialMachineView, BaseSlotsMachineView, wheelView)
};

// Shows the wins. The symbols that have won the wheel are highlighted, too.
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
