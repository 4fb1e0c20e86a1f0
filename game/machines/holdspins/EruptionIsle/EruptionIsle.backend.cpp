// Decides what volcanoes throw and when the large one erupts, which wilds a gem adds, and how lava sets into blocks.
#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::EruptionIsle {

namespace {

namespace CellText = Rules::CellText;

// A free game's round keeps its gem under this name.
constexpr const char* IsleGemField = "FreeGameGemType";
constexpr const char* IsleLava = "EI_Lava";

// Volcanoes and gems

constexpr int LavaPerVolcano = 5, MostLava = 249;
constexpr double GemChance = 0.12;
// By the volcano's stage, which is one for each 50 of lava.
constexpr double EruptionChances[] = {0.22, 0.24, 0.27, 0.3, 0.34};

const List<std::string> IsleGems{"Ruby", "Sapphire", "Jadeite", "Opal"};

std::string MeterOf(const std::string& gem) { return gem + "Count"; }

void Raise(const Spin& spin, JsonValue& state, const std::string& gem) {
    const int most = spin.NumbersIn("MetersCap").First();
    state.Set(MeterOf(gem), std::min(state[MeterOf(gem)].AsInt() + 1, most));
}

// An outcome's `own` may say what the volcanoes throw.
void ThrowGems(Spin& spin, int volcanoes) {
    JsonValue& state = spin.State();
    JsonValue& thrown = spin.fields.Set("GemCollectionList", JsonValue::Array());
    for (int i = 0; i < volcanoes; ++i) {
        const JsonValue& wished = spin.step.own["gems"];
        const std::string gem = wished.IsArray()                ? wished.Items().At(i, "None").AsText()
                                : spin.random.Chance(GemChance) ? spin.random.Pick(IsleGems)
                                                                : "None";
        thrown.Add(gem);
        if (gem != "None") Raise(spin, state, gem);
    }
    state.Set("VolcanoCount", std::min(state["VolcanoCount"].AsInt() + volcanoes * LavaPerVolcano, MostLava));
}

// The wheel's gem has as many free spins as its meter holds. Both are emptied by the first of them, so that the wheel still shows them.
void Erupt(Spin& spin, const std::string& gem) {
    for (JsonValue* values : {&spin.fields, &spin.round.kept}) values->Set(IsleGemField, gem);
    spin.step.free = spin.State()[MeterOf(gem)].AsInt();
}

void SettleVolcanoes(Spin& spin) {
    const int volcanoes = spin.Main().face.Count(spin.Symbol("EI_Wild"));
    ThrowGems(spin, volcanoes);
    const JsonValue& gem = spin.step.own["erupts"];
    if (gem.IsText()) return Erupt(spin, gem.AsText());
    const int stage = spin.State()["VolcanoCount"].AsInt() / 50;
    if (gem == true && volcanoes > 0 && spin.random.Chance(EruptionChances[stage])) Erupt(spin, spin.random.Pick(IsleGems));
}

// The free game. Its round remembers the cells of the jadeites.

std::string GemOf(const Spin& spin) { return spin.round.kept[IsleGemField].AsText(); }
SymbolNumber GemWild(const Spin& spin) { return spin.Symbol("EI_" + GemOf(spin)); }

void PrepareFreeSpin(Spin& spin) {
    if (spin.round.spinsPlayed == 0) {
        spin.State().Set(MeterOf(GemOf(spin)), spin.NumbersIn("FreeSpinsBase").First());
        spin.State().Set("VolcanoCount", 0);
    }
    if (GemOf(spin) == "Jadeite" && !spin.round.memory.IsNull()) spin.step.show.Set("EI_Jadeite", spin.round.memory.AsText());
    if (GemOf(spin) == "Sapphire" || GemOf(spin) == "Opal") spin.step.reelSet = "EruptionIsleRichSet";
    if (GemOf(spin) != "Ruby") return;
    List<Cell> cells;
    for (int col = 1; col < spin.mode.rows.Count(); ++col)
        for (int row = 0; row < spin.mode.rows[col]; ++row) cells.Add({col, row});
    spin.random.Shuffle(cells);
    cells.Resize(spin.random.Pick(List<int>{1, 1, 2, 2, 3}));
    spin.step.show.Set("EI_Ruby", CellText::Write(cells));
}

void ShowGemWilds(const Spin& spin, Face& face) {
    if (spin.mode.name.empty() || GemOf(spin) == "Ruby") return;
    const SymbolNumber wild = GemWild(spin);
    for (const Cell cell : face.CellsOf(spin.Symbol("EI_Wild"))) {
        face[cell] = wild;
        for (int row = 0; GemOf(spin) == "Sapphire" && row < face.Rows(cell.col); ++row) face[{cell.col, row}] = wild;
    }
}

void SettleFreeSpin(Spin& spin) {
    const Face& face = spin.Main().face;
    const List<Cell> cells = face.CellsOf(GemWild(spin));
    const bool isOpal = GemOf(spin) == "Opal";
    List<int> multipliers;
    JsonValue& wilds = spin.fields.Set("TransferSymbolsList", JsonValue::Array());
    for (const Cell cell : cells) {
        multipliers.Add(isOpal ? spin.random.Pick(spin.Number<List<int>>("Opals")) : 1);
        wilds.Add(JsonValue::Object({{"Id", "EI_" + GemOf(spin)},
                                     {"Col", cell.col},
                                     {"Row", cell.row},
                                     {"Index", spin.Main().IndexAt(cell)},
                                     {"Multiplier", multipliers.Last()}}));
    }
    if (GemOf(spin) == "Jadeite") spin.round.memory = CellText::Write(cells);
    if (isOpal)
        spin.MultiplyWins([&](const Rules::Win& win) {
            std::int64_t factor = 1;
            for (int i = 0; i < cells.Count(); ++i)
                if (win.cells.Contains(cells[i])) factor *= multipliers[i];
            return factor;
        });
    spin.step.extraFree += face.Count(spin.Symbol("EI_Extra"));
}

// Lock N Win. Its round remembers the cells with lava and the spins that are left.

struct LavaShape {
    const char* name;
    int width, height;
    std::string jackpot;
    int worth = 0; // in single balls
};

List<LavaShape> LavaShapesOf(const Spin& spin) {
    List<LavaShape> shapes{{"FiveXThree", 5, 3, "Grand"},
                           {"FourXThree", 4, 3, "Major"},
                           {"ThreeXThree", 3, 3, "Mini"},
                           {"ThreeXTwo", 3, 2},
                           {"TwoXThree", 2, 3},
                           {"TwoXTwo", 2, 2},
                           {"One", 1, 1}};
    const auto worth = spin.Number<Dictionary<std::string, int>>("Blocks");
    for (LavaShape& shape : shapes) shape.worth = worth[shape.name];
    return shapes;
}

struct LavaBlock {
    Cell cell;
    const LavaShape* shape;
};

int WorthOf(const List<LavaBlock>& blocks) {
    int worth = 0;
    for (const LavaBlock& block : blocks) worth += block.shape->worth;
    return worth;
}

// The blocks that are worth most together. The cells are in their order, so the first is the top left corner of its block.
List<LavaBlock> SetIntoBlocks(const List<Cell>& lava, const List<LavaShape>& shapes) {
    List<LavaBlock> best;
    if (lava.IsEmpty()) return best;
    const Cell first = lava.First();
    for (const LavaShape& shape : shapes) {
        const List<Cell> rest = lava.Where(
            [&](Cell cell) { return cell.col >= first.col + shape.width || cell.row < first.row || cell.row >= first.row + shape.height; });
        if (lava.Count() - rest.Count() < shape.width * shape.height) continue;
        List<LavaBlock> blocks = SetIntoBlocks(rest, shapes);
        blocks.Insert(0, {first, &shape});
        if (WorthOf(blocks) > WorthOf(best)) best = blocks;
    }
    return best;
}

bool IsInLockNWin(const Spin& spin) { return spin.mode.name.empty() && spin.round.memory.IsObject(); }

// What was drawn for it is a spin of the base game. Only steps that are written for it have stops.
void PrepareRespin(Spin& spin) {
    if (spin.step.stops.IsEmpty()) spin.step = {};
    spin.step.reelSet = "EruptionIsleLockNWinSet";
}

void SettleLava(Spin& spin) {
    const bool isRespin = IsInLockNWin(spin);
    List<Cell> lava = isRespin ? CellText::Read(spin.round.memory["lava"].AsText()) : List<Cell>();
    const int before = lava.Count();
    for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol(IsleLava)))
        if (!lava.Contains(cell)) lava.Add(cell);
    lava.Sort();
    const bool isFull = lava.Count() == spin.Main().face.Cells().Count();
    const int left = isFull ? 0 : lava.Count() > before ? spin.Number("LavaSpins") : spin.round.memory["left"].AsInt() - 1;
    spin.round.memory = left > 0 ? JsonValue::Object({{"lava", CellText::Write(lava)}, {"left", left}}) : JsonValue();
    spin.step.again = left > 0;
    spin.fields.Set("IsLockNWinSpin", isRespin);
    spin.fields.Set("NumberOfLockNWinSpins", left);

    const List<LavaShape> shapes = LavaShapesOf(spin);
    const List<LavaBlock> blocks = SetIntoBlocks(lava, shapes);
    const std::int64_t ball = spin.fields["DefaultBlockValue"].AsInt64();
    JsonValue& listed = spin.fields.Set("BlockSymbolsList", JsonValue::Array());
    for (const auto& [cell, shape] : blocks)
        listed.Add(JsonValue::Object({{"Col", cell.col},
                                      {"Row", cell.row},
                                      {"BlockType", shape->name},
                                      {"Value", Saturate::Multiply(ball, std::int64_t(shape->worth))},
                                      {"Height", shape->height},
                                      {"Width", shape->width}}));
    if (left > 0) return;
    spin.Pay(Saturate::Multiply(ball, std::int64_t(WorthOf(blocks))));
    for (const LavaBlock& block : blocks)
        if (!block.shape->jackpot.empty()) spin.step.jackpot = block.shape->jackpot;
    spin.fields.Set("JackpotId", Text::ToUpper(spin.step.jackpot));
}

// Together

void PrepareIsleSpin(Spin& spin) {
    if (!spin.mode.name.empty()) PrepareFreeSpin(spin);
    else if (IsInLockNWin(spin)) PrepareRespin(spin);
}

void SettleIsleSpin(Spin& spin) {
    if (!spin.mode.name.empty()) return SettleFreeSpin(spin);
    if (!IsInLockNWin(spin)) SettleVolcanoes(spin);
    if (IsInLockNWin(spin) || spin.step.again) SettleLava(spin);
}

const MachineHooks eruptionIsleHooks("EruptionIsle", {.prepare = PrepareIsleSpin, .show = ShowGemWilds, .settle = SettleIsleSpin});

}

}
