#pragma once
#include "backend/slots/Spin.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

// Hold and respin: the respin symbols stay, each other cell turns on its own, and their values are paid at the end.
namespace Com::Velquor::Server::Respins {

// A mode whose `fields` say "IsRespin": each of its free spins is a respin, and nothing else ends them.
bool IsMadeOf(const ModePlan& mode);

// The cells that hold no respin symbol: grid by grid, column by column. The grids are those of the rules, unless `prepare` has given the
// respin windows of its own, of which only the faces' sizes count.
List<HeldSymbol> FreePlaces(const Spin& spin);
List<HeldSymbol> HeldIn(const Spin& spin, int grid);
// How replies tell what a grid holds: each symbol with its worth, and the cells.
List<Ptr<Corvane::Backend::BaseRespinSymbolInfo>> InfosOf(const Spin& spin, int grid);
std::string CellsOf(const Spin& spin, int grid);

// For a `prepare` hook: of the free places, only these are open to the respin. The step says how many or which it lands on; else each has
// its chance, by default that of the rules.
using ChanceOf = std::function<double(const HeldSymbol& place)>;
void Open(Spin& spin, const List<HeldSymbol>& places, const ChanceOf& chance = {});

// Gives the respin symbols of an ordinary spin their values. They are in Round::held for this reply, or until its respins end.
void Land(Spin& spin);
// Turns the free cells and counts the respin.
void Turn(Spin& spin);
// Starts the respins that the step awards, pays those that have ended, and writes the fields.
void Settle(Spin& spin);
// What every record says: the worth of the prizes at this bet.
void DescribePrizes(Spin& spin);

}
