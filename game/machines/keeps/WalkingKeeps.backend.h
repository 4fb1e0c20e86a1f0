#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

// What machines have in common that are both play-or-keep machines (PlayOrKeep.backend.h) and have wilds that walk down the reels
// (WalkingWilds.backend.h).
namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::CollectionSlotDataSTO;

struct Walkers {
    WalkingBars bars;
    // The symbol that adds a free spin each time it lands in the free game.
    const char* extraSpin;
    // The id of the wild that the player sees, in the base game and in the free game. It has a {0} for the multiplier of the side bet's
    // level.
    const char *shownAs, *shownInFreeGame;
};

void CountExtraSpins(Spin& spin, CollectionSlotDataSTO& record, std::string_view symbol);

// Hooks for a play-or-keep machine on which wilds also walk down the reels. They include all that `PlayOrKeep::HooksOf` does, so register
// only these.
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
            .worth = [](const Spin& spin, const Face& face) { return WorthWithLevelWild(spin, face, Wilds.bars.wild); },
            .describe =
                [](Spin& spin) {
                    Describe(spin, spin.Record<Record>());
                    NameLevelWild(spin, Wilds.bars.wild, spin.IsInBaseGame() ? Wilds.shownAs : Wilds.shownInFreeGame);
                },
            .collected = Collected};
}

}
