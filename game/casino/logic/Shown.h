#pragma once
#include "game/Corvane.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// A symbol of a reel's strip, before it is shown or counted. A machine's logic can override `Replace` and put another symbol in its place
// with the functions below. Each of them goes on from the symbol that the one before has chosen:
//     shown.Symbol(OwnSetting("RevealSymbolId"), data->RevealSymbolId);
//     if (!shown.IsForScatters()) shown.Cells(data->StuckWilds, OwnSetting("WildSymbolId"));
class Shown {
public:
    enum class Use { Drawing, Swap, Count, ScatterCount };

    Shown(std::string_view id, Use use, Rules::Cell cell, int stripIndex) : id(id), use(use), cell(cell), stripIndex(stripIndex) {}

    const std::string& Id() const { return id; }
    int Col() const { return cell.col; }
    // The row in which the symbol lands. It is -1 if the symbol only passes by, isn't in the main window, or is put on the reel with
    // `SwapSymbol` of the reel's view.
    int Row() const { return cell.row; }
    bool IsDrawn() const { return use == Use::Drawing || use == Use::Swap; }
    // Whether the machine's own code has put this symbol on the reel, in place of the one on the strip. Functions for certain cells, such
    // as `At`, don't replace it.
    bool IsSwap() const { return use == Use::Swap; }
    bool IsForScatters() const { return use == Use::ScatterCount; }

    // Replaces the symbol. As in all functions below, an empty `newId` changes nothing.
    void As(std::string_view newId);

    // These two replace a symbol wherever it appears: in all windows, and also if it only passes by on a turning reel.
    void Symbol(std::string_view placeholder, std::string_view newId);
    void Symbols(const List<std::string>& placeholders, std::string_view newId);

    // The functions below replace a symbol only if it lands in the main window, and not if it passes by on a turning reel.
    bool IsAt(Rules::Cell place) const { return cell.row >= 0 && cell == place; }
    bool IsOnStrip(int col, int index) const { return !IsSwap() && index >= 0 && cell.col == col && stripIndex == index; }
    void At(Rules::Cell place, std::string_view newId);
    // Replaces the symbols in the cells that `places` lists. Both "2~1&3~0" and "2@1,3@0," mean column 2, row 1 and column 3, row 0.
    void Cells(std::string_view places, std::string_view newId);
    // Replaces all symbols that land on the reel.
    void Reel(int col, std::string_view newId);
    // Puts symbols into cells. Each entry names a symbol, `Id`, and its cells: several in `Location`, or one by `Col` and `Row`. If entries
    // name the same cell, the last one counts.
    template <class Entry> void Entries(const List<Ptr<Entry>>& entries) {
        for (const Ptr<Entry>& entry : entries) {
            if (!entry) continue;
            if constexpr (requires { entry->Location; }) Cells(entry->Location, entry->Id);
            else At({entry->Col, entry->Row}, entry->Id);
        }
    }

    // A number to show on the symbol, such as a multiplier; 0 for none. The symbol's view gets it in its function ShowMark.
    std::int64_t Mark() const { return mark; }
    void SetMark(std::int64_t value) { mark = value; }

private:
    std::string id;
    Use use;
    Rules::Cell cell;
    int stripIndex;
    std::int64_t mark = 0;
};

}
