#include "game/machines/respins/blanks/BlankCells.backend.h"

namespace Com::Velquor::Server::MagmaQueen {

namespace {

constexpr const char* MagmaMultiplier = "WildMultiplier";
constexpr int HighestMagmaMultiplier = 10;

void EndMagmaRespins(Spin& spin) {
    if (spin.round.respinsLeft > 0) return;
    const bool isFull = spin.round.held.Count() == spin.Main().face.Cells().Count();
    spin.fields.Set("IsBonusAwarded", isFull);
    if (isFull) spin.Pay(spin.TimesBet(spin.NumbersIn("RespinsFullGridBonus").First()));
    BlankCells::Replace(spin);
}

// Outside the respins a cashpot lies on the reels only when it pays.
void PayCashpotsOnReels(Spin& spin) {
    spin.fields.Set("NumberOfRespinSymbols", 0);
    const bool isAwarded = spin.fields["IsCORAwarded"].AsBool();
    for (HeldSymbol& ember : spin.round.held) {
        if (ember.prize.empty()) continue;
        if (isAwarded) spin.Pay(ember.value);
        else ember.prize.clear(), ember.value = spin.Bet();
    }
}

// Each flame on the reels adds 1, and counts for this spin already.
void RaiseMagmaWilds(Spin& spin) {
    const Face& face = spin.Main().face;
    JsonValue& kept = spin.round.kept;
    const int before = kept.Contains(MagmaMultiplier) ? kept[MagmaMultiplier].AsInt() : 1;
    const int multiplier = std::min(before + face.Count(spin.Symbol("MQ_Spark")), HighestMagmaMultiplier);
    kept.Set(MagmaMultiplier, multiplier);
    spin.fields.Set(MagmaMultiplier, multiplier);
    spin.fields.Set("IsMultiplierIncrement", multiplier > before);
    const auto isWild = [&](Cell cell) { return face[cell] == spin.Symbol("MQ_WildX"); };
    spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isWild) ? multiplier : 1; });
}

void SettleMagmaQueen(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin) return EndMagmaRespins(spin);
    if (spin.step.respins == 0) PayCashpotsOnReels(spin);
    if (spin.mode.name == "Free") RaiseMagmaWilds(spin);
}

const MachineHooks magmaQueenHooks("MagmaQueen", {.settle = SettleMagmaQueen});

}

}
