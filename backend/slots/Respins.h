#pragma once
#include "backend/slots/Spin.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

// Hold and respin: the respin symbols stay, all other cells turn one by one, and at the end the symbols' values are paid.
namespace Com::Velquor::Server::Respins {

// Whether all free spins of the mode are respins, as its `fields` say with "IsRespin". Then only the last free spin ends them.
bool IsMadeOf(const ModePlan& mode);

// The cells that hold no respin symbol: grid by grid, column by column. The grids' sizes are those of the machine's rules, or of
// `spin.windows` if the `prepare` hook of a respin has added some.
List<HeldSymbol> FreePlaces(const Spin& spin);
List<HeldSymbol> HeldIn(const Spin& spin, int grid);
// The symbols that a grid holds, as a reply lists them: each with its worth, or only their cells.
List<Ptr<Corvane::Backend::BaseRespinSymbolInfo>> InfosOf(const Spin& spin, int grid);
std::string CellsOf(const Spin& spin, int grid);

// For a `prepare` hook: respin symbols can land only in `places`. The step's `hold` says in how many of them, or in which. Without a
// `hold`, each place has its `chance`, by default that of the machine's rules.
using ChanceOf = std::function<double(const HeldSymbol& place)>;
void Open(Spin& spin, const List<HeldSymbol>& places, const ChanceOf& chance = {});

// Gives the respin symbols that an ordinary spin has landed their values, and puts them into `spin.round.held`. They stay there for this
// reply, or if respins follow, until these end.
void Land(Spin& spin);
// Turns the free cells and counts the respin.
void Turn(Spin& spin);
// Starts the respins that the step awards, pays those that have ended, and writes the fields.
void Settle(Spin& spin);
// Writes what the prizes are worth at this bet, as every record does.
void DescribePrizes(Spin& spin);

}
