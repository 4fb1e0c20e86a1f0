#include "backend/slots/Prizes.h"
#include "game/machines/cash/OlympusBolt/OlympusBoltSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

namespace Com::Velquor::Server::OlympusBolt {

namespace {

using Corvane::Backend::OlympusBoltSlotDataSTO;

// Every second spin is on five low reels.
const List<List<int>> Grids = {{3, 3, 3, 3, 3}, {3, 3, 3, 3, 3},    {3, 3, 3, 3, 3},   {3, 3, 3, 3, 3},
                               {3, 3, 4, 4, 4}, {3, 3, 3, 3, 3, 3}, {3, 3, 4, 4, 4, 4}};
// The last set has no coins.
constexpr int SetWithoutCoins = 2;

// Coins fall as the strips have them. Unless an outcome wants them to pay, one of the first reels has none.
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
    Prizes::SellMultiplier(spin);
    DrawReels(spin);
    CoinTrail::Wish(spin);
}

void Settle(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    auto& record = spin.Record<OlympusBoltSlotDataSTO>();
    record.IsCoinFeature = CoinTrail::Land(spin, record, OlympusBoltSlotDataSTO::GetCoinSymbolId) > 0;
}

const MachineHooks hooks("OlympusBolt", {.prepare = Prepare, .settle = Settle});

}

}
