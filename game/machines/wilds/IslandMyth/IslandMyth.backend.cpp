#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

namespace Com::Velquor::Server::IslandMyth {

namespace {

constexpr const char* IslandWild = "IM_WR_X";
constexpr WalkingBars islandBars{.table = "IslandMythWalkingWilds", .wild = IslandWild, .hidden = "IM_Hidden", .chance = 0.14};

void PrepareIslandSpin(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind == Spin::Kind::Ordinary) islandBars.Prepare(spin);
}

void MarkHiddenIslandScatters(const Spin& spin, Face& face) { islandBars.MarkHidden(spin, face); }
void MultiplyIslandWins(Spin& spin) { MultiplyWinsOfLevelWild(spin, IslandWild); }
void NameIslandWilds(Spin& spin) { NameLevelWild(spin, IslandWild, "IM_Wild{0}X"); }

const MachineHooks islandMythHooks("IslandMyth", {.prepare = PrepareIslandSpin,
                                                  .show = MarkHiddenIslandScatters,
                                                  .settle = MultiplyIslandWins,
                                                  .describe = NameIslandWilds});

}

}
