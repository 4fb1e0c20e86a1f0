#pragma once
#include "backend/slots/Spin.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

// Hold and respin: the respin symbols stay, all other cells turn one by one, and at the end the symbols' values are paid.
namespace Com::Velquor::Server::Respins {

// Whether the free spins of this mode are respins. Their number doesn't start again when a symbol lands.
bool IsMadeOf(const ModePlan& mode);

// The cells of all grids that hold no respin symbol yet. Of each, only `grid`, `col` and `row` are set.
List<HeldSymbol> FreePlaces(const Spin& spin);
List<HeldSymbol> HeldIn(const Spin& spin, int grid);
// The symbols that respins hold on a grid. `InfosOf` returns all of them as records for the client, and `CellsOf` a text with the cells of
// the main kind, `RespinRules::symbol`.
List<Ptr<Corvane::Backend::BaseRespinSymbolInfo>> InfosOf(const Spin& spin, int grid);
std::string CellsOf(const Spin& spin, int grid);

// Before the reels turn (hook `prepare`): lets respin symbols land only in `places`. The step's `hold` says in how many of them, or in
// which. Without a `hold`, a symbol lands in each place with the probability `chance(place)`, by default that of the machine's rules.
using ChanceOf = std::function<double(const HeldSymbol& place)>;
void Open(Spin& spin, const List<HeldSymbol>& places, const ChanceOf& chance = {});

// Draws a value for each respin symbol that has landed, as the client shows it even if no respins start. Puts these symbols into
// `spin.round.held`, in place of all that earlier spins have held. So call it only after a spin that isn't a respin itself.
void Land(Spin& spin);
// Plays one respin: draws what lands in the free cells, and counts how many respins are left. If the grid is full, none are. On machines
// with `resets`, the count starts again whenever something has landed.
void Turn(Spin& spin);
// Starts the respins that the step awards or, after the last respin, pays the symbols' values. Writes into the record how many respins are
// left and which symbols are held.
void Settle(Spin& spin);
// Writes into the record what the prizes are worth at this bet.
void DescribePrizes(Spin& spin);

}
