#include "backend/slots/Spin.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Server::JazzCellar {

namespace {

using Corvane::JazzCellarSplitSymbolsWeightVO;
using Corvane::Backend::JazzCellarSlotDataSTO;
using Corvane::Backend::JazzCellarStateEntry;

// Picks the table row that says how symbols are split in this free spin. `band` lists these rows, from few splits to many. The free game
// goes through them from the first to the last, and never back, even if the player wins extra spins.
const std::string& NextOfBand(const Spin& spin, const List<std::string>& band) {
    if (spin.IsLast()) return band.Last();
    const int played = spin.round.spinsPlayed, toCome = spin.round.spinsLeft - 1, before = band.Count() - 1;
    const int due = toCome > 0 ? played * before / (played + toCome) : before - 1;
    return band[std::max(due, band.IndexOf(spin.Last<JazzCellarSlotDataSTO>().SplitSymbolVoId))];
}

// Chooses which symbols are split in this spin, and so count several times. In a free game, its level says how many times a wild counts,
// and multiplies the win that the step asks for. In a bought game, the level is the multiplier that the player has bought.
void Prepare(Spin& spin) {
    auto& record = spin.Record<JazzCellarSlotDataSTO>();
    const auto band = spin.Number<List<std::string>>("Band");
    record.SplitSymbolVoId = spin.IsInFreeGame() ? NextOfBand(spin, band)
                                                 : spin.random.Pick(spin.Rows<JazzCellarSplitSymbolsWeightVO>().Keys().Where(
                                                       [&](const std::string& row) { return !band.Contains(row); }));
    auto& kept = spin.Kept<JazzCellarSlotDataSTO>();
    if (spin.kind == Spin::Kind::Purchase)
        kept.BonusLevel = kept.HyperBonusMultiplier = spin.NumbersIn("HyperSpinMultipliersStr")[spin.option];
    if (!spin.IsInFreeGame()) return;
    const int level = record.WildMultiplier = kept.BonusLevel;
    if (record.SplitSymbolVoId == band.Last()) spin.step.win = spin.machine.plan.numbers["Shout"];
    if (JsonValue& win = spin.step.win; win.IsArray()) win = JsonValue::Array({win[0].AsDouble() * level, win[1].AsDouble() * level});
}

// Replaces each symbol by its form with as many parts as this spin's table row says. Each part counts as a symbol. The wild and the bonus
// symbol have a form for each level of the free game instead. The machine file must list the forms of a symbol right after it.
void ShowSplits(const Spin& spin, Face& face) {
    const auto& record = spin.Record<JazzCellarSlotDataSTO>();
    const auto& row = spin.Rows<JazzCellarSplitSymbolsWeightVO>()[record.SplitSymbolVoId.empty() ? "Solo" : record.SplitSymbolVoId];
    const int level = std::max(record.BonusLevel, 1), wilds = spin.IsInFreeGame() ? level : 0;
    const int bonus = spin.Symbol("JC_BN_X") + level;
    for (int col = 0; col < face.Reels(); ++col)
        for (int at = 0; at < face.Rows(col); ++at) {
            SymbolNumber& symbol = face[{col, at}];
            const Rules::SymbolRule& rule = spin.evaluator.Symbol(symbol);
            symbol = SymbolNumber(rule.isScatter ? bonus : symbol + (rule.isWild ? wilds : *row->Column(rule.id)));
        }
}

// Each level of the free game has a meter that shows how many free spins it gives, and grows with the paid spins. Counts this spin in the
// meters. If it wins the free game, the player gets the free spins in its level's meter, which then starts again.
void FillMeters(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary || spin.IsInFreeGame()) return;
    auto& record = spin.Record<JazzCellarSlotDataSTO>();
    auto& meters = spin.State<JazzCellarStateEntry>();
    record.MeterStateBeforeSpin = Create<JazzCellarStateEntry>(meters);
    for (int meter = 0; meter < JazzCellarStateEntry::Levels; ++meter) meters.CountSpin(meter);
    if (spin.step.free == 0) return;
    const int won = record.BonusLevel - 1;
    spin.step.free = std::exchange(meters.Spins(won), JazzCellarStateEntry::INIT_NUM_OF_FREE_SPINS);
    meters.Progress(won) = 0;
}

const MachineHooks hooks("JazzCellar", {.prepare = Prepare, .show = ShowSplits, .settle = FillMeters});

}

}
