#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Server::JazzCellar {

namespace {

using JazzMeters = Corvane::Backend::JazzCellarStateEntry;

const JsonValue& JazzSplits(const Spin& spin) { return spin.machine.plan.tables["JazzCellarSplitSymbolsWeights"]; }

// A purchase names its level by its multiplier, and a higher level wins that much more.
void PrepareJazzSpin(Spin& spin) {
    spin.Suggest("SplitSymbolVoId", spin.random.Pick(JazzSplits(spin).Members()).key);
    Prizes::SellMultiplier(spin);
    JsonValue& kept = spin.round.kept;
    if (spin.kind == Spin::Kind::Purchase) kept.Set("BonusLevel", kept["HyperBonusMultiplier"].AsInt());
    if (spin.mode.name != "Free") return;
    const int level = kept["BonusLevel"].AsInt();
    spin.fields.Set("WildMultiplier", level);
    if (JsonValue& win = spin.step.win; win.IsArray()) win = JsonValue::Array({win[0].AsDouble() * level, win[1].AsDouble() * level});
}

// In the machine file each symbol of the strips is followed by its forms, and the bonus symbol by its levels.
void ShowJazzSplits(const Spin& spin, Face& face) {
    const JsonValue &rowId = spin.fields["SplitSymbolVoId"], &bonusLevel = spin.fields["BonusLevel"];
    const JsonValue& row = JazzSplits(spin)[rowId.IsNull() ? "Solo" : rowId.AsText()];
    const int level = bonusLevel.IsNull() ? 1 : bonusLevel.AsInt(), wilds = spin.mode.name == "Free" ? level : 0;
    const int bonus = spin.Symbol("JC_BN_X") + level;
    for (int col = 0; col < face.Reels(); ++col)
        for (int at = 0; at < face.Rows(col); ++at) {
            SymbolNumber& symbol = face[{col, at}];
            const Rules::SymbolRule& rule = spin.evaluator.Symbol(symbol);
            symbol = SymbolNumber(rule.isScatter ? bonus : symbol + (rule.isWild ? wilds : row[rule.id].AsInt()));
        }
}

// A won free game takes the spins that its level has gathered, and that meter starts again. A bought one leaves the meters alone.
void FillJazzMeters(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary || !spin.mode.name.empty()) return;
    JazzMeters meters;
    ReadContent(spin.State(), meters);
    spin.fields.Set("MeterStateBeforeSpin", JsonValueOf(meters));
    for (int meter = 0; meter < JazzMeters::Levels; ++meter) meters.CountSpin(meter);
    if (spin.step.free > 0) {
        const int won = spin.fields["BonusLevel"].AsInt() - 1;
        spin.step.free = std::exchange(meters.Spins(won), JazzMeters::INIT_NUM_OF_FREE_SPINS);
        meters.Progress(won) = 0;
    }
    spin.State() = JsonValueOf(meters);
}

const MachineHooks jazzCellarHooks("JazzCellar", {.prepare = PrepareJazzSpin, .show = ShowJazzSplits, .settle = FillJazzMeters});

}

}
