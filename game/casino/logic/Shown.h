#pragma once
#include "game/Corvane.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// One symbol of a strip on its way to the reels or into a count, and what the machine makes of it. A logic's `Replace` holds its rules
// against it, so a rule is written once for both sides and never outlives its reply. Each rule sees the result of those before it.
//
//     shown.Symbol(OwnSetting("RevealSymbolId"), data->RevealSymbolId);
//     if (!shown.IsForScatters()) shown.Cells(data->StuckWilds, OwnSetting("WildSymbolId"));
class Shown {
public:
    enum class Use { Drawing, Swap, Count, ScatterCount };

    Shown(std::string_view id, Use use, Rules::Cell cell, int stripIndex) : id(id), use(use), cell(cell), stripIndex(stripIndex) {}

    const std::string& Id() const { return id; }
    int Col() const { return cell.col; }
    // The row that the symbol lands in; -1 for one that only passes, for a swap, and outside the main window.
    int Row() const { return cell.row; }
    bool IsDrawn() const { return use == Use::Drawing || use == Use::Swap; }
    // The machine has asked for this very symbol, with SwapSymbol or for a cover. No rule by place applies to it.
    bool IsSwap() const { return use == Use::Swap; }
    bool IsForScatters() const { return use == Use::ScatterCount; }

    // An empty id changes nothing, here and in all rules.
    void As(std::string_view newId);

    // These two replace a symbol wherever it is, also while it passes and in extra windows.
    void Symbol(std::string_view placeholder, std::string_view newId);
    void Symbols(const List<std::string>& placeholders, std::string_view newId);

    // These replace what lands in a place: the symbol rolls in already replaced.
    bool IsAt(Rules::Cell place) const { return cell.row >= 0 && cell == place; }
    bool IsOnStrip(int col, int index) const { return !IsSwap() && index >= 0 && cell.col == col && stripIndex == index; }
    void At(Rules::Cell place, std::string_view newId);
    // `places` has either form of CellText.
    void Cells(std::string_view places, std::string_view newId);
    // All rows that it lands with.
    void Reel(int col, std::string_view newId);
    // Records with an `Id`, and a `Location` or else `Col` and `Row`. The last one for a cell wins.
    template <class Entry> void Entries(const List<Ptr<Entry>>& entries) {
        for (const Ptr<Entry>& entry : entries) {
            if (!entry) continue;
            if constexpr (requires { entry->Location; }) Cells(entry->Location, entry->Id);
            else At({entry->Col, entry->Row}, entry->Id);
        }
    }

    // A number that the symbol's view gets in ShowMark, such as a multiplier; 0 is none.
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
