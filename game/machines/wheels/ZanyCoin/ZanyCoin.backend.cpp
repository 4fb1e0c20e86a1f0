#include "backend/slots/Prizes.h"
#include "game/machines/wheels/offerGame/Offers.backend.h"

namespace Com::Velquor::Server::ZanyCoin {

namespace {

using Corvane::Backend::OfferStop;

// The wheels name their wedges in this field, which then gets the records of the turns in their place.
constexpr const char* ZanyTurns = "WheelSpinsResult";

const JsonValue& ZanyRows(const Spin& spin) { return spin.machine.plan.tables["ZanyCoinWedgesInfo"]; }
std::int64_t ZanyFactor(const Spin& spin) { return spin.round.isBought ? spin.round.kept["HyperBonusMultiplier"].AsInt64() : 1; }

JsonValue ZanyTurnsOf(const Spin& spin) {
    JsonValue turns = JsonValue::Array();
    std::int64_t won = 0;
    for (const JsonValue& id : spin.fields[ZanyTurns].Items()) {
        JsonValue row = ZanyRows(spin)[id.AsText()];
        row.Set("Id", id);
        if (row["WheelGroup"] == "Feature") {
            turns.Add(JsonValue::Object({{"LeftWheelWedgesInfo", row}, {"FeatureType", row["Type"]}}));
            continue;
        }
        JsonValue& turn = turns.Items().Last();
        turn.Set("RightWheelWedgesInfo", row);
        if (row["WheelGroup"] == "Respin") turn.Set("RewardAmount", won += spin.TimesBet(row["Value"].AsDouble()) * ZanyFactor(spin));
    }
    return turns;
}

void PrepareZanySpin(Spin& spin) {
    if (!spin.fields.Contains(ZanyTurns)) return;
    if (spin.round.isBought) spin.round.kept.Set("HyperBonusMultiplier", spin.NumbersIn("HyperBonusSpinMultipliersStr")[spin.option]);
    spin.round.kept.Set("IsHyperBonus", spin.round.isBought);
    JsonValue turns = ZanyTurnsOf(spin);
    while (turns.Items().Last()["FeatureType"] == "Respin" && turns.Count() < spin.Number("Turns")) {
        Prizes::TurnWheels(spin, "Feature");
        turns = ZanyTurnsOf(spin);
    }
    spin.step.pay *= double(ZanyFactor(spin));
    spin.round.kept.Set(ZanyTurns, turns);
}

void SettleZanySpin(Spin& spin) {
    if (!spin.round.kept.Contains(ZanyTurns)) return;
    const JsonValue last = spin.round.kept[ZanyTurns].Items().Last();
    if (!spin.mode.name.empty())
        return spin.MultiplyWins([&](const Rules::Win&) { return last["RightWheelWedgesInfo"]["Value"].AsInt64() * ZanyFactor(spin); });
    if (last["FeatureType"] != "ZanyCoin") return;

    List<OfferStop> board;
    for (const auto& [id, row] : ZanyRows(spin).Members())
        if (row["WheelGroup"] == "ZanyCoin") board.Add({row["Type"] == "true", row["Value"].AsInt64()});
    DealOffers(spin, board, spin.NumbersIn("FeatureStartIndex").First(), ZanyFactor(spin));
}

const MachineHooks zanyCoinHooks("ZanyCoin", {.prepare = PrepareZanySpin, .settle = SettleZanySpin});

}

}
