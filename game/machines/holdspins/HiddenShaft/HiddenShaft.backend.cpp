#include "backend/slots/Spin.h"
#include "engine/core/Json.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSlotDataSTO.h"

namespace Com::Velquor::Server::HiddenShaft {

namespace {

using Corvane::Backend::RespinFeature;

constexpr const char *ShaftDynamite = "HIS_MR", *ShaftWild = "HIS_WI";
// A step's `own` names the row of its dynamites, and then says for each reel what they reveal, or this.
constexpr const char* ShaftIsOpen = "OPEN";
constexpr int FirstShaft = 1, LastShaft = 3;
constexpr double DynamiteInRespins = 0.16;
const Dictionary<std::string, std::string> ShaftJackpots{{"HIS_GR", "Silver"}, {"HIS_MJ", "Gold"}, {"HIS_MX", "Platinum"}};

struct ShaftRound {
    int respinsLeft = 0;
    List<int> stacked{0, 0, 0, 0, 0};

    FIELDS(ShaftRound, void, respinsLeft, stacked)
};

std::string ShaftFeatureOf(const JsonValue& row, int reel) {
    const auto feature = [&](const char* key) { return row.Contains(key) ? row[key].AsText() : ""; };
    return Corvane::Backend::DynamiteFeatureOf(reel, feature("AssignedFeature1"), feature("AssignedFeature2"), feature("AssignedFeature3"));
}

// Only the three middle reels hold dynamite, so the outer ones always turn.
void LightDynamite(Spin& spin) {
    Step& step = spin.step;
    const bool isRespin = spin.round.again, isBaseGame = spin.mode.name.empty();
    ShaftRound round = isRespin ? *FromJsonValue<ShaftRound>(spin.round.memory) : ShaftRound();
    if (isRespin && step.own.IsNull()) {
        step = {};
        if (spin.random.Chance(DynamiteInRespins)) step.own = "HiddenShaftShaft";
    }
    spin.Resolve(step.own);
    const std::string id = step.own.IsText() ? step.own.AsText() : "";
    const JsonValue row = id.empty() ? JsonValue() : spin.machine.plan.tables["HiddenShaftDynamiteWeights"][id];

    List<int> closed;
    for (int reel = FirstShaft; reel <= LastShaft; ++reel)
        if (round.stacked[reel] == 0) closed.Add(reel);
    spin.random.Shuffle(closed);
    closed.Resize(std::min(closed.Count(), id.empty() ? 0 : row["NumberOfReels"].AsInt()));

    auto rows = List<std::string>::Filled(round.stacked.Count(), "");
    auto shown = round.stacked.Select([](int isOpen) { return std::string(isOpen ? ShaftIsOpen : ""); });
    int blown = 0;
    for (const int reel : closed) {
        rows[reel] = id;
        shown[reel] = ShaftFeatureOf(row, reel);
        if (shown[reel] == RespinFeature) round.stacked[reel] = 1, ++blown;
        else if (const std::string* jackpot = ShaftJackpots.Find(shown[reel])) step.jackpot = *jackpot;
    }
    round.respinsLeft += isRespin ? blown - 1 : blown > 0 ? spin.Number("Respins") : 0;
    step.own = JsonValueOf(shown);
    step.again = round.respinsLeft > 0;
    spin.round.memory = JsonValueOf(round);

    spin.fields.Set("DynamiteVoIds", JsonValueOf(rows));
    spin.fields.Set("StackedReels", JsonValueOf(round.stacked));
    spin.fields.Set("RemainingRespins", round.respinsLeft);
    spin.fields.Set("ExtraRespins", isRespin ? blown : 0);
    spin.fields.Set("IsRespin", isRespin);
    spin.fields.Set("IsBaseGameRespin", isBaseGame && (isRespin || step.again));
    // The award tells of the free games, too, which come with the last respin.
    if (isBaseGame && !isRespin && step.again && step.free > 0) spin.fields.Set("NumberOfFreeSpins", step.free);
    if (isBaseGame && isRespin) spin.round.won = 0; // each respin is counted up by itself
}

// What the player sees once all dynamite is blown. A reel that doesn't land what is planned for it shows a dynamite, which no face may
// have; so does one that would bury a scatter.
void BlowDynamite(const Spin& spin, Face& face) {
    if (!spin.step.own.IsArray()) return;
    const SymbolNumber dynamite = spin.Symbol(ShaftDynamite), wild = spin.Symbol(ShaftWild);
    for (int reel = 0; reel < face.Reels(); ++reel) {
        const std::string& shown = spin.step.own[reel].AsText();
        int count = 0, place = 0;
        for (int row = 0; row < face.Rows(reel); ++row) {
            const SymbolNumber symbol = face[{reel, row}];
            if (symbol == dynamite) ++count, place = row;
            else if (shown == RespinFeature && spin.evaluator.Symbol(symbol).isScatter) count += 2;
        }
        if (shown != ShaftIsOpen && count != !shown.empty()) face[{reel, 0}] = dynamite;
        else if (shown == ShaftIsOpen || shown == RespinFeature)
            for (int row = 0; row < face.Rows(reel); ++row) face[{reel, row}] = wild;
        else if (count > 0) face[{reel, place}] = spin.Symbol(shown);
    }
}

const MachineHooks hiddenShaftHooks("HiddenShaft", {.prepare = LightDynamite, .show = BlowDynamite});

}

}
