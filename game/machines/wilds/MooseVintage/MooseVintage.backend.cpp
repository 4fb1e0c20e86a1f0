#include "game/machines/kit/collect/Forms.backend.h"
#include "game/machines/wilds/MooseVintage/MooseVintageSlotDataSTO.h"

namespace Com::Velquor::Server::MooseVintage {

namespace {

using Corvane::Backend::MooseVintageSlotDataSTO;
using Corvane::Backend::MooseVintageWildMatchInfo;

// How many moose light the first lamp. Each further moose lights another one.
constexpr int FirstLamp = 3;
constexpr const char *MooseId = "MV_Moose", *Wild = "MV_Wild", *SilverWild = "MV_WildSilver", *GoldWild = "MV_WildGold";

void PlantWilds(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.Kept<MooseVintageSlotDataSTO>().HyperBonusMultiplier = 1;
    else Forms::Plant(spin, {{Wild, GoldWild, 0.15}, {Wild, SilverWild, 0.3}});
}

// Pays the prize for a wild on every reel. It is larger if all are gold, or all silver.
void PayWildMatch(Spin& spin, MooseVintageSlotDataSTO& record) {
    const Face& face = spin.Main().face;
    const int gold = face.Count(spin.Symbol(GoldWild)), silver = face.Count(spin.Symbol(SilverWild));
    if (gold + silver + face.Count(spin.Symbol(Wild)) < face.Reels()) return;
    const int reward = gold == face.Reels() ? 0 : silver == face.Reels() ? 1 : 2;
    const std::int64_t coins = spin.TimesBet(spin.NumbersIn("WildComboRewardMultiplierStr")[reward]);
    spin.Pay(coins);
    record.WildMatchInfo.Add(Create<MooseVintageWildMatchInfo>(MooseVintageWildMatchInfo{reward, coins}));
    for (const auto& transfer : record.TransferSymbolsInfo) transfer->IsComboMatchSymbol = true;
}

void ClimbLadder(Spin& spin, MooseVintageSlotDataSTO& record) {
    const bool isFree = spin.IsInFreeGame();
    if (!isFree && spin.step.free == 0) return;
    const int moose = Forms::Count(spin, isFree ? spin.Main().face.Count(spin.Symbol(MooseId)) : FirstLamp).after;
    record.NumberOfMooseSymbols = moose;
    const auto pays = spin.Number<List<int>>("LampPays");
    if (spin.IsLast()) spin.Pay(spin.TimesBet(pays[std::min(moose - FirstLamp, pays.Count() - 1)]));
}

void Settle(Spin& spin) {
    auto& record = spin.Record<MooseVintageSlotDataSTO>();
    record.TransferSymbolsInfo = Forms::Transfers(spin);
    PayWildMatch(spin, record);
    ClimbLadder(spin, record);
}

const MachineHooks hooks("MooseVintage", {.prepare = PlantWilds, .settle = Settle});

}

}
