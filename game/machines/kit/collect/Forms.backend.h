#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/kit/collect/TransferRecords.h"

// For machines whose symbols land in other forms, and that count some of them through the free game.
namespace Com::Velquor::Server::Forms {

using Corvane::Backend::TransferSymbolInfo;

// Each place of the placeholder has this chance to show the form; the first form that is drawn holds.
struct Form {
    std::string placeholder, id;
    double chance;
};

// For `prepare`: gives the spin strips with forms on them. A form that the step wants to see takes all places of its placeholder, and a
// placeholder that it wants to see keeps them.
void Plant(Spin& spin, const List<Form>& forms);
// What a record says of the symbol in a cell.
Ptr<TransferSymbolInfo> Transfer(const Spin& spin, Cell cell);
// For `settle`: the cells that show a form.
List<Cell> Planted(const Spin& spin);
// The same, as the record tells it.
List<Ptr<TransferSymbolInfo>> Transfers(const Spin& spin);

// The count of a round, before and after a spin.
struct Tally {
    int before, after;

    bool Passes(int mark) const { return before < mark && mark <= after; }
};
Tally Count(Spin& spin, int more);

}
