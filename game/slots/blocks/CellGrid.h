#pragma once
#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "game/slots/reels/BaseReelView.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// A window in which every cell is a reel of its own, one symbol high. Cells count column by column, each from the top, as the indices of a
// respin's reply do. `CellView` is a reel with Populate(row, column, machine), IndependentCol, IndependentRow and MatchSymbol(id).
template <class CellView> class CellGrid {
public:
    const List<Ref<CellView>>& Cells() const { return cells; }
    // The same, as a machine's Reels.
    const List<Ref<IReelView>>& Reels() const { return reels; }
    bool IsBuilt() const { return !cells.IsEmpty(); }
    static Rules::Cell PlaceOf(const CellView& cell) { return {cell.IndependentCol(), cell.IndependentRow()}; }

    // `rows` has the height of each column. The container lays the cells out.
    void Build(const List<int>& rows, const Template& cellTemplate, const Ref<SceneObject>& container,
               const Ref<BaseSlotsMachineView>& machine) {
        container->RemoveAllChildren();
        for (int col = 0; col < rows.Count(); ++col)
            for (int row = 0; row < rows[col]; ++row) {
                // Outside the container, which may be hidden: a reel that wakes drops the symbols it has.
                const Ref<CellView> cell = cellTemplate.Instantiate<CellView>(nullptr);
                cell->OwnerSceneObject().SetName(Format("SingleReelContainer_c{0}_r{1}", col, row));
                cell->OwnerSceneObject().SetParentAndResetTransform(container);
                cell->Populate(row, col, machine);
                cells.Add(cell);
                reels.Add(cell);
            }
    }

    void Match(const List<Rules::Cell>& held, const std::string& heldId, const Delegate<std::string()>& filler) const {
        for (const Ref<CellView>& cell : cells) cell->MatchSymbol(held.Contains(PlaceOf(*cell)) ? heldId : filler());
    }

    // Gives each turning cell its strip position. One that the reply has forgotten lands on the first, so that the spin still ends.
    void SetResults(const List<int>& indices, const ReelStrip& strip) const {
        for (int i = 0; i < cells.Count(); ++i)
            if (cells[i]->IsSpinning()) cells[i]->SetSpinResult(indices.At(i), strip);
    }

    // Puts the symbol `idOf(cell)` in each cell's place on the ordinary reels, then calls `dress(cell, view)` with its view there.
    template <class IdOf, class Dress> void CopyBack(const List<Ref<IReelView>>& columns, IdOf idOf, Dress dress) const {
        for (const Ref<CellView>& cell : cells) {
            const Ref<IReelView> reel = columns.At(cell->IndependentCol());
            if (!reel || cell->IndependentRow() >= reel->NumberOfDisplayedSymbols()) continue;
            if (const auto view = reel->SwapSymbol(cell->IndependentRow() + reel->BufferSize() / 2, idOf(cell), true)) dress(cell, view);
        }
    }

private:
    List<Ref<CellView>> cells;
    List<Ref<IReelView>> reels;
};

}
