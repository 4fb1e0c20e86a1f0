#include "backend/slots/Cascades.h"
#include "engine/core/values/NonZero.h"
#include "game/machines/classic/MoonLampMax/MoonLampMaxSlotDataSTO.h"

namespace Com::Velquor::Server::MoonLampMax {

namespace {

using Record = Corvane::Backend::MoonLampMaxSlotDataSTO;

constexpr const char *Ingot = "MLM_Ingot", *Lantern = "MLM_Lantern";

// How many ingots and lanterns this round has removed, separately for its base game and its free game. The keys consist of a mode's name
// and a symbol's id.
using Burst = Dictionary<std::string, int>;
int Collected(const Spin& spin, const char* id) { return spin.Memory<Burst>().Get(spin.mode.name + id); }

int LockedRows(const Spin& spin) {
    if (spin.IsInBaseGame()) return Record::INIT_LOCKED_ROWS_COUNT;
    return spin.Number<List<int>>("Lanterns").Count([&](int mark) { return Collected(spin, Lantern) < mark; });
}

Cascades::Kind KindOf(const Spin& spin) {
    return {.wild = "MLM_Wild", .prizes = {Ingot, Lantern}, .lockedRows = LockedRows(spin), .blank = "MLM_EX"};
}

// Hides the symbols in the locked rows while wins are counted; `Settle` shows them again. When the machine is opened, no wins are counted,
// and nothing is hidden.
void Show(const Spin& spin, Face& face) {
    if (spin.kind != Spin::Kind::NewGame) Cascades::HideLockedRows(spin, KindOf(spin), face);
}

void Settle(Spin& spin) {
    const int ingotsForSpins = NonZero(spin.Number("Ingots")), awardsBefore = Collected(spin, Ingot) / ingotsForSpins;
    for (const List<std::string>& removed : Cascades::Play(spin, KindOf(spin)))
        for (const char* id : {Ingot, Lantern})
            spin.Memory<Burst>().Ensure(spin.mode.name + id) += removed.Count([&](const std::string& each) { return each == id; });

    const int awards = Collected(spin, Ingot) / ingotsForSpins - awardsBefore;
    if (spin.kind == Spin::Kind::Purchase) spin.Kept<Record>().HyperBonusMultiplier = spin.cost / spin.Bet();
    else if (spin.IsInBaseGame()) spin.step.free = awards * spin.Number("Spins");
    else spin.step.extraFree = awards * spin.Number("MoreSpins");
}

void Describe(Spin& spin) {
    auto& record = spin.Record<Record>();
    for (int row = 0; row < LockedRows(spin); ++row) record.LockedRows.Add(row);
    record.NumOfLanterns = Collected(spin, Lantern);
    record.NumOfGoldIngots = Collected(spin, Ingot);
    const int ingotsForSpins = NonZero(spin.Number("Ingots"));
    record.NumOfExtraSpinsTrigger = (record.NumOfGoldIngots / ingotsForSpins + 1) * ingotsForSpins;
}

const MachineHooks hooks("MoonLampMax", {.show = Show, .settle = Settle, .describe = Describe});

}

}
