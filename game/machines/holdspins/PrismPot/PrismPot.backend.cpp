#include "backend/slots/Spin.h"
#include "game/machines/holdspins/PrismPot/PrismPotSlotDataSTO.h"

namespace Com::Velquor::Server::PrismPot {

namespace {

using Corvane::PrismPotRespinWeightVO;
using Corvane::Backend::HoldSpinSymbolInfo;
using Corvane::Backend::PrismPotSlotDataSTO;

// Gives a prism a random higher value from the table. The most valuable prisms have no rows there, and stay as they are.
void Raise(Spin& spin, HeldSymbol& prism) {
    const auto weightOf = [&](const PrismPotRespinWeightVO& row) {
        return spin.TimesBet(row.CurrentNumber) == prism.value ? row.Weight : 0;
    };
    if (const auto* raised = spin.Draw<PrismPotRespinWeightVO>(weightOf)) prism.value = spin.TimesBet(raised->FinalNumber);
}

void Settle(Spin& spin) {
    RoundState& round = spin.round;
    const bool hasPot = round.held.Any([&](const HeldSymbol& held) { return held.symbol == spin.Setting("Prog3SymbolId"); });
    if (spin.kind == Spin::Kind::Respin && round.respinsLeft > 0 && hasPot)
        for (HeldSymbol& held : round.held)
            if (held.symbol == spin.Setting("Prog2SymbolId")) {
                const auto before = spin.Record<PrismPotSlotDataSTO>().UnraisedPrisms.Add(Create<HoldSpinSymbolInfo>());
                before->Col = held.col;
                before->Row = held.row;
                before->Value = held.value;
                Raise(spin, held);
            }

    // A free spin pays all prizes on the reels at once, unless it starts respins.
    if (spin.kind == Spin::Kind::Ordinary && spin.IsInFreeGame() && spin.step.respins == 0)
        for (const HeldSymbol& prize : round.held) spin.Pay(prize.value, prize.prize);
}

const MachineHooks hooks("PrismPot", {.settle = Settle});

}

}
