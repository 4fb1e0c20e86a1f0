#pragma once
#include "backend/slots/Spin.h"

// What the moose machines share: symbols that land in other forms, and a count that rises through the free game.
namespace Com::Velquor::Server::Moose {

// Each place of the placeholder has this chance to show the form; the first form that is drawn holds.
struct Form {
    std::string placeholder, id;
    double chance;
};

// For `prepare`: gives the spin strips with forms on them. A form that the step wants to see takes all places of its placeholder, and a
// placeholder that it wants to see keeps them.
void PlantForms(Spin& spin, const List<Form>& forms);
// Those of a machine with multiplier wilds and golden moose.
List<Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// For `settle`: the forms in view become the record's TransferSymbolsInfo.
void ListTransfers(Spin& spin);

// The count of a round, before and after a spin.
struct Tally {
    int before, after;

    bool Passes(int mark) const { return before < mark && mark <= after; }
};
Tally Count(Spin& spin, int more);
// Adds the golden moose in view, and tells the record.
Tally CountGolden(Spin& spin);

}
