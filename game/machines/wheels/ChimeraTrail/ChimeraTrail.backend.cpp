// Some symbols are split into several parts, which count as a symbol each. In each spin, a random row of a table says how many parts each
// symbol has. Paid spins also fill three meters of free spins, one for each kind of wild. If the wheel stops at a kind, the player wins the
// free spins in its meter.
#include "backend/slots/Spin.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Server::ChimeraTrail {

namespace {

using Corvane::ChimeraTrailSplitSymbolsWeightVO;
using Corvane::ChimeraTrailWedgesInfoVO;
using Corvane::Backend::ChimeraTrailSlotDataSTO;
using Meters = Corvane::Backend::ChimeraTrailSpinsInfo;

int SettingOf(const Spin& spin, const char* name) { return spin.NumbersIn(name).First(); }

void FeedMeters(Spin& spin, ChimeraTrailSlotDataSTO& record, Meters& meters) {
    const List<int> ways = spin.NumbersIn("FreeSpinsNumSpinsToIncrementStr");
    bool* const levelUps[] = {&record.LevelUpFreeSpinWild1, &record.LevelUpFreeSpinWild2, &record.LevelUpFreeSpinWild3};
    for (int wild = 0; wild < Meters::Wilds; ++wild) {
        int &free = meters.FreeSpinsCount(wild), &spins = meters.SpinsCount(wild);
        if (free == 0) free = SettingOf(spin, "InitialProgressiveFreeSpinsMeter");
        spins += free < SettingOf(spin, "FreeSpinsMeterLimit");
        *levelUps[wild] = spins >= ways[wild];
        if (!*levelUps[wild]) continue;
        ++free;
        spins = 0;
    }
}

void DrawSplit(Spin& spin) {
    spin.Record<ChimeraTrailSlotDataSTO>().SplitSymbolVoId = spin.random.Pick(spin.Rows<ChimeraTrailSplitSymbolsWeightVO>().Keys());
    auto& kept = spin.Kept<ChimeraTrailSlotDataSTO>();
    if (spin.kind == Spin::Kind::Purchase)
        kept.FreeSpinsLevel = kept.HyperBonusMultiplier = spin.NumbersIn("HyperSpinMultipliersStr")[spin.option];
}

void Split(const Spin& spin, Face& face) {
    const auto& record = spin.Record<ChimeraTrailSlotDataSTO>();
    const Ptr<ChimeraTrailSplitSymbolsWeightVO> row = spin.Rows<ChimeraTrailSplitSymbolsWeightVO>().Get(record.SplitSymbolVoId);
    const int level = spin.IsInBaseGame() ? 1 : std::max(record.FreeSpinsLevel, 1);
    for (const Cell cell : face.Cells()) {
        std::string id = spin.IdOf(face[cell]);
        if (!id.ends_with("_X")) continue;
        id.back() = char('0' + (spin.evaluator.Symbol(face[cell]).isWild ? level : row ? row->Column(id).value_or(1) : 1));
        face[cell] = spin.Symbol(id);
    }
}

void AwardMeter(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary || spin.IsInFreeGame()) return;
    auto& record = spin.Record<ChimeraTrailSlotDataSTO>();
    Meters& meters = spin.State<Meters>();
    FeedMeters(spin, record, meters);
    if (record.WheelWedgeVoId.empty()) return;
    record.InitialSpinsInfo = Create<Meters>(meters);
    const int level = spin.Rows<ChimeraTrailWedgesInfoVO>()[record.WheelWedgeVoId]->FreeSpinsLevel;
    if (level == 0) return;
    record.FreeSpinsLevel = spin.Kept<ChimeraTrailSlotDataSTO>().FreeSpinsLevel = level;
    spin.step.free = std::exchange(meters.FreeSpinsCount(level - 1), SettingOf(spin, "InitialProgressiveFreeSpinsMeter"));
    meters.SpinsCount(level - 1) = 0;
}

const MachineHooks hooks("ChimeraTrail", {.prepare = DrawSplit, .show = Split, .settle = AwardMeter});

}

}
