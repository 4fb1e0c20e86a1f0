// Feeds the meters, and decides what the wheel and the cash spins pay.
#include "backend/slots/Prizes.h"
#include "backend/slots/Respins.h"
#include "engine/core/Json.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSlotDataSTO.h"

namespace Com::Velquor::Server::PalmIsle {

namespace {

using IsleState = Corvane::Backend::PalmIsleCashSpinsStateEntry;

std::int64_t CashInView(const Spin& spin) {
    std::int64_t sum = 0;
    for (const HeldSymbol& orb : spin.round.held) sum = Saturate::Add(sum, orb.value);
    return sum;
}

// In this record and in all to the feature's end.
void Keep(Spin& spin, const char* field, const JsonValue& value) {
    for (JsonValue* values : {&spin.fields, &spin.round.kept}) values->Set(field, value);
}

// A multiplier, or a meter whose cash spins are played now. That one starts again.
void TurnIsleWheel(Spin& spin, IsleState& state) {
    spin.fields.Set("StateForWheel", JsonValueOf(state));
    const JsonValue& wedge = spin.machine.plan.tables["PalmIsleWheelInfo"][spin.fields["WheelWedgeVoId"].AsText()];
    const int value = wedge["Value"].AsInt();
    if (wedge.Contains("IsMultiplier")) {
        spin.fields.Set("CashMultiplier", value);
        return spin.Pay(Saturate::Multiply(CashInView(spin), value));
    }
    const IsleState::Meter& meter = IsleState::Meters()[value - 1];
    Keep(spin, "CashSpinsLevel", meter.level);
    spin.step.respins = state.*meter.count;
    state.Reset(meter);
}

// The round remembers how many have been played, and what the reels show meanwhile.
void StartCashSpins(Spin& spin) {
    Round& round = spin.round;
    const Face& face = spin.Main().face;
    const List<int> shown = face.Cells().Select([&](Cell cell) { return int(face[cell]); });
    round.memory = JsonValue::Object({{"Played", 0}, {"Reels", JsonValueOf(shown)}});
    Keep(spin, "TotalNumberOfRespins", spin.step.respins);
    if (!round.isBought) return;
    Keep(spin, "IsHyperBonus", true);
    Keep(spin, "CashSpinsLevel", round.kept["HyperBonusMultiplier"]);
}

// A full grid is paid at once, times the level, and brings further cash spins. The last one names the face with which the reels come back.
void SettleCashSpin(Spin& spin) {
    Round& round = spin.round;
    const int played = round.memory["Played"].AsInt() + 1;
    round.memory.Set("Played", played);
    int total = round.kept["TotalNumberOfRespins"].AsInt();
    if (Respins::FreePlaces(spin).IsEmpty()) {
        spin.Pay(Saturate::Multiply(CashInView(spin), round.kept["CashSpinsLevel"].AsInt()));
        Keep(spin, "TotalNumberOfRespins", total += spin.NumbersIn("NumOfExtraRespins").First());
    }
    round.respinsLeft = total - played;
    if (round.respinsLeft > 0) return;
    Face& face = spin.Main().face;
    const List<Cell> cells = face.Cells();
    for (int i = 0; i < cells.Count(); ++i) face[cells[i]] = SymbolNumber(round.memory["Reels"][i].AsInt());
}

void PreparePalmIsle(Spin& spin) {
    Prizes::SellMultiplier(spin);
    // The grid that was full is empty again.
    if (spin.kind == Spin::Kind::Respin && Respins::FreePlaces(spin).IsEmpty()) spin.round.held.Clear();
}

void SettlePalmIsle(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    if (spin.kind == Spin::Kind::Respin) return SettleCashSpin(spin);
    if (spin.kind == Spin::Kind::Ordinary && spin.mode.name.empty()) {
        IsleState state = *FromJsonValue<IsleState>(spin.State());
        state.CountSpin();
        if (spin.fields.Contains("WheelWedgeVoId")) TurnIsleWheel(spin, state);
        spin.State() = JsonValueOf(state);
    }
    if (spin.step.respins > 0) StartCashSpins(spin);
}

const MachineHooks palmIsleHooks("PalmIsle", {.prepare = PreparePalmIsle, .settle = SettlePalmIsle});

}

}
