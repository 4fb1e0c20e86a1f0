#include "game/slots/blocks/StickyMap.h"

#include "game/slots/blocks/Join.h"

namespace Com::Velquor::Corvane {

List<StickyMap::Cover> StickyMap::CoversOf(std::string_view cells, std::string_view id) {
    return Rules::CellText::Read(cells).Select([&](Rules::Cell cell) { return Cover{cell, std::string(id)}; });
}

SymbolViews StickyMap::Stick(List<Cover> covers) const {
    covers.Sort([](const Cover& a, const Cover& b) { return a.cell < b.cell; });
    SymbolViews fresh;
    for (const auto& [cell, id] : covers) {
        if (!reels.HasIndex(cell.col)) continue;
        const auto before = At(cell), view = reels[cell.col]->Covers().Stick(cell.row, id);
        if (view && view != before) fresh.Add(view);
    }
    return fresh;
}

SymbolViews StickyMap::Match(const List<Cover>& covers) const {
    for (const Rules::Cell cell : Cells())
        if (!covers.Any([&](const Cover& cover) { return cover.cell == cell; })) reels[cell.col]->Covers().Release(cell.row);
    return Stick(covers);
}

void StickyMap::TurnAway() const {
    for (const auto& reel : reels) reel->Covers().TurnAway();
}

void StickyMap::Walk(int rows, Delegate<void()> done, float seconds) const {
    const Delegate<void()> arrived = Join(reels.Count(), std::move(done));
    for (const auto& reel : reels) reel->Covers().Walk(rows, arrived, seconds);
}

Ref<BaseReelSymbolComponent> StickyMap::At(Rules::Cell cell) const {
    return reels.HasIndex(cell.col) ? reels[cell.col]->Covers().At(cell.row) : nullptr;
}

List<Rules::Cell> StickyMap::Cells() const {
    List<Rules::Cell> cells;
    for (int col = 0; col < reels.Count(); ++col)
        for (const auto& view : reels[col]->Covers().Views()) cells.Add({col, view->ResultIndex()});
    return cells;
}

}
