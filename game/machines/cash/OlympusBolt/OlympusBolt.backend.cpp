#include "game/machines/cash/OlympusBolt/OlympusBoltSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

namespace Com::Velquor::Server::OlympusBolt {

namespace {

using Corvane::Backend::OlympusBoltSlotDataSTO;

// How many rows each reel has. Each spin gets a random one of these lists, and more than half of them have five reels with three rows.
const List<List<int>> Grids = {{3, 3, 3, 3, 3}, {3, 3, 3, 3, 3},    {3, 3, 3, 3, 3},   {3, 3, 3, 3, 3},
                               {3, 3, 4, 4, 4}, {3, 3, 3, 3, 3, 3}, {3, 3, 4, 4, 4, 4}};
// The number of the last reel set, which has no coins.
constexpr int SetWithoutCoins = 2;

// Picks at random how many rows each reel has, and from which reel set its strip comes. Coins pay only if each of the first `CoinReels`
// reels shows one. So unless the outcome wants coins to pay, one of these reels gets the set without coins.
void DrawReels(Spin& spin) {
    auto& record = spin.Record<OlympusBoltSlotDataSTO>();
    record.ReelSizeInfo = spin.step.rows = spin.step.rows.IsEmpty() ? spin.random.Pick(Grids) : spin.step.rows;
    record.ReelSizeConfigId = OlympusBoltSlotDataSTO::CodeOf(record.ReelSizeInfo);
    const int gap = spin.step.own.IsNull() ? spin.random.Index(spin.Number("CoinReels")) : -1;
    record.ReelSetInfo.Clear();
    Machine::Strips strips;
    for (int reel = 0; reel < OlympusBoltSlotDataSTO::MostReels; ++reel) {
        record.ReelSetInfo.Add(reel == gap ? SetWithoutCoins : spin.random.Index(SetWithoutCoins));
        strips.Add(spin.machine.plan.reelSets[record.ReelSetIdOf(reel)][reel]);
    }
    spin.ownStrips = std::make_shared<Machine::Strips>(std::move(strips));
}

void Prepare(Spin& spin) {
    DrawReels(spin);
    CoinTrail::Wish(spin);
}

void Settle(Spin& spin) {
    auto& record = spin.Record<OlympusBoltSlotDataSTO>();
    record.IsCoinFeature = CoinTrail::Land(spin, record, OlympusBoltSlotDataSTO::GetCoinSymbolId) > 0;
}

const MachineHooks hooks("OlympusBolt", {.prepare = Prepare, .settle = Settle});

}

}
