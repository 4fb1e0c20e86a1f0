#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackSlotDataSTO.h"

namespace Com::Velquor::Server::SwiftPotMaxStack {
namespace {

constexpr const char* Pot = "SPMS_Pot";
constexpr Rules::CellText::Form StickyCells{'~', ','};

// Pays one window by its number of pots: a multiple of its bet, or a jackpot.
void PayPots(Spin& spin, int pots) {
    for (const auto& [count, times] : spin.Number<Dictionary<std::string, int>>("PotPays"))
        if (count == ToText(pots)) spin.Pay(Saturate::Multiply(times * spin.machine.plan.minBets[0], spin.round.multiplier));
    for (const auto& [jackpot, count] : spin.Number<Dictionary<std::string, int>>("Pots"))
        if (count == pots) spin.WinJackpot(jackpot);
}

// Keeps the pots where they land, from the spin that wins the free game to the last free spin, which pays for them.
void StickPots(Spin& spin) {
    const bool isFreeSpin = spin.IsInFreeGame();
    if (!isFreeSpin && spin.step.free == 0) return;

    auto& record = spin.Record<Corvane::Backend::SwiftPotMaxStackSlotDataSTO>();
    auto& all = spin.Memory<List<std::string>>(); // the cells with pots, for each window
    all.Resize(spin.windows.Count());
    List<int> counts;
    for (const Window& window : spin.windows) {
        std::string& remembered = all[counts.Count()];
        List<Cell> stuck = Rules::CellText::Read(remembered);
        const List<Cell> fresh = window.face.CellsOf(spin.Symbol(Pot)).Where([&](Cell cell) { return !stuck.Contains(cell); });
        stuck.AddRange(fresh);
        counts.Add(stuck.Count());
        remembered = Rules::CellText::Write(stuck, StickyCells);
        record.NewStickyMap.Add(Rules::CellText::Write(fresh, StickyCells));
    }
    record.StickyMap = all;
    if (!spin.IsLast()) return;

    // Pays the windows with the most pots last. If several windows win a jackpot, the record names only the last one, which is then the
    // largest.
    std::ranges::sort(counts);
    for (const int count : counts) PayPots(spin, count);
}

const MachineHooks hooks("SwiftPotMaxStack", {.settle = StickPots});

}
}
