#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::SwiftPotMaxStack {
namespace {

constexpr const char* Pot = "SPMS_Pot";
constexpr Rules::CellText::Form StickyCells{'~', ','};

// So many pots in one window pay so many times its bet, or win that jackpot.
void PayPots(Spin& spin, int pots) {
    for (const auto& [count, times] : spin.Number<Dictionary<std::string, int>>("PotPays"))
        if (count == ToText(pots)) spin.Pay(Saturate::Multiply(times * spin.machine.plan.minBets[0], spin.round.multiplier));
    for (const auto& [jackpot, count] : spin.Number<Dictionary<std::string, int>>("Pots"))
        if (count == pots) spin.WinJackpot(jackpot);
}

// From the spin that wins the free game to its last, which pays them.
void StickPots(Spin& spin) {
    const bool isFreeSpin = !spin.mode.name.empty();
    if (!isFreeSpin && spin.step.free == 0) return;

    JsonValue all = JsonValue::Array(), landed = JsonValue::Array();
    List<int> counts;
    for (const Window& window : spin.windows) {
        List<Cell> stuck = isFreeSpin ? Rules::CellText::Read(spin.round.memory[all.Count()].AsText()) : List<Cell>();
        const List<Cell> fresh = window.face.CellsOf(spin.Symbol(Pot)).Where([&](Cell cell) { return !stuck.Contains(cell); });
        stuck.AddRange(fresh);
        counts.Add(stuck.Count());
        all.Add(Rules::CellText::Write(stuck, StickyCells));
        landed.Add(Rules::CellText::Write(fresh, StickyCells));
    }
    spin.fields.Set("StickyMap", spin.round.memory = all);
    spin.fields.Set("NewStickyMap", landed);
    if (!isFreeSpin || spin.round.spinsLeft > 1) return;

    // A record names one jackpot, the last that is won: the highest.
    std::ranges::sort(counts);
    for (const int count : counts) PayPots(spin, count);
}

const MachineHooks hooks("SwiftPotMaxStack", {.settle = StickPots});

}
}
