#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::MooseVintage {

namespace {

// So many moose light the first lamp, and each further one the next.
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
    const auto pays = spin.Number<List<int>>("LampPays");
    if (isFree && spin.round.spinsLeft == 1 && spin.step.extraFree == 0)
        spin.Pay(spin.TimesBet(pays[std::min(moose - VintageFirstLamp, pays.Count() - 1)]));
}

void SettleVintageSpin(Spin& spin) {
    Forms::ListTransfers(spin);
    PayVintageWildMatch(spin);
    ClimbVintageLadder(spin);
}

const MachineHooks mooseVintageHooks("MooseVintage", {.prepare = PlantVintageWilds, .settle = SettleVintageSpin});

}

}
