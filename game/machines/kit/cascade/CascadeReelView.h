#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// A reel whose symbols can burst and fall. What falls are stand-ins in a container of their own; the reel's views stay in their rows.
class CascadeReelView : public BaseReelView {
public:
    // Shows the explosion in that row until the next swap.
    void BlowUp(int row, std::string_view explosionSymbolId);

    // `indices` are the strip positions after the step. Each changed row gets a stand-in, placed where its symbol comes from.
    void PopulateExtraSymbolsContainer(const List<int>& indices);
    // Shows the stand-ins in place of the symbols that fall, and lets them drop into their rows.
    void DropExtraSymbols(float seconds);
    // Lets the reel's own views take over again.
    void SwapBlownUpSymbols(const List<int>& indices);

protected:
    Ref<SceneObject> extraSymbolsMasked;

private:
    void ClearExtraSymbols();
    Ref<BaseReelSymbolComponent> SwapRow(int row, std::string_view symbolId) { return SwapSymbol(row + BufferSize() / 2, symbolId, true); }

    List<int> blownUpRows;
    SymbolViews currentExtraSymbolsList, currentFallingSymbolsList;
    Sequence drop;

    FIELDS(CascadeReelView, BaseReelView, extraSymbolsMasked)
};

}
