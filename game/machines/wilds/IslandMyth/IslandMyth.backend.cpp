#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

namespace Com::Velquor::Server::IslandMyth {

namespace {

constexpr const char* Wild = "IM_WR_X";
constexpr WalkingBars bars{.wild = Wild, .hidden = "IM_Hidden", .chance = 0.14};

void Prepare(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind == Spin::Kind::Ordinary) bars.Prepare(spin);
}

void MarkHiddenScatters(const Spin& spin, Face& face) { bars.MarkHidden(spin, face); }
void MultiplyWins(Spin& spin) { MultiplyWinsOfLevelWild(spin, Wild); }
void NameWilds(Spin& spin) { NameLevelWild(spin, Wild, "IM_Wild{0}X"); }

const MachineHooks hooks("IslandMyth", {.prepare = Prepare, .show = MarkHiddenScatters, .settle = MultiplyWins, .describe = NameWilds});

}

}
