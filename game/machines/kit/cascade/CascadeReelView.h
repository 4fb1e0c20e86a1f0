#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// A reel whose symbols can burst and fall. The falling symbols are temporary stand-ins in `extraSymbolsMasked`; the reel's own views stay
// in their rows.
class CascadeReelView : public BaseReelView {
public:
    // Shows the symbol `explosionSymbolId` in that row until `SwapBlownUpSymbols` is called.
    void BlowUp(int row, std::string_view explosionSymbolId);

    // For each row that gets another symbol, makes a temporary view of that symbol at the height from which it falls. `indices` says for
    // each row which position of the strip it will show.
    void PopulateExtraSymbolsContainer(const List<int>& indices);
    // Lets the stand-ins, which show the falling symbols, drop into their rows.
    void DropExtraSymbols(float seconds);
    // Removes the temporary views that have fallen, and shows the new symbols in the reel's own views.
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
