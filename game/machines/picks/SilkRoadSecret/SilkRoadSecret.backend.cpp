#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSlotDataSTO.h"

namespace Com::Velquor::Server::SilkRoadSecret {

namespace {

using Corvane::Backend::SilkRoadSecretSlotDataSTO;

// An outcome may name the heights. Those of a special spin are three or four rows.
void RaiseReels(Spin& spin) {
    using Record = SilkRoadSecretSlotDataSTO;
    Record record;
    ReadContent(std::as_const(spin.step.set)["SpecialSpinReelSetIndex"], record.SpecialSpinReelSetIndex);
    record.ReelSetInfo = spin.step.rows;
    while (record.ReelSetInfo.Count() < Record::Reels)
        record.ReelSetInfo.Add(spin.random.Range(Record::FewestRows, record.IsSpecialSpin() ? Record::FewestRows + 1 : Record::MostRows));

    Machine::Strips strips;
    for (int reel = 0; reel < Record::Reels; ++reel) strips.Add(spin.machine.plan.reelSets[record.ReelSetIdOf(reel)][reel]);
    spin.ownStrips = std::make_shared<Machine::Strips>(std::move(strips));
    spin.step.rows = record.ReelSetInfo;
    spin.fields.Set("ReelSetInfo", JsonValueOf(record.ReelSetInfo));
}

void PrepareCaravan(Spin& spin) {
    Prizes::SellMultiplier(spin);
    if (spin.mode.name == "Free") RaiseReels(spin);
}

// The bowl only counts the wilds since the last pick; it decides nothing.
void FillBowl(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    if (spin.kind == Spin::Kind::Purchase || !spin.mode.name.empty()) return;
    const int wilds = spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["WildSymbolId"]));
    JsonValue& coins = spin.State().Ensure("Coins");
    coins = spin.step.jackpot.empty() ? coins.AsInt() + wilds : 0;
}

void DescribeBowl(Spin& spin) { spin.fields.Set("NumberOfCoinInsideBowl", spin.State().Ensure("Coins")); }

const MachineHooks silkRoadSecretHooks("SilkRoadSecret", {.prepare = PrepareCaravan, .settle = FillBowl, .describe = DescribeBowl});

}

}
