#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// A cell of a respin grid that the player can pick as a "stop": a symbol that lands there is worth more. The machine's `StopPicker`
// controls the cell.
class StopCellView : public BaseRespinIndependentReelView {
public:
    bool IsPicked() const { return isPicked; }
    // With `isAvailable`, a tap on the cell calls `onTap`.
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
    // When to mark a cell that the player has picked, if a symbol lands in it. If this is true, the cell is marked at once, before the
    // symbol bounces back. Otherwise it is marked when it has come to rest.
    bool marksOnImpact = false;

    FIELDS(StopCellView, BaseRespinIndependentReelView, selectionButton, selectionFrameAnimator, multiplierTextAnimator, marksOnImpact)
};

// Lets the player pick cells of the respin grid, called stops, on which symbols are worth more. Make it a member of the machine's view. Its
// sounds are the machine's settings `MultiplierSelectionSoundId`, `MultiplierSingleSoundId` and `MultiplierRevealSoundId`, which may be
// missing.
class StopPicker : public Object {
public:
    explicit StopPicker(BaseRespinMachineView& machine) : machine(machine) {}

    // Lets the player pick `count` free cells. Until the last pick, a second tap on a cell takes its pick back. Calls `done` after the last
    // pick, or at once if no cell is free. Calls `tellLeft` with the number of picks left, at the start and after each tap.
    void Open(int count, Delegate<void()> done, Delegate<void(int)> tellLeft = {});
    // Shows again which cells the player had picked before a restart. `stops` has a list of these cells for each grid.
    void Restore(const List<List<Cell>>& stops);
    // The cells that the player has picked, written in the given form, such as "0@1,3@2". The cells of a second grid follow after an "&".
    std::string PicksAsText(Rules::CellText::Form form) const;
    // Call this after each respin, with the machine's next action as `next`. When all cells that the player has picked hold symbols for the
    // first time, shows the multiplier on every cell, and `sign` for a moment. After the last respin, `next` waits for that.
    void DetectMatches(SceneObject& sign, Delegate<void()> next);
    // Whether the value of a symbol in that cell is multiplied. It is if the player has picked the cell, or if all cells that he has picked
    // hold symbols.
    bool Multiplies(const StopCellView& cell) const { return cell.IsPicked() || HoldsAll(); }
    // Forgets which cells the player has picked. Call it at the end of the respins.
    void Close();

private:
    using StopCells = List<Ref<StopCellView>>;

    StopCells Cells() const;
    StopCells Picks() const;
    void OnTapped(StopCellView& cell);
    void TellLeft() const;
    bool HoldsAll() const;
    // If every cell that the player has picked holds a symbol, symbols are worth more in all cells. Then this shows the multiplier on all
    // of them. Returns true only when it does so for the first time.
    bool MatchAll();

    BaseRespinMachineView& machine;
    int count = 0;
    bool areAllMatched = false;
    Delegate<void()> onDone;
    Delegate<void(int)> tellLeft;
};

// Adds up the values of the held symbols after the last respin, one by one. If a symbol is worth more because of the cells that the player
// has picked, it first shows its multiplied value.
class StopsCompletedSequenceView : public BaseRespinCompletedSequenceView {
protected:
    virtual bool IsMultiplied(const StopCellView& cell) const = 0;
    // The value that the symbol shows once it is multiplied. Override it if the reply's values aren't multiplied yet.
    virtual std::int64_t MultipliedValue(const StopCellView& cell) const { return GetCurrentSymbolValue(cell); }
    void PlayNextCollection() override;

private:
    TweenStepSequencer sequence;

    FIELDS(StopsCompletedSequenceView, BaseRespinCompletedSequenceView)
};

}
