#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::WyrmHoard {

namespace {

constexpr int VineRows = 4;
// By the place of their guard's hit points.
constexpr const char* GuardedJackpots[] = {"Mini", "Major", "Grand"};

JsonValue FreshVines(const Spin& spin) {
    JsonValue vines = JsonValue::Array();
    for (const int reel : spin.NumbersIn("LockedReelsStr"))
        for (int row = 0; row < VineRows; ++row)
            vines.Add(JsonValue::Object({{"Location", Format("{0}@{1}", reel, row)}, {"IsLocked", true}}));
    return vines;
}

JsonValue FullHitPoints(const Spin& spin) {
    JsonValue points = JsonValue::Array();
    for (const int full : spin.NumbersIn("JPBaseHitPointsStr")) points.Add(full);
    return points;
}

// A dragon burns the vine over it, and where a step's `own` says "reel", all on its reel.
void BurnVines(Spin& spin) {
    JsonValue& vines = spin.State().Ensure("WHVineInfoList");
    if (vines.Count() == 0) vines = FreshVines(spin);
    const List<Cell> dragons = spin.Main().face.CellsOf(spin.Symbol(spin.machine.plan.settings["WildSymbolId"]));
    const bool burnsReel = spin.step.own == "reel";
    List<std::string> burned;
    bool isLeft = false;
    for (JsonValue& vine : vines.Items()) {
        if (!vine["IsLocked"].AsBool()) continue;
        const std::string place = vine["Location"].AsText();
        const Cell cell = Rules::CellText::Read(place).First();
        const bool burns = dragons.Any([&](Cell dragon) { return dragon.col == cell.col && (burnsReel || dragon.row == cell.row); });
        if (burns) vine.Set("IsLocked", false), burned.Add(place);
        else isLeft = true;
    }
    spin.fields.Set("UnlockedVineLocs", Text::Join(burned, ","));
    if (isLeft) return;
    spin.step.free += spin.Number("LastVineSpins");
    vines = FreshVines(spin);
}

void StrikeGuards(Spin& spin) {
    JsonValue& points = spin.round.memory;
    List<std::string> won, standing;
    bool isDamage = false;
    for (const auto& [weapon, row] : spin.machine.plan.tables["WyrmHoardDamageSymbolsVO"].Members()) {
        const int guard = Parse::Int(row["AffectedJPIndex"].AsText()).value();
        const int before = points[guard].AsInt(), after = std::max(before - spin.Main().face.Count(spin.Symbol(weapon)), 0);
        points.Items()[guard] = after;
        standing.Add(Format("{0}:{1}", GuardedJackpots[guard], after));
        isDamage |= after < before;
        if (before == 0 || after > 0) continue;
        won.Add(GuardedJackpots[guard]);
        spin.WinJackpot(GuardedJackpots[guard]);
    }
    spin.fields.Set("IsDamage", isDamage);
    spin.fields.Set("JPWon", Text::Join(won, ","));
    spin.fields.Set("CurrentSpinJPInfo", Text::Join(standing, ","));
}

void SettleHoardSpin(Spin& spin) {
    if (spin.mode.name.empty()) {
        BurnVines(spin);
        spin.round.memory = FullHitPoints(spin);
    } else {
        StrikeGuards(spin);
        spin.step.extraFree += spin.Main().face.Count(spin.Symbol("WH_Armor"));
    }
    spin.fields.Set("JPHitPoints", spin.round.memory);
}

const MachineHooks wyrmHoardHooks("WyrmHoard", {.settle = SettleHoardSpin});

}

}
