#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::MooseVintage {

namespace {

// In bets, for 3 to 13 moose at the end of the free game. The screen's lamps say the same.
constexpr int VintageLadder[] = {2, 3, 4, 5, 6, 8, 12, 18, 25, 40, 100};
constexpr int VintageFirstLamp = 3;
constexpr const char *VintageMoose = "MV_Moose", *VintageWild = "MV_Wild", *VintageSilver = "MV_WildSilver", *VintageGold = "MV_WildGold";

void PlantVintageWilds(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set("HyperBonusMultiplier", 1);
    else Forms::Plant(spin, {{VintageWild, VintageGold, 0.15}, {VintageWild, VintageSilver, 0.3}});
}

// A wild on every reel pays; all in gold or all in silver pay more.
void PayVintageWildMatch(Spin& spin) {
    const Face& face = spin.Main().face;
    const int gold = face.Count(spin.Symbol(VintageGold)), silver = face.Count(spin.Symbol(VintageSilver));
    if (gold + silver + face.Count(spin.Symbol(VintageWild)) < face.Reels()) return;
    const int reward = gold == face.Reels() ? 0 : silver == face.Reels() ? 1 : 2;
    const std::int64_t coins = spin.TimesBet(spin.NumbersIn("WildComboRewardMultiplierStr")[reward]);
    spin.Pay(coins);
    spin.fields.Ensure("WildMatchInfo").Add(JsonValue::Object({{"RewardID", reward}, {"RewardAmount", coins}}));
    for (JsonValue& transfer : spin.fields.Ensure("TransferSymbolsInfo").Items()) transfer.Set("IsComboMatchSymbol", true);
}

void ClimbVintageLadder(Spin& spin) {
    const bool isFree = !spin.mode.name.empty();
    if (!isFree && spin.step.free == 0) return;
    const int moose = Forms::Count(spin, isFree ? spin.Main().face.Count(spin.Symbol(VintageMoose)) : VintageFirstLamp).after;
    spin.fields.Set("NumberOfMooseSymbols", moose);
    if (isFree && spin.round.spinsLeft == 1 && spin.step.extraFree == 0)
        spin.Pay(spin.TimesBet(VintageLadder[std::min<int>(moose - VintageFirstLamp, std::ssize(VintageLadder) - 1)]));
}

void SettleVintageSpin(Spin& spin) {
    Forms::ListTransfers(spin);
    PayVintageWildMatch(spin);
    ClimbVintageLadder(spin);
}

const MachineHooks mooseVintageHooks("MooseVintage", {.prepare = PlantVintageWilds, .settle = SettleVintageSpin});

}

}
