#pragma once
#include "backend/slots/Spin.h"

// For machines whose symbols land in other forms, and that count some of them through the free game.
namespace Com::Velquor::Server::Forms {

// Each place of the placeholder has this chance to show the form; the first form that is drawn holds.
struct Form {
    std::string placeholder, id;
    double chance;
};

// For `prepare`: gives the spin strips with forms on them. A form that the step wants to see takes all places of its placeholder, and a
// placeholder that it wants to see keeps them.
void Plant(Spin& spin, const List<Form>& forms);
// What a record says of the symbol in a cell.
JsonValue Transfer(const Spin& spin, Cell cell);
// For `settle`: tells the record the forms in view.
void ListTransfers(Spin& spin, std::string_view field = "TransferSymbolsInfo");

// The count of a round, before and after a spin.
struct Tally {
    int before, after;

    bool Passes(int mark) const { return before < mark && mark <= after; }
};
Tally Count(Spin& spin, int more);

}
