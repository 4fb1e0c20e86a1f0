#pragma once
#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "game/slots/reels/BaseReelView.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// A grid in which every cell is a reel of its own, one symbol high. Cells are listed column by column, each from the top, like the indices
// in a respin's reply. `CellView` must be a reel with Populate(row, column, machine), IndependentCol, IndependentRow and MatchSymbol(id).
template <class CellView> class CellGrid {
public:
    using CellViews = List<Ref<CellView>>;

    // The cells that spin: those from `Build`, then those that `Grow` has added.
    const CellViews& Cells() const { return cells; }
    const List<Ref<BaseReelView>>& Reels() const { return reels; }
    const CellViews& OwnCells() const { return own; }
    bool IsBuilt() const { return !own.IsEmpty(); }
    static Rules::Cell PlaceOf(const CellView& cell) { return {cell.IndependentCol(), cell.IndependentRow()}; }
    // The cell with that column and row; null if there is none. Cells that `Grow` has added aren't found.
    Ref<CellView> At(Rules::Cell place) const {
        return own.Find([&](const Ref<CellView>& cell) { return PlaceOf(*cell) == place; });
    }

    // Makes all cells anew, as many in each column as `rows` says. The layout of `container` places them.
    void Build(const List<int>& rows, const Template& cellTemplate, const Ref<SceneObject>& container,
               const Ref<BaseSlotsMachineView>& machine, std::string_view name = "SingleReelContainer") {
        container->RemoveAllChildren();
        own.Clear();
        for (int col = 0; col < rows.Count(); ++col)
            for (int row = 0; row < rows[col]; ++row) {
                // Creates the cell outside `container`, and moves it there afterwards. If `container` is hidden, a cell created inside
                // would be set up only when it is first shown, and would lose its symbols then.
                const Ref<CellView> cell = cellTemplate.Instantiate<CellView>(nullptr);
                cell->OwnerSceneObject().SetName(Format("{0}_c{1}_r{2}", name, col, row));
                cell->OwnerSceneObject().SetParentAndResetTransform(container);
                cell->Populate(row, col, machine);
                own.Add(cell);
            }
        Shrink();
    }

    // Adds the cells of another grid, which then spin together with these. Match and SetResults still have to be called on that grid, too.
    void Grow(const CellViews& more) {
        for (const Ref<CellView>& cell : more) {
            if (cells.Contains(cell)) continue;
            cells.Add(cell);
            reels.Add(cell);
        }
    }

    // Removes the cells that `Grow` has added.
    void Shrink() {
        cells.Clear();
        reels.Clear();
        Grow(own);
    }

    void Match(const List<Rules::Cell>& held, const std::string& heldId, const Delegate<std::string()>& filler) const {
        for (const Ref<CellView>& cell : own) cell->MatchSymbol(held.Contains(PlaceOf(*cell)) ? heldId : filler());
    }

    // Tells each spinning cell at which index of its strip to stop. A cell that is missing in `indices` stops at 0, so that the spin ends.
    void SetResults(const List<int>& indices) const {
        for (int i = 0; i < own.Count(); ++i)
            if (own[i]->IsSpinning()) own[i]->SetSpinResult(indices.At(i), {});
    }

    // Puts the symbol `idOf(cell)` in each cell's place on the ordinary reels, then calls `dress(cell, view)` with the new symbol's view.
    template <class IdOf, class Dress>
    static void CopyBack(const CellViews& from, const List<Ref<BaseReelView>>& columns, IdOf idOf, Dress dress) {
        for (const Ref<CellView>& cell : from) {
            const Ref<BaseReelView> reel = columns.At(cell->IndependentCol());
            if (!reel || cell->IndependentRow() >= reel->NumberOfDisplayedSymbols()) continue;
            if (const auto view = reel->SwapSymbol(cell->IndependentRow() + reel->BufferSize() / 2, idOf(cell), true)) dress(cell, view);
        }
    }

private:
    CellViews own, cells;
    List<Ref<BaseReelView>> reels;
};

}
