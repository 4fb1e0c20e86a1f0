#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::IronRam {

namespace {

void ShowIronRamMetal(const Spin& spin, Face& face) {
    const SymbolNumber ram = spin.Symbol(spin.fields["UseGoldSymbol"].AsBool() ? "RX_BN2" : "RX_BN1");
    for (const Cell cell : face.CellsOf(spin.Symbol("RX_BNX"))) face[cell] = ram;
}

// Each paid spin counts for both metals, until their counters are full.
void CountIronRamSpin(Spin& spin, const std::string& metal) {
    JsonValue& state = spin.State();
    const int spins = state[metal + "SpinsCount"].AsInt();
    if (spins >= spin.NumbersIn(metal + "SpinsMax")[0]) return;
    const int paid = (state[metal + "PaidSpins"].AsInt() + 1) % spin.NumbersIn(metal + "SpinsIncrement")[0];
    state.Set(metal + "PaidSpins", paid);
    state.Set(metal + "SpinsCount", spins + (paid == 0));
}

// A won counter stays as it is until its first free spin, so that the player sees what he has won.
void SettleIronRamSpin(Spin& spin) {
    JsonValue& won = spin.round.memory;
    if (spin.kind == Spin::Kind::Purchase) return;
    if (!spin.mode.name.empty()) {
        if (won.IsNull()) return;
        for (const char* count : {"SpinsCount", "PaidSpins"})
            spin.State().Set(won.AsText() + count, spin.machine.plan.state.start[won.AsText() + count]);
        won = {};
        return;
    }
    for (const char* metal : {"Silver", "Gold"}) CountIronRamSpin(spin, metal);
    if (spin.step.free == 0) return;
    won = spin.fields["UseGoldSymbol"].AsBool() ? "Gold" : "Silver";
    spin.step.free = spin.State()[won.AsText() + "SpinsCount"].AsInt();
    spin.fields.Set("Won" + won.AsText(), true);
}

const MachineHooks ironRamHooks("IronRam", {.show = ShowIronRamMetal, .settle = SettleIronRamSpin});

}

}
