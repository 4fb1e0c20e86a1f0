#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::SkyTalon {

namespace {

constexpr const char *TalonBolt = "SKT_Bolt", *TalonEagle = "SKT_Eagle", *TalonWild = "SKT_Wild", *TalonDoubleWild = "SKT_Wild2";
constexpr double TalonDoubleChance = 0.2;

List<std::string> DrawFreeGameWilds(Spin& spin) {
    const JsonValue* drawn = nullptr;
    double sum = 0;
    for (const auto& [id, row] : spin.machine.plan.tables["SkyTalonFGWildReelWeight"].Members())
        if (const double weight = row["Weight"].AsDouble(); spin.random.Chance(weight / (sum += weight))) drawn = &row;
    return {(*drawn)["Reel1"].AsText(), (*drawn)["Reel2"].AsText(), (*drawn)["Reel3"].AsText()};
}

// The wild reel's strip as the client will reveal it.
List<SymbolNumber> RevealWildStrip(Spin& spin) {
    auto& sets = spin.machine.plan.reelSets;
    if (spin.mode.name.empty()) {
        const char* wild = spin.random.Chance(TalonDoubleChance) ? TalonDoubleWild : TalonWild;
        spin.fields.Set("BGWildSymbolId", wild);
        return List<SymbolNumber>::Filled(sets["SkyTalonWildSet"][0].Count(), spin.Symbol(wild));
    }
    const List<std::string> wilds = DrawFreeGameWilds(spin), reveals{"SKT_Reveal1", "SKT_Reveal2", "SKT_Reveal3"};
    spin.fields.Set("FGWildSymbols", JsonValueOf(wilds));
    return sets["SkyTalonFGWildSet"][0].Select([&](SymbolNumber reveal) { return spin.Symbol(wilds[reveals.IndexOf(spin.IdOf(reveal))]); });
}

// The round's memory has the fields of the announcement.
void PrepareTalonSpin(Spin& spin) {
    Prizes::SellMultiplier(spin);
    if (!spin.round.again) return;
    const JsonValue& announced = spin.round.memory;
    for (const auto& [field, value] : announced.Members()) spin.fields.Set(field, value);
    spin.fields.Set("IsRespin", true);
    spin.step = {};
    spin.step.reelSet = "SkyTalonRespinSet";
    Machine::Strips strips = spin.machine.plan.reelSets[spin.step.reelSet];
    strips[announced["RespinReelIndex"].AsInt()] = RevealWildStrip(spin);
    spin.ownStrips = std::make_shared<const Machine::Strips>(std::move(strips));
}

// The bolt's reel will be wild, and the others hold their eagles and wilds.
void SettleTalonSpin(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    const Face& face = spin.Main().face;
    const List<Cell> bolts = face.CellsOf(spin.Symbol(TalonBolt));
    if (!spin.step.again || bolts.IsEmpty()) return;
    JsonValue held = JsonValue::Array();
    for (const Cell cell : face.Cells())
        if (const std::string& id = spin.IdOf(face[cell]); cell.col != bolts[0].col && (id == TalonEagle || id == TalonWild))
            held.Add(JsonValue::Object({{"Id", id}, {"Col", cell.col}, {"Row", cell.row}}));
    spin.round.memory = JsonValue::Object({{"RespinReelIndex", bolts[0].col}, {"StuckSymbolsInfo", held}});
    for (const auto& [field, value] : spin.round.memory.Members()) spin.fields.Set(field, value);
}

const MachineHooks skyTalonHooks("SkyTalon", {.prepare = PrepareTalonSpin, .settle = SettleTalonSpin});

}

}
