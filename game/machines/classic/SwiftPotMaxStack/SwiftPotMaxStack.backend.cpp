#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::SwiftPotMaxStack {
namespace {

constexpr const char* Pot = "SPMS_Pot";
constexpr Rules::CellText::Form StickyCells{'~', ','};

// What the pots of one window pay, by their number: times the bet of one window, or a jackpot. The screen's ladder says the same.
constexpr struct {
    int times = 0;
    const char* jackpot = nullptr;
} Prizes[] = {{}, {}, {}, {3}, {5}, {8}, {12}, {.jackpot = "Mini"}, {.jackpot = "Major"}, {.jackpot = "Grand"}};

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
    for (const int count : counts)
        if (Prizes[count].jackpot) spin.WinJackpot(Prizes[count].jackpot);
        else spin.Pay(Saturate::Multiply(Prizes[count].times * spin.machine.plan.minBets[0], spin.round.multiplier));
}

const MachineHooks hooks("SwiftPotMaxStack", {.settle = StickPots});

}
}
