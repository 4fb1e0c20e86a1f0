#include "backend/slots/Prizes.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSlotDataSTO.h"
#include "game/machines/wheels/offerGame/Offers.backend.h"

namespace Com::Velquor::Server::ZanyCoin {

namespace {

using Corvane::ZanyCoinFeatureType;
using Corvane::ZanyCoinWedgesInfoVO;
using Corvane::Backend::OfferStop;
using Corvane::Backend::ZanyCoinSlotDataSTO;
using Turn = Corvane::Backend::ZanyCoinWheelSpinResult;

// The ids of the wedges on which the wheels have stopped. The client gets a list of `Turn` in the same field instead.
struct TurnedWheels : BaseSlotDataSTO {
    List<std::string> WheelSpinsResult;

    FIELDS(TurnedWheels, BaseSlotDataSTO, WheelSpinsResult)
};

List<Turn> TurnsOf(const Spin& spin) {
    List<Turn> turns;
    std::int64_t won = 0;
    for (const std::string& id : spin.Record<TurnedWheels>().WheelSpinsResult) {
        const ZanyCoinWedgesInfoVO& wedge = *spin.Rows<ZanyCoinWedgesInfoVO>()[id];
        if (wedge.WheelGroupEnum() == ZanyCoinFeatureType::Feature) {
            turns.Add({.LeftWheelWedgesInfo = wedge, .FeatureType = wedge.Type});
            continue;
        }
        turns.Last().RightWheelWedgesInfo = wedge;
        if (wedge.WheelGroupEnum() == ZanyCoinFeatureType::Respin)
            turns.Last().RewardAmount = won += spin.TimesBet(double(wedge.Value)) * spin.boughtTimes;
    }
    return turns;
}

void Prepare(Spin& spin) {
    if (spin.Record<TurnedWheels>().WheelSpinsResult.IsEmpty()) return;
    List<Turn> turns = TurnsOf(spin);
    while (turns.Last().Kind() == ZanyCoinFeatureType::Respin && turns.Count() < spin.Number("Turns")) {
        Prizes::TurnWheels(spin, "Feature");
        turns = TurnsOf(spin);
    }
    spin.step.pay *= double(spin.boughtTimes);
    auto& kept = spin.Kept<ZanyCoinSlotDataSTO>();
    kept.IsHyperBonus = spin.round.isBought;
    kept.WheelSpinsResult = turns;
}

void Settle(Spin& spin) {
    const auto& turns = spin.Kept<ZanyCoinSlotDataSTO>().WheelSpinsResult;
    if (turns.IsEmpty()) return;
    if (spin.IsInFreeGame()) return spin.MultiplyWins([&](const Rules::Win&) { return turns.Last().RightWheelWedgesInfo.Value; });
    // Takes the jackpot from the step, which would pay it without the multiplier.
    if (!spin.step.jackpot.empty()) return spin.WinJackpot(std::exchange(spin.step.jackpot, {}), spin.boughtTimes);
    if (turns.Last().Kind() != ZanyCoinFeatureType::ZanyCoin) return;

    List<OfferStop> board;
    for (const auto& [id, stop] : spin.Rows<ZanyCoinWedgesInfoVO>())
        if (stop->WheelGroupEnum() == ZanyCoinFeatureType::ZanyCoin) board.Add({stop->Type == "true", stop->Value});
    DealOffers(spin, board, spin.NumbersIn("FeatureStartIndex").First(), spin.boughtTimes);
}

const MachineHooks hooks("ZanyCoin", {.prepare = Prepare, .settle = Settle});

}

}
