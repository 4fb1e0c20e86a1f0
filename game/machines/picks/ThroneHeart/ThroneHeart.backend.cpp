#include "backend/slots/Spin.h"
#include "engine/core/Json.h"
#include "rules/slots/StackedStrips.h"

namespace Com::Velquor::Server::ThroneHeart {

namespace {

// Draws the rows that say where the stacks are, and builds from them the strips that the client will.
void StackReels(Spin& spin) {
    const MachinePlan& plan = spin.machine.plan;
    const bool isBaseGame = spin.mode.name.empty();
    const auto [reelSetId, reelSet] = spin.random.Pick(plan.tables["ThroneHeartReelSets"].Members().Where(
        [&](const JsonValue::Member& row) { return row.value["IsBaseGame"] == isBaseGame; }));
    const auto [mapId, map] = spin.random.Pick(plan.tables["ThroneHeartRandMap"].Members());
    spin.fields.Set("ThroneHeartReelSetId", reelSetId);
    if (isBaseGame) spin.fields.Set("RandMapId", mapId);

    const std::string game = isBaseGame ? "BaseGame" : "FreeGame";
    const auto stackedOn = [&](int reel) {
        return spin.Symbol((isBaseGame ? map["Reels"][reel] : std::as_const(spin.round.kept)["FreeGameSymbolId"]).AsText());
    };
    List<bool> hasStack;
    ReadContent(reelSet["Reels"], hasStack);
    spin.ownStrips = std::make_shared<Machine::Strips>(Rules::StackedStrips(hasStack, plan.reelSets[plan.settings[game + "NormalSetId"]],
                                                                            plan.reelSets[plan.settings[game + "StackSetId"]],
                                                                            spin.NumbersIn(game + "StackSize").First(), stackedOn));
}

void CollectHearts(Spin& spin) {
    const int landed = spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["HeartSymbolId"]));
    JsonValue& meter = spin.State();
    const int hearts = meter["Hearts"].AsInt() + landed;
    // Each adds to the prize by the bet that it landed at, so no change of bet is worth anything before the last one.
    const std::int64_t prize = Saturate::Add(meter["Prize"].AsInt64(), spin.TimesBet(spin.Number<double>("HeartPays") * landed));
    const bool isFull = hearts >= spin.NumbersIn("HeartTriggerNum").First();
    if (isFull) spin.record.ProgressivesWins = prize;
    meter.Set("Hearts", isFull ? 0 : hearts);
    meter.Set("Prize", isFull ? 0 : prize);
    spin.fields.Set("HeartsReward", prize);
}

void DescribeHearts(Spin& spin) {
    spin.fields.Set("NumOfHearts", spin.State().Ensure("Hearts"));
    spin.Suggest("HeartsReward", spin.State().Ensure("Prize"));
}

const MachineHooks throneHeartHooks("ThroneHeart", {.prepare = StackReels, .settle = CollectHearts, .describe = DescribeHearts});

}

}
