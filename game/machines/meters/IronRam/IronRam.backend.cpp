#include "backend/slots/Spin.h"
#include "engine/core/values/NonZero.h"
#include "game/machines/meters/IronRam/IronRamSlotDataSTO.h"

namespace Com::Velquor::Server::IronRam {

namespace {

using Corvane::Backend::IronRamSlotDataSTO;
using Counters = Corvane::Backend::IronRamSpinsInfo;

struct Metal {
    std::string name;
    int Counters::*spins;
    int Counters::*paidSpins;
    bool IronRamSlotDataSTO::*won;
};
const Metal Silver{"Silver", &Counters::SilverSpinsCount, &Counters::SilverPaidSpins, &IronRamSlotDataSTO::WonSilver};
const Metal Gold{"Gold", &Counters::GoldSpinsCount, &Counters::GoldPaidSpins, &IronRamSlotDataSTO::WonGold};

void ShowMetal(const Spin& spin, Face& face) {
    const SymbolNumber ram = spin.Symbol(spin.Record<IronRamSlotDataSTO>().UseGoldSymbol ? "RX_BN2" : "RX_BN1");
    for (const Cell cell : face.CellsOf(spin.Symbol("RX_BNX"))) face[cell] = ram;
}

// Counts a paid spin for the next free game of the kind `metal`, Silver or Gold. Every few paid spins add a free spin to it, up to a limit.
void CountSpin(Spin& spin, const Metal& metal) {
    Counters& counters = spin.State<Counters>();
    int &spins = counters.*metal.spins, &paid = counters.*metal.paidSpins;
    if (spins >= spin.NumbersIn(metal.name + "SpinsMax")[0]) return;
    paid = (paid + 1) % NonZero(spin.NumbersIn(metal.name + "SpinsIncrement")[0]);
    spins += paid == 0;
}

// A won free game has as many spins as its kind's counter shows. The first free spin resets the counter, so that the player first sees what
// he has won.
void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    auto& won = spin.Memory<std::string>(); // the kind of free game that he has won, Silver or Gold; empty once its counter was reset
    Counters& counters = spin.State<Counters>();
    if (spin.IsInFreeGame()) {
        if (won.empty()) return;
        const Metal& metal = won == Gold.name ? Gold : Silver;
        const auto start = FromJsonValue<Counters>(spin.machine.plan.state.start);
        for (int Counters::*count : {metal.spins, metal.paidSpins}) counters.*count = (*start).*count;
        won.clear();
        return;
    }
    for (const Metal& metal : {Silver, Gold}) CountSpin(spin, metal);
    if (spin.step.free == 0) return;
    auto& record = spin.Record<IronRamSlotDataSTO>();
    const Metal& metal = record.UseGoldSymbol ? Gold : Silver;
    won = metal.name;
    spin.step.free = counters.*metal.spins;
    record.*metal.won = true;
}

const MachineHooks hooks("IronRam", {.show = ShowMetal, .settle = Settle});

}

}
