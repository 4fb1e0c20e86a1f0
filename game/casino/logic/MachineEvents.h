#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Events that a single machine dispatches and that code outside it listens to.
struct MachineEvents {
    static constexpr const char* OnShieldSpinStarted = "KnightCrestEvent.OnShieldSpinStarted";
    static constexpr const char* OnReplicatingReelsTriggered = "SpellHallEvent.OnReplicatingReelsTriggered";
    static constexpr const char* OnGoldCrystalWinChanged = "CaravanTroveEvent.OnGoldCrystalWinChanged";
    static constexpr const char* OnGoldenSymbolCollectionStarted = "OnGoldenSymbolCollected.OnGoldenSymbolCollectionStarted";
};

}
