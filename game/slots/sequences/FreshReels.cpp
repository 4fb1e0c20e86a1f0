#include "game/slots/sequences/FreshReels.h"

#include "game/slots/blocks/StickyMap.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

namespace {

void ClearWin(const BaseSlotsMachineView& machine) {
    machine.ResultsRenderer()->ClearResults();
    for (const auto& reel : machine.Reels()) reel->ToggleAllSymbolsAnimations(false);
}

void ShowStartFace(const BaseSlotsMachineView& machine) {
    const List<int> face = machine.GetNonWinGroup();
    if (face.IsEmpty()) return;
    const auto& logic = *machine.BaseGameLogicController();
    const SlotsConfigVO& config = *logic.SlotsConfigVO();
    const ReelStrips strips = logic.GetPositionReelsSymbols(config.ReelSetsVOs().First()->Id);
    for (const auto& reel : ReelViews(machine.Reels()))
        if (const int number = reel->ReelNumber(); config.ReelsVOs().At(number) == reel->ReelVO() && strips.HasIndex(number))
            reel->SetReelDisplayedSymbols(face.At(number, -1), strips[number]);
}

}

// Shows on the reels what the player saw at the end of the last spin, with the symbols that changed after the reels had stopped, such as
// those that turned wild.
void ShowLastFace(const BaseSlotsMachineView& machine) {
    auto& logic = *machine.ActiveController();
    const auto record = logic.CurrentSpinData();
    const ReelViews reels =
        machine.Reels().Where([&](const auto& reel) { return logic.SlotsConfigVO()->ReelsVOs().Contains(reel->ReelVO()); });
    const auto picture = logic.SlotFace();
    // a respin's result lists cells and not reels, so it can't be shown here
    if (record->ResultIndices.Count() != logic.NumberOfReels()) return ShowStartFace(machine);
    logic.RefreshCurrentReelsSymbols(record, true);
    for (const auto& reel : reels) {
        const int number = reel->ReelNumber();
        reel->SetReelDisplayedSymbols(record->ResultIndices.At(number, -1), logic.CurrentReelsSymbols()[number]);
        const List<std::string> ids = picture.At(number);
        for (int row = 0; row < std::min(ids.Count(), reel->NumberOfDisplayedSymbols()); ++row)
            if (!reel->Covers().At(row)) reel->SwapSymbol(row + reel->BufferSize() / 2, ids[row], true);
        reel->ToggleAllSymbolsAnimations(false); // some start their animation as soon as they are shown
    }
}

void EndOldWin(BaseSlotsMachineView& machine) {
    ClearWin(machine);
    if (machine.IsInStandardGame() || !machine.FreeGameLogicController()->IsFirstSpin()) return;
    const auto played = machine.ActiveController();
    const auto baseLogic = machine.BaseGameLogicController();
    // The reels show the result of the spin that has won the feature. If both logics have the same record, the feature's has replaced the
    // base game's, and that result is no longer known. Then the reels show the symbols with which the machine opens.
    const bool isRecordReplaced = baseLogic->CurrentSpinData() == played->CurrentSpinData();
    const auto show = [&machine, isRecordReplaced] {
        StickyMap(machine.Reels()).Release();
        machine.ShowCurrentMode();
        if (isRecordReplaced) ShowStartFace(machine);
        else ShowLastFace(machine);
    };
    machine.AsBaseGame({&machine, show});
}

void FreshenReels(BaseSlotsMachineView& machine) {
    ClearWin(machine);
    const auto veil = StageVeil::Of(machine);
    if (!veil || !veil->KeepsSymbols()) ShowStartFace(machine);
    machine.ShowCurrentMode();
}

}
