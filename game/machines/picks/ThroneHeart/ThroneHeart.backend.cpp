#include "backend/slots/Spin.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSlotDataSTO.h"
#include "rules/slots/StackedStrips.h"

namespace Com::Velquor::Server::ThroneHeart {

namespace {

using namespace Corvane;
using Corvane::Backend::ThroneHeartSlotDataSTO;

// The hearts that the player has collected, and the prize that he gets once he has enough of them. All bets share this meter.
struct Meter {
    int Hearts = 0;
    std::int64_t Prize = 0;

    FIELDS(Meter, void, Hearts, Prize)
};

// Chooses at random which reels begin with a stack of one symbol, and composes the strips from that. The client composes the same strips
// from the ids in the record.
void StackReels(Spin& spin) {
    const MachinePlan& plan = spin.machine.plan;
    const bool isBaseGame = spin.IsInBaseGame();
    const auto reelSet =
        spin.random.Pick(spin.Rows<ThroneHeartReelSetVO>().Values().Where([&](const auto& row) { return row->IsBaseGame == isBaseGame; }));
    const auto map = spin.random.Pick(spin.Rows<ThroneHeartRandMapVO>().Values());
    auto& record = spin.Record<ThroneHeartSlotDataSTO>();
    record.ThroneHeartReelSetId = reelSet->Id;
    if (isBaseGame) record.RandMapId = map->Id;

    const std::string game = isBaseGame ? "BaseGame" : "FreeGame";
    const auto stackedOn = [&](int reel) {
        return spin.Symbol(isBaseGame ? map->Reels[reel] : spin.Kept<ThroneHeartSlotDataSTO>().FreeGameSymbolId);
    };
    spin.ownStrips = std::make_shared<Machine::Strips>(
        Rules::StackedStrips(reelSet->Reels, plan.reelSets[spin.Setting(game + "NormalSetId")],
                             plan.reelSets[spin.Setting(game + "StackSetId")], spin.NumbersIn(game + "StackSize").First(), stackedOn));
}

void CollectHearts(Spin& spin) {
    const int landed = spin.Main().face.Count(spin.Symbol(spin.Setting("HeartSymbolId")));
    auto& meter = spin.State<Meter>();
    auto& record = spin.Record<ThroneHeartSlotDataSTO>();
    record.HeartsReward = meter.Prize;
    // Each heart raises the prize in proportion to the bet of its own spin. So it doesn't help to raise the bet just before the last heart.
    record.AddedHeartsReward = spin.TimesBet(spin.Number<double>("HeartPays") * landed);
    meter.Hearts += landed;
    meter.Prize = Saturate::Add(meter.Prize, record.AddedHeartsReward);
    if (meter.Hearts < spin.NumbersIn("HeartTriggerNum").First()) return;
    spin.record.ProgressivesWins = meter.Prize;
    meter = {};
}

void DescribeHearts(Spin& spin) {
    auto& record = spin.Record<ThroneHeartSlotDataSTO>();
    const Meter& meter = spin.State<Meter>();
    spin.Insist(record.NumOfHearts, meter.Hearts);
    if (spin.kind == Spin::Kind::NewGame) spin.Insist(record.HeartsReward, meter.Prize);
}

const MachineHooks hooks("ThroneHeart", {.prepare = StackReels, .settle = CollectHearts, .describe = DescribeHearts});

}

}
