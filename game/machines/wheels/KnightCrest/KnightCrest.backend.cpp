#include "backend/slots/Spin.h"
#include "game/machines/wheels/KnightCrest/KnightCrestRecords.h"

namespace Com::Velquor::Server::KnightCrest {
namespace {

using Corvane::KnightCrestWildMultiplierWeightVO;
using Corvane::Backend::KnightCrestSlotDataSTO;

// The table row that says on which reels wilds will double the wins of the next spin. All bets share it.
struct NextReels {
    std::string DoubleWildVOId;

    FIELDS(NextReels, void, DoubleWildVOId)
};

// On some reels, wilds are double. Each spin of the base game announces these reels for the next one. Reads which reels were announced for
// this spin, and draws those for the next spin.
void TakeDoubleWildReels(Spin& spin) {
    if (spin.IsInFreeGame()) return;
    const auto& rows = spin.Rows<KnightCrestWildMultiplierWeightVO>();
    std::string& next = spin.State<NextReels>().DoubleWildVOId;
    spin.step.own = JsonValueOf(rows[next]->Reels);
    next = spin.random.Pick(rows.Keys());
}

void ShowDoubleWilds(const Spin& spin, Face& face) {
    const SymbolNumber wild = spin.Symbol("KCR_Wild");
    for (int col = 0; col < spin.step.own.Count(); ++col)
        for (int row = 0; spin.step.own[col] == true && row < face.Rows(col); ++row)
            if (face[{col, row}] == wild) face[{col, row}] = spin.Symbol("KCR_DoubleWild");
}

void NameNextReels(Spin& spin) {
    auto& record = spin.Record<KnightCrestSlotDataSTO>();
    record.DoubleWildVOId = spin.State<NextReels>().DoubleWildVOId;
    record.SpinMultiplier = spin.step.multiplier;
}

const MachineHooks hooks("KnightCrest", {.prepare = TakeDoubleWildReels, .show = ShowDoubleWilds, .describe = NameNextReels});

}
}
