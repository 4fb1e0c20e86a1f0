#include "game/machines/kit/stops/StopPicks.backend.h"

#include "backend/slots/Respins.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::StopPicks {

namespace {

namespace CellText = Rules::CellText;

// In the round's memory, and in each respin's record: for the main grid, and for a second one.
constexpr const char* StopFields[] = {"RespinStops", "AdditionalRespinStops"};

std::string Token(const HeldSymbol& place) { return CellText::Write({{place.col, place.row}}, CellText::HeldCells); }
bool IsPicked(const Round& round, const HeldSymbol& place) {
    return CellText::Read(round.memory[StopFields[place.grid]].AsText()).Contains(Cell{place.col, place.row});
}

void Remember(Round& round, const List<HeldSymbol>& picks) {
    for (const char* field : StopFields) round.memory.Set(field, "");
    for (const HeldSymbol& pick : picks) {
        const std::string before = round.memory[StopFields[pick.grid]].AsText();
        round.memory.Set(StopFields[pick.grid], before + Token(pick));
    }
}

}

void Take(Spin& spin, int count) {
    Round& round = spin.round;
    if (spin.kind != Spin::Kind::Respin) return;
    const List<HeldSymbol> free = Respins::FreePlaces(spin);
    if (!round.memory.Contains(StopFields[0])) {
        count = std::min(count, free.Count());
        List<HeldSymbol> picks = free;
        if (spin.parameter.empty()) {
            spin.random.Shuffle(picks);
            picks.Resize(count);
        } else {
            const List<std::string> grids = Text::Split(spin.parameter, '&');
            picks = free.Where([&](const HeldSymbol& place) {
                return CellText::Read(grids.At(place.grid)).Contains(Cell{place.col, place.row});
            });
            if (picks.Count() != count) Throw(Format("\"{0}\" are not {1} free cells", spin.parameter, count));
        }
        Remember(round, picks);
    }
    if (spin.step.own != "stops") return;
    spin.step.hold = JsonValue::Array({"", ""});
    for (const HeldSymbol& place : free)
        if (IsPicked(round, place)) spin.step.hold.Items()[place.grid] = spin.step.hold[place.grid].AsText() + Token(place);
}

void Settle(Spin& spin, int factor) {
    Round& round = spin.round;
    if (spin.kind != Spin::Kind::Respin) return;
    for (const char* field : StopFields) spin.fields.Set(field, round.memory[field]);
    if (round.respinsLeft > 0) return;
    const bool areAllMatched = !Respins::FreePlaces(spin).Any([&](const HeldSymbol& place) { return IsPicked(round, place); });
    for (HeldSymbol& symbol : round.held)
        if (areAllMatched || IsPicked(round, symbol)) symbol.multiplier *= factor;
    for (const char* field : StopFields) round.memory.Remove(field);
}

}
