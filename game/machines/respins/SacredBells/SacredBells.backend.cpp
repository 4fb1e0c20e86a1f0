#include "backend/slots/Respins.h"
#include "engine/core/text/Text.h"
#include "game/machines/respins/SacredBells/SacredBellsSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCells.backend.h"

// Each bell brings one of three features for the respins: one more respin, a second grid, or coins that are added to bells. It also fills
// the feature's meter, which says by how many percent respins with this feature win more. Respins have the features of all bells that have
// started them, and the percentages of these features are added up.
namespace Com::Velquor::Server::SacredBells {

namespace {

using Corvane::Backend::SacredBellsBaseGameRespinSymbolInfo;
using Corvane::Backend::SacredBellsSlotDataSTO;
using Meter = Corvane::Backend::SacredBellsFeature;

struct Feature {
    const char* name;
    bool SacredBellsSlotDataSTO::*flag;
};
constexpr Feature Features[] = {{"ExtraSpin", &SacredBellsSlotDataSTO::HasExtraRespin},
                                {"Ultra", &SacredBellsSlotDataSTO::HasBooster},
                                {"Double", &SacredBellsSlotDataSTO::HasDoubleMachines}};
constexpr int Grids = 2;
// By how many percent bought respins win more. For other respins, the meters that bells have filled decide that.
constexpr int BoughtPercentage = 10;

int CellsOfGrid(const Spin& spin) { return spin.Main().face.Cells().Count(); }
// How many respins each grid has left.
List<int>& LeftOf(Spin& spin) { return spin.Memory<List<int>>(); }

// Adds a bell to the meter of a feature. Respins with this feature win more by the meter's percentage, which rises whenever enough bells
// have come. The setting RespinSymbolThresholdsStr lists the percentages, each with the number of bells that it takes to reach the next
// one.
void Feed(const Spin& spin, Meter& meter) {
    const auto levels = Text::Split(spin.Setting("RespinSymbolThresholdsStr"), '&').Select([](const std::string& level) {
        return Text::Split(level, '~').Select([](const std::string& number) { return std::stoi(number); });
    });
    const int level = levels.FindIndex([&](const List<int>& entry) { return entry[0] == meter.Percentage; });
    if (level < 0) return;
    if (++meter.Progress < levels[level][1]) return;
    meter.Progress = 0;
    meter.Percentage = levels.HasIndex(level + 1) ? levels[level + 1][0] : spin.NumbersIn("PercentageLimit").First();
}

Meter& MeterOf(Spin& spin, const std::string& feature) {
    return *spin.State<Corvane::Backend::SacredBellsStateEntry>().FeaturesList.Find(
        [&](const auto& meter) { return meter->Name == feature; });
}

// Picks random features for `count` bells; the step's `own` can name the first of them. If the bells start respins, picks different ones as
// long as there are any left, as the same feature twice would bring nothing more.
List<std::string> DrawFeatures(Spin& spin, int count) {
    List<std::string> drawn;
    for (const JsonValue& name : spin.step.own.Items()) drawn.Add(name.AsText());
    List<std::string> names;
    for (const Feature& feature : Features) names.Add(feature.name);
    while (drawn.Count() < count) {
        const List<std::string> fresh = names.Where([&](const std::string& name) { return !drawn.Contains(name); });
        drawn.Add(spin.random.Pick(spin.step.respins > 0 && !fresh.IsEmpty() ? fresh : names));
    }
    return drawn;
}

void FeedMeters(Spin& spin, const List<std::string>& features) {
    auto& landed = spin.Record<SacredBellsSlotDataSTO>().BaseGameRespinSymbols;
    for (int i = 0; i < spin.round.held.Count(); ++i) {
        const HeldSymbol& bell = spin.round.held[i];
        landed.Add(Create<SacredBellsBaseGameRespinSymbolInfo>(
            SacredBellsBaseGameRespinSymbolInfo{bell.col, bell.row, bell.stripIndex, features[i], bell.value}));
        Feed(spin, MeterOf(spin, features[i]));
    }
}

void StartRespins(Spin& spin, const List<std::string>& features) {
    auto &record = spin.Record<SacredBellsSlotDataSTO>(), &kept = spin.Kept<SacredBellsSlotDataSTO>();
    int percentage = spin.kind == Spin::Kind::Purchase ? BoughtPercentage : 0;
    for (const Feature& feature : Features) {
        const bool isOn = features.Contains(feature.name);
        record.*feature.flag = kept.*feature.flag = isOn;
        if (!isOn || spin.kind == Spin::Kind::Purchase) continue;
        Meter& meter = MeterOf(spin, feature.name);
        percentage += meter.Percentage;
        meter.Progress = meter.Percentage = 0;
    }
    record.RespinWinPercentage = percentage;
    spin.Insist(kept.RespinWinPercentage, percentage);
    spin.step.respins += features.Contains("ExtraSpin");

    const bool hasSecond = features.Contains("Double");
    LeftOf(spin) = {spin.step.respins, hasSecond ? spin.step.respins : 0};
    // The second grid begins with the same bells.
    for (HeldSymbol bell : hasSecond ? Respins::HeldIn(spin, 0) : List<HeldSymbol>()) {
        bell.grid = 1;
        spin.round.held.Add(bell);
    }
}

// Lets new bells land, but only on a grid that still has respins.
void DrawBells(Spin& spin) {
    if (spin.kind != Spin::Kind::Respin) return;
    Respins::Open(spin, Respins::FreePlaces(spin).Where([&](const HeldSymbol& place) { return LeftOf(spin)[place.grid] > 0; }),
                  [&](const HeldSymbol&) { return spin.machine.plan.respins.chance; });
}

// Adds coins to a random bell on this grid. If the feature "Ultra" is on, each respin does this on each grid that it has turned.
std::string RaiseBell(Spin& spin, int grid) {
    const List<HeldSymbol> bells = Respins::HeldIn(spin, grid);
    if (bells.IsEmpty()) return {};
    const HeldSymbol& chosen = spin.random.Pick(bells);
    const std::int64_t added = spin.TimesBet(spin.random.Pick(List<double>{0.2, 0.2, 0.3, 0.5, 1}));
    for (HeldSymbol& bell : spin.round.held)
        if (bell.grid == grid && bell.col == chosen.col && bell.row == chosen.row) bell.value = Saturate::Add(bell.value, added);
    return Format("{0}@{1}@{2},", chosen.col, chosen.row, added);
}

void PayBonuses(Spin& spin, const SacredBellsSlotDataSTO& record) {
    for (int grid = 0; grid < Grids; ++grid) {
        const List<HeldSymbol> bells = Respins::HeldIn(spin, grid);
        std::int64_t sum = 0;
        for (const HeldSymbol& bell : bells) sum = Saturate::Add(sum, bell.value);
        spin.Pay(Saturate::Multiply(sum, record.RespinWinPercentage) / 100);
        if (bells.Count() == CellsOfGrid(spin)) spin.Pay(record.FullGridPrize);
    }
}

void SettleRespin(Spin& spin, SacredBellsSlotDataSTO& record) {
    RoundState& round = spin.round;
    for (int grid = 0; grid < Grids; ++grid) {
        int& left = LeftOf(spin)[grid];
        if (left == 0) continue;
        const bool isFull = Respins::HeldIn(spin, grid).Count() == CellsOfGrid(spin), hasLanded = !spin.step.hold[grid].AsText().empty();
        left = isFull ? 0 : hasLanded ? round.respinsAwarded : left - 1;
        if (record.HasBooster) (grid == 0 ? record.UpgradedRespinSymbols : record.UpgradedAdditionalRespinSymbols) = RaiseBell(spin, grid);
    }
    round.respinsLeft = std::max(LeftOf(spin)[0], LeftOf(spin)[1]);
    if (round.respinsLeft > 0) return;
    PayBonuses(spin, record);
    BlankCells::Replace(spin);
}

void SettleBells(Spin& spin) {
    auto& record = spin.Record<SacredBellsSlotDataSTO>();
    if (spin.kind == Spin::Kind::Respin) {
        SettleRespin(spin, record);
    } else {
        const List<std::string> features = DrawFeatures(spin, spin.kind == Spin::Kind::Purchase ? 0 : spin.round.held.Count());
        if (spin.kind != Spin::Kind::Purchase) FeedMeters(spin, features);
        if (spin.step.respins == 0) return;
        StartRespins(spin, features);
    }
    spin.Insist(record.NumberOfRespins, LeftOf(spin)[0]);
    record.NumberOfAdditionalRespins = LeftOf(spin)[1];
    record.NumberOfAdditionalRespinSymbols = Respins::HeldIn(spin, 1).Count();
}

const MachineHooks hooks("SacredBells", {.prepare = DrawBells, .settle = SettleBells});

}

}
