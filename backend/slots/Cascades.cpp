#include "backend/slots/Cascades.h"

#include "backend/slots/Reels.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "game/machines/kit/cascade/CascadeRecords.h"

namespace Com::Velquor::Server::Cascades {

namespace {

constexpr int RefillsPerFall = 24, MostTurns = 4000;

// For each reel, the strip position in each row.
using Grid = List<List<int>>;

struct FallWish {
    List<std::string> see;
    std::optional<bool> win;

    FIELDS(FallWish, void, see, win)
};

struct Fall {
    List<Cell> removed;
    Grid grid;
};

class Cascade {
public:
    Cascade(Spin& spin, const Kind& kind) : spin(spin), kind(kind), wild(spin.Symbol(kind.wild)) {
        ReadContent(std::as_const(spin.step.own)["falls"], wishes);
    }

    // Plays the cascade from where the reels have stopped. Returns false if the reels must turn again: if the cascade doesn't bring what
    // the step's "falls" ask for, or if a prize is left on the reels, as only a prize that bursts is paid.
    bool Try() {
        falls.Clear();
        bool isAsWished = true;
        for (Grid grid = FirstGrid(); OpenFace(grid).Count(wild) > 0; grid = falls.Last().grid) {
            const FallWish wish = wishes.At(falls.Count());
            const List<Cell> removed = Burst(OpenFace(grid));
            Grid next = Refilled(grid, removed, wish);
            for (int tries = 1; tries < RefillsPerFall && !Fulfils(next, wish); ++tries) next = Refilled(grid, removed, wish);
            isAsWished &= Fulfils(next, wish);
            falls.Add({removed, next});
        }
        return isAsWished && falls.Count() >= wishes.Count() && (falls.IsEmpty() || !ShowsPrize(OpenFace(falls.Last().grid)));
    }

    List<List<std::string>> Write() {
        List<List<std::string>> removedIds;
        Face face = FaceOf(FirstGrid());
        auto& record = spin.Record<Corvane::Backend::CascadeSlotDataSTO>();
        for (const Fall& fall : falls) {
            removedIds.Add(fall.removed.Select([&](Cell cell) { return spin.IdOf(face[cell]); }));
            record.BlowUpLocations.Add(Rules::CellText::Write(fall.removed, {'@', ','}));
            Corvane::Backend::WildFeatureInfo& info = record.WildFeatureInfos.Add();
            for (const List<int>& reel : fall.grid) info.WildFeatureSpinResults.Add({reel});
            info.WildFeaturePayResults = spin.Award(OpenFace(fall.grid));
            face = FaceOf(fall.grid);
        }
        spin.Main().face = face;
        return removedIds;
    }

private:
    const List<SymbolNumber>& Strip(int col) const { return (*spin.Main().strips)[col]; }

    Grid FirstGrid() const {
        auto grid = Grid::Filled(spin.Main().face.Reels(), {});
        for (const Cell cell : spin.Main().face.Cells()) grid[cell.col].Add(spin.Main().IndexAt(cell));
        return grid;
    }

    Face FaceOf(const Grid& grid) const {
        Face face = spin.Main().face;
        for (int col = 0; col < face.Reels(); ++col)
            for (int row = 0; row < face.Rows(col); ++row) face[{col, row}] = Strip(col)[grid[col][row]];
        return face;
    }

    Face OpenFace(const Grid& grid) const {
        Face face = FaceOf(grid);
        HideLockedRows(spin, kind, face);
        return face;
    }

    List<Cell> Burst(const Face& face) const {
        const List<Cell> wilds = face.CellsOf(wild);
        const List<Rules::Win> wins = spin.evaluator.Wins(face);
        return face.Cells().Where([&](Cell cell) {
            const auto isNear = [&](Cell other) { return std::abs(cell.col - other.col) + std::abs(cell.row - other.row) <= 1; };
            const auto hasCell = [&](const Rules::Win& win) { return win.cells.Contains(cell); };
            return cell.row >= kind.lockedRows && (wilds.Any(isNear) || wins.Any(hasCell) || IsPrize(face[cell]));
        });
    }

    bool IsPrize(SymbolNumber symbol) const { return kind.prizes.Contains(spin.IdOf(symbol)); }
    bool ShowsPrize(const Face& face) const {
        return face.Cells().Any([&](Cell cell) { return IsPrize(face[cell]); });
    }

    Grid Refilled(Grid grid, const List<Cell>& removed, const FallWish& wish) const {
        List<Cell> fresh;
        for (const Cell cell : removed) {
            grid[cell.col].RemoveAt(cell.row);
            grid[cell.col].Insert(0, CommonIndex(cell.col));
            fresh.Add({cell.col, fresh.Count([&](Cell other) { return other.col == cell.col; })});
        }
        spin.random.Shuffle(fresh);
        for (const std::string& id : wish.see) {
            const SymbolNumber symbol = spin.Symbol(id);
            const int at = fresh.FindIndex([&](Cell cell) { return cell.row >= kind.lockedRows && Strip(cell.col).Contains(symbol); });
            if (at < 0) continue;
            const Cell cell = fresh.TakeAt(at);
            grid[cell.col][cell.row] = Strip(cell.col).IndexOf(symbol);
        }
        return grid;
    }

    int CommonIndex(int col) const {
        int index = 0;
        do index = spin.random.Index(Strip(col).Count());
        while (Strip(col)[index] == wild || spin.mode.most.Contains(spin.IdOf(Strip(col)[index])));
        return index;
    }

    bool Fulfils(const Grid& grid, const FallWish& wish) const {
        const Face face = OpenFace(grid);
        const auto isSeen = [&](const std::string& id) {
            return face.Count(spin.Symbol(id)) >= wish.see.Count([&](const std::string& other) { return other == id; });
        };
        return wish.see.All(isSeen) && (!wish.win || *wish.win == (spin.evaluator.Total(face) > 0));
    }

    Spin& spin;
    const Kind& kind;
    const SymbolNumber wild;
    List<FallWish> wishes;
    List<Fall> falls;
};

}

void HideLockedRows(const Spin& spin, const Kind& kind, Face& face) {
    if (kind.lockedRows == 0) return;
    const SymbolNumber blank = spin.Symbol(kind.blank);
    for (int col = 0; col < face.Reels(); ++col)
        for (int row = 0; row < kind.lockedRows; ++row) face[{col, row}] = blank;
}

List<List<std::string>> Play(Spin& spin, const Kind& kind) {
    Cascade cascade(spin, kind);
    // If the cascade can't bring what the step asks for, turns the reels again.
    for (int turns = 0; !cascade.Try() && spin.isAsWished; ++turns) {
        if (turns == MostTurns) {
            spin.isAsWished = false;
            Log::Error(Format("The strips of {0} cannot cascade as {1}", spin.mode.id, spin.step.own.ToText()));
            break;
        }
        spin.windows.Clear();
        spin.record.MatchesWins = 0;
        TurnReels(spin);
    }
    return cascade.Write();
}

}
