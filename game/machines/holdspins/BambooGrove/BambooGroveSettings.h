#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::BambooGrove {

struct BambooGroveSettings : MachineSettings {
    SETTING(Text, BambooGroveLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, BambooGroveConfigId, "BambooGrove")
    SETTING(Text, BambooGroveFreeGameConfigId, "BambooGroveFreeGame")
    SETTING(Text, BambooGroveFreeGameIncrementLoopSoundId)
    SETTING(Text, BambooGroveIncrementStopSoundId)
    SETTING(Text, BambooGroveFreeGameIntroLoopSoundId)
    SETTING(Text, BambooGroveBambooBeamSoundId)
    SETTING(Text, BambooGroveBambooLockSoundId)
    SETTING(Text, BambooGroveBambooUnlockSoundId)
    SETTING(Text, BambooGroveAccumulationTrailSoundId)
    SETTING(Text, BambooGrovePandaMeterSoundId)
    SETTING(Text, BambooGroveFeatureIntroSoundId)
    SETTING(Text, BambooGroveLanternIncreaseSoundId)
    SETTING(Text, BambooGroveLanternReleaseSoundId)
    SETTING(Text, BambooGroveBambooLandingSoundIdPrefix)
    SETTING(Text, BambooGroveScatterLandingSoundIdPrefix)
    SETTING(Text, BambooGroveBambooStickySymbolId)
    SETTING(Text, BambooGroveGoldenPandaSymbolId)
    SETTING(Text, BambooGroveBambooGreenSymbolId)
    SETTING(Text, BambooGroveBambooRedSymbolId)
    SETTING(Text, BambooGroveLockWinWildSymbolId)
    SETTING(Text, BambooGroveLanternSymbolId)
    SETTING(Text, BambooGroveLockWinReelsSetId)
    SETTING(Text, BambooGroveAnalyticsRepinIdPrefix)
    SETTING(Text, BambooGroveAnalyticsRepinGameTypeStr)
    SETTING(Text, BambooGroveAnalyticsLockWinIdPrefix)
    SETTING(Text, BambooGroveAnalyticsLockWinGameTypeStr)
};

inline BambooGroveSettings GameSettings() { return {Corvane::GameSettings()}; }

}
