#include "backend/slots/Prizes.h"
#include "backend/slots/Respins.h"
#include "game/machines/respins/TaikoStack/TaikoStackRecords.h"
#include "game/machines/respins/TaikoStack/TaikoStackSlotDataSTO.h"

namespace Com::Velquor::Server::TaikoStack {

namespace {

using Corvane::TaikoStackRespinModeInfo;
using Corvane::Backend::TaikoStackAdditionalMachinesInfo;
using Corvane::Backend::TaikoStackSlotDataSTO;

// The chance that a coin lands on a free cell. Tall windows have more cells but a lower chance, so that all windows get about as many
// coins.
double CoinChance(const TaikoStackRespinModeInfo& mode) { return mode.numOfRows > 3 ? 0.055 : 0.08; }

List<std::string> ModesOf(const Spin& spin) { return Text::Split(spin.Setting("RespinModes"), '&'); }

// Returns the mode of the free game, which a purchase or the request of the first free spin has chosen. If a new version of the machine no
// longer has that mode, pays the coins held so far, and the game begins again in another mode.
TaikoStackRespinModeInfo TakeMode(Spin& spin) {
    const List<std::string> modes = ModesOf(spin);
    std::string& mode = spin.Kept<TaikoStackSlotDataSTO>().RespinMode;
    if (!modes.Contains(mode)) {
        mode = spin.parameter.empty() ? modes.First() : spin.parameter;
        if (!modes.Contains(mode)) Throw(Format("{0} has no mode \"{1}\"", spin.machine.plan.title, spin.parameter));
        for (const HeldSymbol& coin : std::exchange(spin.round.held, {}))
            spin.Pay(Saturate::Multiply(coin.value, coin.multiplier), coin.prize);
        spin.round.spinsLeft = TaikoStackRespinModeInfo(0, mode).numOfFreeSpins;
    }
    return {modes.IndexOf(mode), mode};
}

// Draws a random value for a coin. `share` is 1 divided by the number of windows. More windows show more coins, so each coin is worth less,
// and more rarely brings a prize or an extra spin. So all modes pay the same on average.
JsonValue DrawCoin(const Spin& spin, double share) {
    const Prizes::Cash cash = Prizes::DrawCash(spin, spin.machine.plan.respins);
    if (cash.prize.empty() && cash.value > 0) return share * double(cash.value) / double(spin.Bet());
    if (!spin.random.Chance(share)) return DrawCoin(spin, share);
    return cash.prize.empty() ? JsonValue(0) : JsonValue(cash.prize);
}

void DealCoins(Spin& spin, const TaikoStackRespinModeInfo& mode) {
    Step& step = spin.step;
    const int free = Respins::FreePlaces(spin).Count();
    int coins = 0;
    if (step.hold == "all") coins = free;
    else if (!step.hold.IsNull()) coins = std::min(free, step.hold.AsInt() * mode.numOfMachines);
    else
        for (int place = 0; place < free; ++place) coins += spin.random.Chance(CoinChance(mode));
    step.hold = coins;
    while (step.values.Count() < coins) step.values.Add(DrawCoin(spin, 1.0 / mode.numOfMachines));
    for (int coin = 0; coin < coins; ++coin) step.extraFree += step.values[coin] == 0;
}

void Prepare(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.Kept<TaikoStackSlotDataSTO>().RespinMode = ModesOf(spin)[spin.option];
    if (!Respins::IsMadeOf(spin.mode)) return;
    const TaikoStackRespinModeInfo mode = TakeMode(spin);
    spin.Record<TaikoStackSlotDataSTO>().NumOfFixedRows = mode.numOfRows;
    for (int window = 0; window < mode.numOfMachines; ++window)
        spin.windows.Add({.face = Face(List<int>::Filled(mode.numOfColumns, mode.numOfRows))});
    DealCoins(spin, mode);
}

// In the free game, coins stay where they land. If they fill all cells, the game ends early. If the player has bought the game, each coin
// also gets the multiplier that he has paid for.
void Settle(Spin& spin) {
    if (!Respins::IsMadeOf(spin.mode)) return;
    if (spin.round.isBought)
        for (HeldSymbol& coin : spin.round.held) coin.multiplier = int(spin.boughtTimes);
    if (Respins::FreePlaces(spin).IsEmpty()) spin.MakeLast();
}

void Describe(Spin& spin) {
    if (!Respins::IsMadeOf(spin.mode)) return;
    auto& record = spin.Record<TaikoStackSlotDataSTO>();
    record.IsMajorJackpotWin = !spin.jackpotsWon.IsEmpty();
    for (int window = 1; window < spin.windows.Count(); ++window) {
        const auto coins = Respins::InfosOf(spin, window);
        record.AdditionalMachineInfo.Add(Create<TaikoStackAdditionalMachinesInfo>(
            TaikoStackAdditionalMachinesInfo{coins.Count(), Respins::CellsOf(spin, window), spin.windows[window].stops, coins}));
    }
}

const MachineHooks hooks("TaikoStack", {.prepare = Prepare, .settle = Settle, .describe = Describe});

}

}
