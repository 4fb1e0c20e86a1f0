#include "game/machines/respins/MagmaQueen/MagmaQueenSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCells.backend.h"

namespace Com::Velquor::Server::MagmaQueen {

namespace {

using Corvane::Backend::MagmaQueenSlotDataSTO;

constexpr int HighestMultiplier = 10;

void EndRespins(Spin& spin) {
    if (spin.round.respinsLeft > 0) return;
    const bool isFull = spin.round.held.Count() == spin.Main().face.Cells().Count();
    spin.Record<MagmaQueenSlotDataSTO>().IsBonusAwarded = isFull;
    if (isFull) spin.Pay(spin.TimesBet(spin.NumbersIn("RespinsFullGridBonus").First()));
    BlankCells::Replace(spin);
}

// Pays the cashpots, embers with a special prize, that have landed without starting respins. If the outcome doesn't want that, turns them
// into ordinary embers, as the reels never show a cashpot that doesn't pay.
void PayCashpotsOnReels(Spin& spin) {
    auto& record = spin.Record<MagmaQueenSlotDataSTO>();
    spin.Insist(record.NumberOfRespinSymbols, 0);
    for (HeldSymbol& ember : spin.round.held) {
        if (ember.prize.empty()) continue;
        if (record.IsCORAwarded) {
            spin.Pay(ember.value, ember.prize);
        } else {
            ember.prize.clear();
            ember.value = spin.Bet();
        }
    }
}

// Each flame on the reels adds 1 to the multiplier of wilds, already for this spin.
void RaiseWilds(Spin& spin) {
    const Face& face = spin.Main().face;
    auto& record = spin.Record<MagmaQueenSlotDataSTO>();
    int& kept = spin.Kept<MagmaQueenSlotDataSTO>().WildMultiplier;
    const int before = std::max(kept, 1), multiplier = std::min(before + face.Count(spin.Symbol("MQ_Spark")), HighestMultiplier);
    record.WildMultiplier = kept = multiplier;
    record.IsMultiplierIncrement = multiplier > before;
    const auto isWild = [&](Cell cell) { return face[cell] == spin.Symbol("MQ_WildX"); };
    spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isWild) ? multiplier : 1; });
}

void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin) return EndRespins(spin);
    if (spin.step.respins == 0) PayCashpotsOnReels(spin);
    if (spin.IsInFreeGame()) RaiseWilds(spin);
}

const MachineHooks hooks("MagmaQueen", {.settle = Settle});

}

}
