// Draws each spin's split, feeds the three meters, and hands a meter's free spins to the wedge of its wild.
#include "backend/slots/Prizes.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::ChimeraTrail {

namespace {

int SettingOf(const Spin& spin, const char* name) { return spin.NumbersIn(name).First(); }

void FeedMeters(Spin& spin) {
    JsonValue& state = spin.State();
    const List<int> ways = spin.NumbersIn("FreeSpinsNumSpinsToIncrementStr");
    for (int level = 1; level <= ways.Count(); ++level) {
        const std::string freeKey = Format("FreeSpinsCountWild{0}", level), spinsKey = Format("SpinsCountWild{0}", level);
        const int free = state.Contains(freeKey) ? state[freeKey].AsInt() : SettingOf(spin, "InitialProgressiveFreeSpinsMeter");
        const int spins = (state.Contains(spinsKey) ? state[spinsKey].AsInt() : 0) + (free < SettingOf(spin, "FreeSpinsMeterLimit"));
        const bool levelsUp = spins >= ways[level - 1];
        state.Set(freeKey, free + levelsUp);
        state.Set(spinsKey, levelsUp ? 0 : spins);
        spin.fields.Set(Format("LevelUpFreeSpinWild{0}", level), levelsUp);
    }
}

void DrawSplit(Spin& spin) {
    spin.Suggest("SplitSymbolVoId", spin.random.Pick(spin.machine.plan.tables["ChimeraTrailSplitSymbolsWeights"].Members()).key);
    if (spin.kind != Spin::Kind::Purchase) return;
    Prizes::SellMultiplier(spin);
    spin.round.kept.Set("FreeSpinsLevel", spin.round.kept["HyperBonusMultiplier"].AsInt());
}

void Split(const Spin& spin, Face& face) {
    const JsonValue &rows = spin.machine.plan.tables["ChimeraTrailSplitSymbolsWeights"], &fields = spin.fields;
    const JsonValue& row = fields.Contains("SplitSymbolVoId") ? rows[fields["SplitSymbolVoId"].AsText()] : JsonValue::Object();
    const int level = !spin.mode.name.empty() && fields.Contains("FreeSpinsLevel") ? fields["FreeSpinsLevel"].AsInt() : 1;
    for (const Cell cell : face.Cells()) {
        std::string id = spin.IdOf(face[cell]);
        if (!id.ends_with("_X")) continue;
        id.back() = char('0' + (spin.evaluator.Symbol(face[cell]).isWild ? level : row.Contains(id) ? row[id].AsInt() : 1));
        face[cell] = spin.Symbol(id);
    }
}

void AwardMeter(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary || !spin.mode.name.empty()) return;
    FeedMeters(spin);
    if (!spin.fields.Contains("WheelWedgeVoId")) return;
    JsonValue& state = spin.State();
    spin.fields.Set("InitialSpinsInfo", state);
    const JsonValue& wedge = spin.machine.plan.tables["ChimeraTrailWedgesInfo"][spin.fields["WheelWedgeVoId"].AsText()];
    if (!wedge.Contains("FreeSpinsLevel")) return;
    const int level = wedge["FreeSpinsLevel"].AsInt();
    for (JsonValue* values : {&spin.fields, &spin.round.kept}) values->Set("FreeSpinsLevel", level);
    spin.step.free = state[Format("FreeSpinsCountWild{0}", level)].AsInt();
    state.Set(Format("FreeSpinsCountWild{0}", level), SettingOf(spin, "InitialProgressiveFreeSpinsMeter"));
    state.Set(Format("SpinsCountWild{0}", level), 0);
}

const MachineHooks hooks("ChimeraTrail", {.prepare = DrawSplit, .show = Split, .settle = AwardMeter});

}

}
