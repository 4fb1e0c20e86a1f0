#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/WheelSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A message over the machine. It tells that the wheel is won or, if it has `winningsText`, what the wheel has paid.
class WheelMessageView : public BaseSlotGameUISequenceView {
public:
    void Tell(Ref<BaseSlotsMachineView> owner, std::int64_t winnings, Delegate<void()> done);

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onComplete, nullptr)(); }

private:
    Delegate<void()> onComplete;

    Ref<Animator> additionalSpinsAnimator;
    Ref<Label> winningsText;
    // Whether the message stays for the usual time, not the short one.
    bool staysLong = false;

    OPTIONAL(winningsText)
    FIELDS(WheelMessageView, BaseSlotGameUISequenceView, additionalSpinsAnimator, winningsText, staysLong)
};

// A machine with a wheel beside its reels, which a spin of the standard game can win and the player starts. The prize is paid when the
// reels stop, but the spin's wins are shown only after the wheel. Its settings are the title and "NumberOfWheelSpins", "WheelSpinTime",
// "AutomaticWheelStartTime", "WheelLoopSoundId" and "WheelWinSoundId".
class WheelMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;

    // Whether the reply names a wedge that the wheel has.
    bool WheelWon() const { return wheelView->Has(WonWedgeId()); }

protected:
    // The wedge that the spin has won; empty for none.
    std::string WonWedgeId() const { return Data<WheelSlotDataSTO>() ? Data<WheelSlotDataSTO>()->WheelWedgeVoId : ""; }
    virtual void PopulateWheel() = 0;
    virtual void HighlightWheelSymbols() { ResultsRenderer()->CelebrateFeature(); }
    virtual void ToggleWheelButton(bool isUsable);
    // Fills the wheel with the wedges of its table. Returns the rows in the order of the wedges.
    template <class Row> List<Ptr<Row>> LayWheel() {
        auto rows = GameEngine::GetVOList<Row>();
        rows.Sort([](const auto& a, const auto& b) { return a->Index < b->Index; });
        wheelView->Lay(rows);
        return rows;
    }

    Ref<Wheel> wheelView;

private:
    Routine ShowWheel(Delegate<void()> showResults);
    // Waits until the player presses the wheel's button or the spin button. With auto spins the wheel starts by itself.
    Routine AwaitPress();
    Routine TurnWheel();
    void ToggleWheelStage(bool isForward);

    Ref<WheelMessageView> wheelIntroView, wheelOutroView;
    Ref<Button> wheelSpinButton;
    Ref<SceneObject> reelDimmer;
    // Has the bool "IsForward", which is true while the wheel is in front of the reels.
    Ref<Animator> wheelStage;

    FIELDS(WheelMachineView, BaseSlotsMachineView, wheelView, wheelIntroView, wheelOutroView, wheelSpinButton, reelDimmer, wheelStage)
};

// `CheckMatchWinLine` shows the winning lines while a wheel's prize is counted.
class WheelResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void CheckMatchWinLine();

protected:
    // False if one of the wins pays nothing, as is the case for a wheel's symbols.
    bool DoesEachWinPay() const {
        return CurrentPayResult().All([](const Ptr<SlotPayResult>& result) { return result->FinalPay > 0; });
    }

    FIELDS(WheelResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// For a machine with a single line. For some wins, highlights only the symbols that have won them, and only once.
class CustomPayResultsRenderer : public WheelResultsRenderer {
public:
    void OnSpinStopped() override;
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    virtual bool IsCustomPay(std::string_view matchSymbol) const = 0;
    virtual bool IsLit(const SlotPayResult& win, int reel) const = 0;

private:
    bool isCustomPaySymbolHighlighted = false;

    FIELDS(CustomPayResultsRenderer, WheelResultsRenderer)
};

}
