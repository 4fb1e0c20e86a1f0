#include "backend/slots/Spin.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSlotDataSTO.h"

namespace Com::Velquor::Server::HiddenShaft {

namespace {

using Corvane::HiddenShaftDynamiteWeightVO;
using Corvane::Backend::HiddenShaftSlotDataSTO;
using Corvane::Backend::RespinFeature;
using namespace Corvane::HiddenShaft;

// Dynamite on a reel brings a wild, a jackpot, or respins in which the whole reel is wild. A step's `own` names a row of
// HiddenShaftDynamiteWeightVO, from which `LightDynamite` makes a list: what the dynamite brings on each reel. `IsOpen` stands there for a
// reel that is already wild.
constexpr const char* IsOpen = "OPEN";
constexpr int FirstShaft = 1, LastShaft = 3;
const Dictionary<std::string, std::string> Jackpots{
    {INSTANT_SILVER_SYMBOL_ID, "Silver"}, {INSTANT_GOLD_SYMBOL_ID, "Gold"}, {INSTANT_PLATINUM_SYMBOL_ID, "Platinum"}};

struct ShaftRound {
    int respinsLeft = 0;
    List<int> stacked{0, 0, 0, 0, 0};

    FIELDS(ShaftRound, void, respinsLeft, stacked)
};

bool BlowsReel(const HiddenShaftDynamiteWeightVO& row) {
    return row.AssignedFeature1 == RespinFeature || row.AssignedFeature2 == RespinFeature;
}

// Decides on which reels dynamite lands, and what it brings, such as a whole reel of wilds that stays for respins. Dynamite lands only on
// the three middle reels, so the outer ones turn in every respin.
void LightDynamite(Spin& spin) {
    Step& step = spin.step;
    const bool isRespin = spin.round.again, isBaseGame = spin.IsInBaseGame();
    ShaftRound& round = spin.Memory<ShaftRound>();
    if (!isRespin) round = {};
    spin.Resolve(step.own);
    const auto& rows = spin.Rows<HiddenShaftDynamiteWeightVO>();
    std::string id = step.own.IsText() ? step.own.AsText() : "";
    // The machine's rules promise that the last free spin always turns a reel wild. Such a reel also brings respins.
    if (spin.IsLast() && (id.empty() || !BlowsReel(*rows[id]))) id = "HiddenShaftShaft";
    const Ptr<HiddenShaftDynamiteWeightVO> row = id.empty() ? nullptr : rows[id];

    List<int> closed;
    for (int reel = FirstShaft; reel <= LastShaft; ++reel)
        if (round.stacked[reel] == 0) closed.Add(reel);
    spin.random.Shuffle(closed);
    closed.Resize(std::min(closed.Count(), row ? row->NumberOfReels : 0));

    auto& record = spin.Record<HiddenShaftSlotDataSTO>();
    record.DynamiteVoIds = List<std::string>::Filled(round.stacked.Count(), "");
    auto shown = round.stacked.Select([](int isOpen) { return std::string(isOpen ? IsOpen : ""); });
    int blown = 0;
    for (const int reel : closed) {
        record.DynamiteVoIds[reel] = id;
        shown[reel] = row->FeatureOn(reel);
        if (shown[reel] == RespinFeature) {
            round.stacked[reel] = 1;
            ++blown;
        } else if (const std::string* jackpot = Jackpots.Find(shown[reel])) {
            step.jackpot = *jackpot;
        }
    }
    round.respinsLeft += isRespin ? blown - 1 : blown > 0 ? spin.Number("Respins") : 0;
    step.own = JsonValueOf(shown);
    step.again = round.respinsLeft > 0;

    record.StackedReels = round.stacked;
    spin.Insist(record.RemainingRespins, round.respinsLeft);
    record.ExtraRespins = isRespin ? blown : 0;
    record.IsRespin = isRespin;
    record.IsBaseGameRespin = isBaseGame && (isRespin || step.again);
    // An outcome can win respins and free spins together. The record names both at once, as the client announces them in one message. The
    // free spins are played after the last respin.
    if (isBaseGame && !isRespin && step.again && step.free > 0) record.NumberOfFreeSpins = step.free;
}

// Replaces each dynamite symbol by what the step has planned for it. If dynamite lies on other reels than planned, or if a reel that turns
// wild would hide a scatter, leaves dynamite on the face, so that the backend rejects it.
void BlowDynamite(const Spin& spin, Face& face) {
    if (!spin.step.own.IsArray()) return;
    const SymbolNumber dynamite = spin.Symbol(DYNAMITE_SYMBOL_ID), wild = spin.Symbol(WILD_SYMBOL_ID);
    for (int reel = 0; reel < face.Reels(); ++reel) {
        const std::string& shown = spin.step.own[reel].AsText();
        int count = 0, place = 0;
        for (int row = 0; row < face.Rows(reel); ++row) {
            const SymbolNumber symbol = face[{reel, row}];
            if (symbol == dynamite) {
                ++count;
                place = row;
            } else if (shown == RespinFeature && spin.evaluator.Symbol(symbol).isScatter) {
                count += 2;
            }
        }
        if (shown != IsOpen && count != !shown.empty()) face[{reel, 0}] = dynamite;
        else if (shown == IsOpen || shown == RespinFeature)
            for (int row = 0; row < face.Rows(reel); ++row) face[{reel, row}] = wild;
        else if (count > 0) face[{reel, place}] = spin.Symbol(shown);
    }
}

const MachineHooks hooks("HiddenShaft", {.prepare = LightDynamite, .show = BlowDynamite});

}

}
