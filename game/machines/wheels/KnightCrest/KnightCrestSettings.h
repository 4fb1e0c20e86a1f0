#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::KnightCrest {

struct KnightCrestSettings : MachineSettings {
    SETTING(Text, KnightCrestLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, KnightCrestConfigId, "KnightCrest")
    SETTING(Text, KnightCrestFreeGameConfigId, "KnightCrestFreeGame")
    SETTING(Text, KnightCrestDoubleWildSymbolId)
    SETTING(Text, KnightCrestFreeGameIncrementLoopSoundId)
    SETTING(Text, KnightCrestIncrementStopSoundId)
    SETTING(Text, KnightCrestFreeGameIntroLoopSoundId)
    SETTING(Text, KnightCrestFreeGameOutroLoopSoundId)
    SETTING(Int, KnightCrestShieldSpinNumberOfSpins)
    SETTING(Int, KnightCrestShieldSpinAutoSkipTimeMS)
    SETTING(Float, KnightCrestDoubleWildMultiplier)
    SETTING(Float, KnightCrestShieldSpinTime)
};

inline KnightCrestSettings GameSettings() { return {Corvane::GameSettings()}; }

}
