#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/cash/OlympusBolt/OlympusBoltSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

namespace Com::Velquor::Server::OlympusBolt {

namespace {

using OlympusRecord = Corvane::Backend::OlympusBoltSlotDataSTO;

// Every second spin is on five low reels.
const List<List<int>> OlympusGrids = {{3, 3, 3, 3, 3}, {3, 3, 3, 3, 3},    {3, 3, 3, 3, 3},   {3, 3, 3, 3, 3},
                                      {3, 3, 4, 4, 4}, {3, 3, 3, 3, 3, 3}, {3, 3, 4, 4, 4, 4}};
// The last set has no coins.
constexpr int OlympusSets = 3, OlympusSetWithoutCoins = OlympusSets - 1;

// Coins fall as the strips have them. Unless an outcome wants them to pay, one of the first reels has none.
void DrawOlympusReels(Spin& spin) {
    OlympusRecord record;
    record.ReelSizeInfo = spin.step.rows = spin.step.rows.IsEmpty() ? spin.random.Pick(OlympusGrids) : spin.step.rows;
    record.ReelSizeConfigId = OlympusRecord::CodeOf(record.ReelSizeInfo);
    const int gap = spin.step.own.IsNull() ? spin.random.Index(spin.Number("CoinReels")) : -1;
    Machine::Strips strips;
    for (int reel = 0; reel < OlympusRecord::MostReels; ++reel) {
        record.ReelSetInfo.Add(reel == gap ? OlympusSetWithoutCoins : spin.random.Index(OlympusSetWithoutCoins));
        strips.Add(spin.machine.plan.reelSets[record.ReelSetIdOf(reel)][reel]);
    }
    spin.ownStrips = std::make_shared<Machine::Strips>(std::move(strips));
    spin.fields.Set("ReelSetInfo", JsonValueOf(record.ReelSetInfo));
    spin.fields.Set("ReelSizeInfo", JsonValueOf(record.ReelSizeInfo));
    spin.fields.Set("ReelSizeConfigId", record.ReelSizeConfigId);
}

void PrepareOlympusSpin(Spin& spin) {
    Prizes::SellMultiplier(spin);
    DrawOlympusReels(spin);
    CoinTrail::Wish(spin);
}

void SettleOlympusSpin(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    spin.fields.Set("IsCoinFeature", CoinTrail::Land(spin, OlympusRecord::GetCoinSymbolId) > 0);
}

const MachineHooks olympusBoltHooks("OlympusBolt", {.prepare = PrepareOlympusSpin, .settle = SettleOlympusSpin});

}

}
