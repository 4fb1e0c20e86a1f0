/*
 * Builds the reels of the extra windows, decides which state changes reach their dividers, and
 * highlights lines that have won a jackpot. Jackpot wins count the main window as 0, while the
 * views count the extra windows from 0, so the renderer has to convert the number.
 */
#include "game/machines/classic/GlintTowerMax/GlintTowerMachineView.h"

namespace Com::Velquor::Corvane {

ReelViews GlintTowerMachineView::SetupAdditionalMachineReels(int window, Ref<SceneObject> parent) {
    // Extra window 0 takes strip set 1, and extra window 1 takes set 2.
    return CreateReels(ActiveSlotsConfigVO()->ReelsVOs(), StripsOfSet(window + 1), parent);
}

bool GlintTowerMachineView::DividersFollow(int window, MachineStates state) const {
    // Idle reaches only the dividers of closed windows. Those of an open window follow each spin,
    // and any other state only if that window has won.
    if (state == MachineStates::Idle) return !IsWindowEnabled(window);
    return IsWindowEnabled(window) && (state == MachineStates::Spin || HasWinIn(window));
}

// Highlights the winning lines, and those that have won a jackpot. The reply lists these separately.
class GlintTowerResultsRenderer : public WindowsResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        CheckProgressivesWin();
    }

private:
    void CheckProgressivesWin() {
        for (const ProgressivesPayResultInfo& win : Machine().Data<GlintTowerSlotDataSTO>()->ProgressivesPayResultInfoList) {
            // A `BetIndex` of 2 means extra window 1. A number beyond the extra windows falls back
            // to the main one.
            const bool isExtra = win.BetIndex >= 1 && win.BetIndex <= Machine().ExtraWindows().Count();
            HighlightProgressivesWinLineSymbols(Machine().ReelsOf(isExtra ? win.BetIndex - 1 : Windows::Main), win.LineVOId);
        }
    }

    static void HighlightProgressivesWinLineSymbols(const ReelViews& reels, const std::string& lineVoId) {
        const auto line = GameEngine::GetVO<SlotLineVO>(lineVoId);
        if (!line) return;
        for (const auto& reel : reels) {
            // A reel that the line doesn't cover gets row -1, which `HasIndex` rejects, so it is
            // skipped.
            const int row = line->Reels.At(reel->ReelNumber(), -1);
            if (!reel->CurrentResultSymbols().HasIndex(row)) continue;
            reel->HighlightSymbol(row);
            reel->GetSymbolView(row)->ToggleAnimation(true);
        }
    }

    FIELDS(GlintTowerResultsRenderer, WindowsResultsRenderer)
};

COMPONENT(GlintTowerResultsRenderer)

}
