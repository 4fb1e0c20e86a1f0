#include "backend/slots/Spin.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSlotDataSTO.h"

namespace Com::Velquor::Server::SilkRoadSecret {

namespace {

using Corvane::Backend::SilkRoadSecretSlotDataSTO;

// The coins in the bowl that the player sees beside the reels: one for each wild of the base game since the last pick game, at any bet.
struct Bowl {
    int Coins = 0;

    FIELDS(Bowl, void, Coins)
};

// Picks at random how many rows each reel has in a free spin, unless the outcome says it. A special spin has better strips, which win more.
// They are made for three or four rows, so its reels never have more.
void RaiseReels(Spin& spin) {
    using Record = SilkRoadSecretSlotDataSTO;
    auto& record = spin.Record<Record>();
    record.SpecialSpinReelSetIndex = FromJsonValue<Record>(spin.step.set)->SpecialSpinReelSetIndex;
    record.ReelSetInfo = spin.step.rows;
    while (record.ReelSetInfo.Count() < Record::Reels)
        record.ReelSetInfo.Add(spin.random.Range(Record::FewestRows, record.IsSpecialSpin() ? Record::FewestRows + 1 : Record::MostRows));

    Machine::Strips strips;
    for (int reel = 0; reel < Record::Reels; ++reel) strips.Add(spin.machine.plan.reelSets[record.ReelSetIdOf(reel)][reel]);
    spin.ownStrips = std::make_shared<Machine::Strips>(std::move(strips));
    spin.step.rows = record.ReelSetInfo;
}

void Prepare(Spin& spin) {
    if (spin.IsInFreeGame()) RaiseReels(spin);
}

// Counts the coins in the bowl beside the reels: each wild in the base game adds one, until the player wins the pick game. The bowl is only
// for show, as the outcomes decide when that game comes.
void FillBowl(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase || spin.IsInFreeGame()) return;
    const int wilds = spin.Main().face.Count(spin.Symbol(spin.Setting("WildSymbolId")));
    int& coins = spin.State<Bowl>().Coins;
    coins = spin.step.jackpot.empty() ? coins + wilds : 0;
}

void DescribeBowl(Spin& spin) { spin.Record<SilkRoadSecretSlotDataSTO>().NumberOfCoinInsideBowl = spin.State<Bowl>().Coins; }

const MachineHooks hooks("SilkRoadSecret", {.prepare = Prepare, .settle = FillBowl, .describe = DescribeBowl});

}

}
