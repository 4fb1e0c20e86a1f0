#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// A cell of a respin grid that the player can pick as a stop, on which a symbol is worth more. The StopPicker of its machine leads it.
class StopCellView : public BaseRespinIndependentReelView {
public:
    bool IsPicked() const { return isPicked; }
    // While it is available, a tap calls `onTap`.
    void SetReelAvailable(bool isAvailable, Delegate<void()> onTap = {});
    void SetReelSelected(bool isSelected);
    void SetReelMatched(bool isMatched);
    void SetMultiplierTextVisible(bool isVisible) { multiplierTextAnimator->SetBool("IsVisible", isVisible); }
    void SetButtonInteractability(bool isInteractable);

    void Spin(int result = -1, const ReelStrip& reelSymbolsSet = {}, int extendTimeByMS = 0, std::string_view stopSoundId = {}) override;

protected:
    void OnBounceDownComplete() override;
    void OnBounceSequenceDone() override;

private:
    void MarkMatch();

    bool isPicked = false, hasTurned = false;

    Ref<Button> selectionButton;
    Ref<Animator> selectionFrameAnimator, multiplierTextAnimator;
    // Whether a match is marked as its symbol hits the ground, always with its sound. Else it is marked once the cell rests, and heard only
    // if the symbol is new.
    bool marksOnImpact = false;

    FIELDS(StopCellView, BaseRespinIndependentReelView, selectionButton, selectionFrameAnimator, multiplierTextAnimator, marksOnImpact)
};

// The choice of stops before the respins, and what becomes of them. A plain member of its machine's view. It plays the machine's settings
// `MultiplierSelectionSoundId`, `MultiplierSingleSoundId` and `MultiplierRevealSoundId`, if there are any.
class StopPicker : public Object {
public:
    explicit StopPicker(BaseRespinMachineView& machine) : machine(machine) {}

    // Offers the free cells in play. `done` comes with the last of `count` picks, and at once when there is nothing to pick; until then a
    // second tap takes a pick back. `tellLeft` hears how many are still to be picked, at first and after every tap.
    void Open(int count, Delegate<void()> done, Delegate<void(int)> tellLeft = {});
    // Shows picks that were made before a resume: for each grid its cells.
    void Restore(const List<List<Cell>>& stops);
    // The picks in cell order, however they were made: "0@1,3@2&1@1" with a pick on a second grid.
    std::string PicksAsText(Rules::CellText::Form form) const;
    // Call it after each respin, with the base step. Once every stop holds a symbol, all cells show the multiplier, and the sign tells so
    // before the next respin, or before the end of the last one.
    void DetectMatches(SceneObject& sign, Delegate<void()> next);
    // Whether the cell's symbol is worth more by the last reply, also while the reels still turn.
    bool Multiplies(const StopCellView& cell) const { return cell.IsPicked() || HoldsAll(); }
    // Call it at the end of the respins.
    void Close();

private:
    using StopCells = List<Ref<StopCellView>>;

    StopCells Cells() const;
    StopCells Picks() const;
    void OnTapped(StopCellView& cell);
    void TellLeft() const;
    bool HoldsAll() const;
    // Shows the multiplier on all cells once every stop holds a symbol. Returns whether that has just come about.
    bool MatchAll();

    BaseRespinMachineView& machine;
    int count = 0;
    bool areAllMatched = false;
    Delegate<void()> onDone;
    Delegate<void(int)> tellLeft;
};

// Multiplies each symbol that a stop makes worth more, before it is collected.
class StopsCompletedSequenceView : public BaseRespinCompletedSequenceView {
protected:
    virtual bool IsMultiplied(const StopCellView& cell) const = 0;
    // The value that such a symbol shows from then on. Here: what the cell pays.
    virtual std::int64_t MultipliedValue(const StopCellView& cell) const { return GetCurrentSymbolValue(cell); }
    void PlayNextCollection() override;

private:
    TweenStepSequencer sequence;

    FIELDS(StopsCompletedSequenceView, BaseRespinCompletedSequenceView)
};

}
