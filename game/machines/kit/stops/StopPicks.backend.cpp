/*
 * Keeps the player's stops on the server from the first respin to the last, and multiplies the
 * symbols that profit from them. `Take` must come first: it fills the spin's memory with one text
 * per grid, which later respins reuse. `Settle` reads these texts after each respin and clears
 * them after the last, so that `Take` accepts new picks next time.
 */
#include "game/machines/kit/stops/StopPicks.backend.h"

#include "backend/slots/Respins.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::StopPicks {

namespace {

namespace CellText = Rules::CellText;

// For each grid, the cells that the player has picked (the stops), as a text. Kept until the last respin.
using Stops = List<std::string>;

std::string Token(const HeldSymbol& place) { return CellText::Write({{place.col, place.row}}, CellText::HeldCells); }
bool IsPicked(const Stops& stops, const HeldSymbol& place) {
    return CellText::Read(stops[place.grid]).Contains(Cell{place.col, place.row});
}

}

void Take(Spin& spin, int count) {
    if (spin.kind != Spin::Kind::Respin) return;
    Stops& stops = spin.Memory<Stops>();
    const List<HeldSymbol> free = Respins::FreePlaces(spin);
    // An empty list means that there are no picks yet. Once filled, it has two entries even if
    // their texts are empty, so later respins skip this.
    if (stops.IsEmpty()) {
        count = std::min(count, free.Count());
        List<HeldSymbol> picks = free;
        if (spin.parameter.empty()) {
            spin.random.Shuffle(picks);
            picks.Resize(count);
        } else {
            const List<std::string> grids = Text::Split(spin.parameter, '&');
            // Starts from the free cells, so a cell that is taken or named twice adds nothing.
            // With `count` 3, three named cells of which two are free fail the check below.
            picks = free.Where([&](const HeldSymbol& place) {
                return CellText::Read(grids.At(place.grid)).Contains(Cell{place.col, place.row});
            });
            if (picks.Count() != count) Throw(Format("\"{0}\" are not {1} free cells", spin.parameter, count));
        }
        stops = {"", ""};
        for (const HeldSymbol& pick : picks) stops[pick.grid] += Token(pick);
    }
    if (spin.step.own != "stops") return;
    spin.step.hold = JsonValue::Array({"", ""});
    for (const HeldSymbol& place : free)
        if (IsPicked(stops, place)) spin.step.hold.Items()[place.grid] = spin.step.hold[place.grid].AsText() + Token(place);
}

std::array<std::string, 2> Settle(Spin& spin, int factor) {
    if (spin.kind != Spin::Kind::Respin) return {};
    Stops& stops = spin.Memory<Stops>();
    const std::array<std::string, 2> told{stops[0], stops[1]};
    if (spin.round.respinsLeft > 0) return told;
    const bool areAllMatched = !Respins::FreePlaces(spin).Any([&](const HeldSymbol& place) { return IsPicked(stops, place); });
    // Tests both reasons at once, so a symbol gets `factor` a single time: with 2, a symbol on a
    // stop pays double, not fourfold, when all stops are filled.
    for (HeldSymbol& symbol : spin.round.held)
        if (areAllMatched || IsPicked(stops, symbol)) symbol.multiplier *= factor;
    stops.Clear();
    return told;
}

}
