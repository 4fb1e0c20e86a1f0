// The player collects purple orbs, which lead him from step to step of a map. Each step wins a free game or, if he prefers that, respins.
// This file counts the orbs and plays these features. It also replaces the placeholder NIS_Inner on the strips by the symbols that the
// player sees.
#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/holdspins/NileSpell/NileSpellSlotDataSTO.h"

namespace Com::Velquor::Server::NileSpell {

namespace {

using namespace Corvane;
using Corvane::Backend::NileSpellPlayerStateEntry;
using Corvane::Backend::NileSpellSlotDataSTO;

constexpr const char *Wild = "NIS_WW", *RedOrb = "NIS_RedOrb", *PurpleOrb = "NIS_PurpleOrb";
constexpr int MiddleReel = 2;
// The player collects purple orbs to reach the next step of a map. Once he needs no more than `MostPurpleOrbs`, a spin lands them all
// with the chance `StepChance`.
constexpr int MostPurpleOrbs = 3;
constexpr double StepChance = 0.3;

// What an outcome's `own` can set before the spin: on which step of the map the player is, and how many purple orbs he still needs for the
// next one.
struct MapWish {
    std::optional<int> step, lacks;

    FIELDS(MapWish, void, step, lacks)
};

// The numbers in one entry of a setting. The setting "0~50&1~60", for example, has two entries: 0 and 50, and 1 and 60.
List<int> EntryOf(const Spin& spin, const char* setting, int index) {
    return Text::Split(Text::Split(spin.Setting(setting), '&')[index], '~').Select([](const std::string& number) {
        return Parse::Int(number).value();
    });
}

// Which kind of step on the map has won the present free game or respins. Empty if the player has won them on the reels.
using StepKind = std::optional<int>;
bool IsOfMap(const Spin& spin) { return spin.Memory<StepKind>().has_value(); }
int KindOfStep(const Spin& spin) { return spin.Memory<StepKind>().value(); }

void ShowSpells(const Spin& spin, Face& face) {
    const auto& record = spin.Record<NileSpellSlotDataSTO>();
    const List<std::string> upgraded = Text::Split(record.UpgradedReels, '&');
    const List<std::string> isMain = Text::Split(record.ReelConfig, '&');
    for (const Cell cell : face.CellsOf(spin.Symbol("NIS_Inner"))) {
        const bool showsMain = spin.IsInBaseGame() && isMain.At(cell.col) == "1";
        const std::string& inner = showsMain ? record.InnerMainSymbolId : record.InnerAltSymbolId;
        face[cell] = spin.Symbol(upgraded.Contains(ToText(cell.col)) ? Wild : inner);
    }
    if (record.IsProgUpgraded)
        for (const Cell cell : face.CellsOf(spin.Symbol(RedOrb))) face[cell] = spin.Symbol(PurpleOrb);
}

void PrepareMeter(Spin& spin) {
    auto& state = spin.State<NileSpellPlayerStateEntry>();
    Step& step = spin.step;
    const MapWish wish = spin.Own<MapWish>();
    if (wish.step) {
        state.MapSteps = *wish.step;
        state.RequiredPurpleOrbsInCurrentStep = EntryOf(spin, "MapBonusIndices", *wish.step)[1];
    }
    if (wish.lacks) state.AccumulatedPurpleOrbsInCurrentStep = state.RequiredPurpleOrbsInCurrentStep - *wish.lacks;

    // A spin that fills the meter wins nothing else, as the client then opens the map, which would cover the wins.
    const int missing = state.RequiredPurpleOrbsInCurrentStep - state.AccumulatedPurpleOrbsInCurrentStep;
    if (missing > MostPurpleOrbs || step.StartsFeature() || step.see.Contains(PurpleOrb)) return;
    const bool isFilling = spin.random.Chance(StepChance);
    if (isFilling) step.win = false;
    step.see.Set(PurpleOrb, isFilling ? JsonValue::Array({missing, MostPurpleOrbs}) : JsonValue::Array({0, missing - 1}));
}

void CountPurpleOrbs(Spin& spin, int orbs) {
    auto& state = spin.State<NileSpellPlayerStateEntry>();
    state.AccumulatedPurpleOrbs += orbs;
    state.AccumulatedPurpleOrbsInCurrentStep += orbs;
    if (state.AccumulatedPurpleOrbsInCurrentStep < state.RequiredPurpleOrbsInCurrentStep) return;

    spin.Memory<StepKind>() = EntryOf(spin, "MapBonusIndices", state.MapSteps)[0];
    state.NewMapStepReached = true;
    state.MapSteps = (state.MapSteps + 1) % Text::Split(spin.Setting("MapBonusIndices"), '&').Count();
    state.AccumulatedPurpleOrbsInCurrentStep -= state.RequiredPurpleOrbsInCurrentStep;
    state.RequiredPurpleOrbsInCurrentStep = EntryOf(spin, "MapBonusIndices", state.MapSteps)[1];
    // After the map's last step, `MapSteps` starts again at 0. `IsMapRespin` tells the client to show the end of the map, and not its
    // beginning.
    if (state.MapSteps == 0) spin.Record<NileSpellSlotDataSTO>().IsMapRespin = true;
    spin.step.free = spin.Number("Spins");
}

// Each step that the player reaches on the machine's map wins free spins. Lets him choose respins instead. His next request tells which he
// has chosen.
void OfferRespins(Spin& spin) {
    if (spin.kind == Spin::Kind::NewGame || spin.IsInFreeGame() || !spin.State<NileSpellPlayerStateEntry>().NewMapStepReached) return;
    RoundState& round = spin.round;
    round.respinsLeft = round.respinsAwarded = spin.NumbersIn("RespinCount").First();
    round.held.Clear();
    spin.Record<NileSpellSlotDataSTO>().NumberOfRespins = round.respinsLeft;
}

void PrepareFreeSpin(Spin& spin) {
    const List<int> range = EntryOf(spin, "FreeGameWildMultiplierRanges", KindOfStep(spin));
    List<int> multipliers;
    for (const auto& [id, row] : spin.Rows<NileSpellMapFGBonusWeightsVO>())
        if (row->Multiplier >= range.First() && row->Multiplier <= range.Last()) multipliers.Add(row->Multiplier);
    spin.Record<NileSpellSlotDataSTO>().RewardMultiplier = spin.random.Pick(multipliers);
}

// A random value for an orb in respins that a step of the map has brought, as a multiple of the bet.
double DrawOrb(const Spin& spin) {
    using Row = NileSpellProgPrizeWeightVO;
    static constexpr std::array weights{&Row::ProgNonWinBonus0, &Row::ProgNonWinBonus1, &Row::ProgNonWinBonus2, &Row::ProgNonWinBonus3,
                                        &Row::ProgNonWinBonus4};
    return double(spin.Draw<Row>(weights.at(KindOfStep(spin)))->Value);
}

void PrepareRespin(Spin& spin) {
    Step& step = spin.step;
    if (IsOfMap(spin)) spin.Record<NileSpellSlotDataSTO>().IsProgUpgraded = true;
    if (!IsOfMap(spin) && !spin.Kept<NileSpellSlotDataSTO>().IsProgUpgraded) return;
    for (int cell = 0; cell < 15; ++cell) {
        step.kinds.Add(PurpleOrb);
        if (IsOfMap(spin)) step.values.Add(DrawOrb(spin));
    }
    // Respins that a step of the map has brought begin without orbs. The first one lands some, so that the player always wins something.
    if (spin.round.held.IsEmpty() && step.hold.IsNull()) step.hold = spin.random.Range(3, 5);
}

void Prepare(Spin& spin) {
    spin.State<NileSpellPlayerStateEntry>().NewMapStepReached = false;
    if (IsOfMap(spin)) spin.Record<NileSpellSlotDataSTO>().IsMapRespin = true;
    if (spin.kind == Spin::Kind::Respin) PrepareRespin(spin);
    else if (spin.IsInBaseGame()) PrepareMeter(spin);
    else PrepareFreeSpin(spin);
}

void Settle(Spin& spin) {
    const Face& face = spin.Main().face;
    const auto isSpell = [&](Cell cell) { return cell.col == MiddleReel && face[cell] == spin.Symbol(Wild); };
    auto& record = spin.Record<NileSpellSlotDataSTO>();
    const std::int64_t multiplier = std::max<std::int64_t>(1, record.RewardMultiplier);
    if (spin.kind != Spin::Kind::Respin) spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isSpell) ? multiplier : 1; });
    if (spin.IsInFreeGame() || spin.step.respins > 0) return;

    // Counts the orbs of an ordinary spin. The orbs that respins hold are counted only when the respins end.
    if (spin.kind == Spin::Kind::Ordinary) {
        const List<Cell> orbs = face.CellsOf(spin.Symbol(PurpleOrb));
        record.PurpleOrbsInRegularSpin = Rules::CellText::Write(orbs, Rules::CellText::HeldCells);
        CountPurpleOrbs(spin, orbs.Count());
    } else if (spin.round.respinsLeft == 0) {
        record.IsEndOfRespin = true;
        spin.Memory<StepKind>().reset();
        CountPurpleOrbs(spin, spin.round.held.Count([](const HeldSymbol& held) { return held.symbol == PurpleOrb; }));
    }
}

const MachineHooks hooks("NileSpell", {.prepare = Prepare, .show = ShowSpells, .settle = Settle, .describe = OfferRespins});

}

}
