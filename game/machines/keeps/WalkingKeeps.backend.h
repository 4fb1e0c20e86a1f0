#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

// What the machines of the family whose wilds walk have beside its meter.
namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::CollectionSlotDataSTO;

struct Walkers {
    WalkingBars bars;
    // The symbol that adds a free spin each time it lands in the free game.
    const char* extraSpin;
    // The wild as it is shown, with the level's multiplier.
    const char *shownAs, *shownInFreeGame;
};

void CountExtraSpins(Spin& spin, CollectionSlotDataSTO& record, std::string_view symbol);

// Use it in place of HooksOf: the meter decides first what kind of spin it is.
template <class Record, const Walkers& Wilds> MachineHooks::Set WalkingHooksOf() {
    return {.prepare =
                [](Spin& spin) {
                    Prepare(spin, spin.Record<Record>());
                    if (spin.kind == Spin::Kind::Ordinary && !IsBonusSpin(spin)) Wilds.bars.Prepare(spin);
                },
            .show = [](const Spin& spin, Face& face) { Wilds.bars.MarkHidden(spin, face); },
            .settle =
                [](Spin& spin) {
                    Settle(spin, spin.Record<Record>());
                    MultiplyWinsOfLevelWild(spin, Wilds.bars.wild);
                    CountExtraSpins(spin, spin.Record<Record>(), Wilds.extraSpin);
                },
            .describe =
                [](Spin& spin) {
                    Describe(spin, spin.Record<Record>());
                    NameLevelWild(spin, Wilds.bars.wild, spin.IsInBaseGame() ? Wilds.shownAs : Wilds.shownInFreeGame);
                },
            .collected = Collected};
}

}
