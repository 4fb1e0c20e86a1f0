#include "game/machines/kit/walking/WalkingWilds.backend.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::WalkingBars {

namespace {

constexpr const char *Kinds = "WalkingWildVosIdsList", *Rows = "WalkingWildsIndexList";

}

void Walk(Spin& spin) {
    const JsonValue before = spin.State();
    JsonValue kinds = JsonValue::Array(), rows = JsonValue::Array();
    for (int i = 0; i < before[Rows].Count(); ++i) {
        const int row = before[Rows][i].AsInt() + 1;
        if (row == spin.mode.rows[1]) continue;
        kinds.Add(before[Kinds][i]);
        rows.Add(row);
    }
    spin.State().Set(Kinds, std::move(kinds));
    spin.State().Set(Rows, std::move(rows));
}

void Add(Spin& spin, const std::string& kind) {
    spin.State().Ensure(Kinds).Add(kind);
    spin.State().Ensure(Rows).Add(0);
}

List<Cell> Cells(Spin& spin, std::string_view table) {
    const JsonValue& state = spin.State();
    List<Cell> cells;
    for (int i = 0; i < state[Rows].Count(); ++i) {
        const JsonValue& kind = spin.machine.plan.tables[table][state[Kinds][i].AsText()];
        for (int col = 0; col < spin.mode.rows.Count(); ++col)
            if (kind[Format("Reel{0}", col)] == true) cells.Add({col, state[Rows][i].AsInt()});
    }
    return cells;
}

}
