#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/WheelSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A message about the wheel. It says that the player may now turn it or, if the message has a `winningsText`, how much it has paid.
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
    // How long the message stays if the player doesn't close it: if true, for `GenericAutoDismissMS`, otherwise for `ShortAutoDismissMS`,
    // which is shorter.
    bool staysLong = false;

    OPTIONAL(winningsText)
    FIELDS(WheelMessageView, BaseSlotGameUISequenceView, additionalSpinsAnimator, winningsText, staysLong)
};

// A machine with a wheel beside its reels. If a spin of the base game wins the wheel, the player starts it. The prize is already paid when
// the reels stop, but the spin's wins are shown only after the wheel. The settings, with the machine's title before them, are
// "NumberOfWheelSpins", "WheelSpinTime", "AutomaticWheelStartTime", "WheelLoopSoundId" and "WheelWinSoundId".
class WheelMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;

    // Whether the last spin has won a turn of the wheel. False if the wheel lacks the wedge that the reply names.
    bool WheelWon() const { return wheelView->Has(WonWedgeId()); }

protected:
    // The id of the wedge that the last spin has won. Empty if it hasn't won the wheel.
    std::string WonWedgeId() const { return Data<WheelSlotDataSTO>() ? Data<WheelSlotDataSTO>()->WheelWedgeVoId : ""; }
    virtual void PopulateWheel() = 0;
    virtual void HighlightWheelSymbols() { ResultsRenderer()->CelebrateFeature(); }
    virtual void ToggleWheelButton(bool isUsable);
    // Gives the wheel a wedge for each row of the table. Returns the rows in the order of the wedges.
    template <class Row> List<Ptr<Row>> LayWheel() {
        auto rows = GameEngine::GetVOList<Row>();
        rows.Sort([](const auto& a, const auto& b) { return a->Index < b->Index; });
        wheelView->Lay(rows);
        return rows;
    }

    Ref<Wheel> wheelView;

private:
    Routine ShowWheel(Delegate<void()> showResults);
    // Waits until the player presses the wheel's button or the spin button. With auto spins, goes on after a while without him.
    Routine AwaitPress();
    Routine TurnWheel();
    void ToggleWheelStage(bool isForward);

    Ref<WheelMessageView> wheelIntroView, wheelOutroView;
    Ref<Button> wheelSpinButton;
    Ref<SceneObject> reelDimmer;
    // This animator must have the bool "IsForward", which is true while the wheel stands over the reels.
    Ref<Animator> wheelStage;

    FIELDS(WheelMachineView, BaseSlotsMachineView, wheelView, wheelIntroView, wheelOutroView, wheelSpinButton, reelDimmer, wheelStage)
};

// Shows the results of a machine with a wheel. `CheckMatchWinLine` already shows the winning lines while the wheel's prize is still being
// counted.
class WheelResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void CheckMatchWinLine();

protected:
    // Whether all listed wins pay coins. The symbols that win the wheel are listed as a win, too, but pay nothing.
    bool DoesEachWinPay() const {
        return CurrentPayResult().All([](const Ptr<SlotPayResult>& result) { return result->FinalPay > 0; });
    }

    FIELDS(WheelResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// Highlights the wins of a machine with a single line. Some symbols also win without filling the line (`IsCustomPay`), such as cherries.
// Then only the symbols that belong to the win are highlighted (`IsLit`).
class CustomPayResultsRenderer : public WheelResultsRenderer {
public:
    void OnSpinStopped() override;
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    virtual bool IsCustomPay(std::string_view matchSymbol) const = 0;
    virtual bool IsLit(const SlotPayResult& win, int reel) const;

private:
    bool isCustomPaySymbolHighlighted = false;

    FIELDS(CustomPayResultsRenderer, WheelResultsRenderer)
};

}
