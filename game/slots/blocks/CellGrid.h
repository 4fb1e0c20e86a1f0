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
    using CellViews = List<Ref<CellView>>;

    // The cells that play: the grid's own, then those that it has grown by.
    const CellViews& Cells() const { return cells; }
    // The same cells, as a machine's reels.
    const List<Ref<IReelView>>& Reels() const { return reels; }
    const CellViews& OwnCells() const { return own; }
    bool IsBuilt() const { return !own.IsEmpty(); }
    static Rules::Cell PlaceOf(const CellView& cell) { return {cell.IndependentCol(), cell.IndependentRow()}; }
    // One of the grid's own cells, or none.
    Ref<CellView> At(Rules::Cell place) const {
        return own.Find([&](const Ref<CellView>& cell) { return PlaceOf(*cell) == place; });
    }

    // `rows` has the height of each column. The container lays the cells out.
    void Build(const List<int>& rows, const Template& cellTemplate, const Ref<SceneObject>& container,
               const Ref<BaseSlotsMachineView>& machine, std::string_view name = "SingleReelContainer") {
        container->RemoveAllChildren();
        own.Clear();
        for (int col = 0; col < rows.Count(); ++col)
            for (int row = 0; row < rows[col]; ++row) {
                // Makes the cell outside the container, which may be hidden: a reel that wakes later would drop its symbols.
                const Ref<CellView> cell = cellTemplate.Instantiate<CellView>(nullptr);
                cell->OwnerSceneObject().SetName(Format("{0}_c{1}_r{2}", name, col, row));
                cell->OwnerSceneObject().SetParentAndResetTransform(container);
                cell->Populate(row, col, machine);
                own.Add(cell);
            }
        Shrink();
    }

    // Lets the cells of another grid play along from the next spin on. Their own grid still matches and aims them.
    void Grow(const CellViews& more) {
        for (const Ref<CellView>& cell : more) {
            if (cells.Contains(cell)) continue;
            cells.Add(cell);
            reels.Add(cell);
        }
    }

    // Only the grid's own cells play again.
    void Shrink() {
        cells.Clear();
        reels.Clear();
        Grow(own);
    }

    void Match(const List<Rules::Cell>& held, const std::string& heldId, const Delegate<std::string()>& filler) const {
        for (const Ref<CellView>& cell : own) cell->MatchSymbol(held.Contains(PlaceOf(*cell)) ? heldId : filler());
    }

    // Gives each turning cell its position on the strip it has. One that the reply has forgotten lands on the first, so that the spin ends.
    void SetResults(const List<int>& indices) const {
        for (int i = 0; i < own.Count(); ++i)
            if (own[i]->IsSpinning()) own[i]->SetSpinResult(indices.At(i), {});
    }

    // Puts the symbol `idOf(cell)` in each cell's place on the ordinary reels, then calls `dress(cell, view)` with its view there.
    template <class IdOf, class Dress>
    static void CopyBack(const CellViews& from, const List<Ref<IReelView>>& columns, IdOf idOf, Dress dress) {
        for (const Ref<CellView>& cell : from) {
            const Ref<IReelView> reel = columns.At(cell->IndependentCol());
            if (!reel || cell->IndependentRow() >= reel->NumberOfDisplayedSymbols()) continue;
            if (const auto view = reel->SwapSymbol(cell->IndependentRow() + reel->BufferSize() / 2, idOf(cell), true)) dress(cell, view);
        }
    }

private:
    CellViews own, cells;
    List<Ref<IReelView>> reels;
};

}
