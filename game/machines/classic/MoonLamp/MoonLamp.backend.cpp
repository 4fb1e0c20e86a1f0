#include "backend/slots/Cascades.h"
#include "game/machines/classic/MoonLamp/MoonLampSlotDataSTO.h"

namespace Com::Velquor::Server::MoonLamp {

namespace {

using Record = Corvane::Backend::MoonLampSlotDataSTO;

// Divides the free spins that the step awards among the prizes on the reels: each moon lamp gets one, and the gold ingots get the rest.
// Silver ingots pay coins.
void Settle(Spin& spin) {
    static const List<double> silverTimesBet = {0.2, 0.2, 0.3, 0.3, 0.5, 0.5, 1, 2};
    const auto steps = Cascades::Play(spin, {.wild = "ML_Wild", .prizes = {Record::SilverIngot, Record::GoldIngot, Record::Lamp}});

    int spins = spin.step.free + spin.step.extraFree, goldIngots = 0;
    for (const List<std::string>& removed : steps)
        for (const std::string& id : removed) {
            spins -= id == Record::Lamp;
            goldIngots += id == Record::GoldIngot;
        }

    for (int step = 0; step < steps.Count(); ++step) {
        Corvane::Backend::WildFeatureInfo& info = spin.Record<Corvane::Backend::CascadeSlotDataSTO>().WildFeatureInfos[step];
        for (const std::string& id : steps[step]) {
            if (id == Record::SilverIngot) {
                const std::int64_t coins = spin.TimesBet(spin.random.Pick(silverTimesBet));
                info.AdditionalRewards.Add(coins);
                spin.Pay(coins);
            } else if (id == Record::GoldIngot) {
                const int share = spins / goldIngots--;
                info.AwardedFreeSpins.Add(share);
                spins -= share;
            }
        }
    }
}

// Makes the last free spin a long cascade (the outcome "festival"), in which new wilds fall onto the reels again and again: once for every
// four free spins that the player has had, but at least twice.
void SetOffLanterns(Spin& spin) {
    if (!spin.IsLast() || spin.step.StartsFeature()) return;
    spin.step = spin.machine.OutcomeNamed("festival").steps.First();
    JsonValue& falls = spin.step.own.Ensure("falls");
    const int lanterns = spin.round.spinsPlayed + 1;
    while (falls.Items().Count() > std::max(lanterns / 4, 2)) falls.Items().TakeLast();
}

const MachineHooks hooks("MoonLamp", {.prepare = SetOffLanterns, .settle = Settle});

}

}
