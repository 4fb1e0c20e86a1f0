#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/kit/collect/TransferRecords.h"

// For machines whose strips have placeholders. The backend chooses which symbol a placeholder becomes: a "form", such as a golden moose.
// Some machines count these forms through the free game.
namespace Com::Velquor::Server::Forms {

using Corvane::Backend::TransferSymbolInfo;

// Each `placeholder` on the strips has this chance to become the symbol `id`. If several forms have the same placeholder, they are tried in
// their order, each on the placeholders that are left.
struct Form {
    std::string placeholder, id;
    double chance;
};

// Replaces placeholders on this spin's strips by the `forms`, each with its chance. If the step's `see` asks for a form, replaces all of
// its placeholders. If `see` asks for a placeholder, replaces none of these. Call this before the reels turn (hook `prepare`).
void Plant(Spin& spin, const List<Form>& forms);
// Describes the symbol in a cell for the client: its id, its place and its multiplier.
Ptr<TransferSymbolInfo> Transfer(const Spin& spin, Cell cell);
// The cells where `Plant` has put another symbol in place of a placeholder. Call this when the wins are known (hook `settle`).
List<Cell> Planted(const Spin& spin);
// Describes the symbols in all `Planted` cells for the client.
List<Ptr<TransferSymbolInfo>> Transfers(const Spin& spin);

// How many forms, such as golden moose, the player has collected in this round, before and after this spin.
struct Tally {
    int before, after;

    bool Passes(int mark) const { return before < mark && mark <= after; }
};
// Adds the forms that this spin has landed to those that the player has collected.
Tally Count(Spin& spin, int more);

}
