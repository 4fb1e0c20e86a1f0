#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::WyrmHoard {

struct WyrmHoardSettings : MachineSettings {
    SETTING(Text, WyrmHoardConfigId, "WyrmHoard")
    SETTING(Text, WyrmHoardFreeGameConfigId, "WyrmHoardFreeGame")
    SETTING(Text, WyrmHoardLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, WyrmHoardIncrementStopSoundId)
    SETTING(Text, WyrmHoardFreeGameIncrementLoopSoundId)
    SETTING(Text, WyrmHoardFreeGameIntroSoundId)
    SETTING(Text, WyrmHoardFreeGameOutroSoundId)
    SETTING(Text, WyrmHoardDragonsBreathingSoundId)
    SETTING(Text, WyrmHoardSlashSoundId)
    SETTING(Text, WyrmHoardBurnSoundId)
    SETTING(Text, WyrmHoardWildSymbolId)
    SETTING(Text, WyrmHoardVineStickySymbolId)
    SETTING(Text, WyrmHoardJPBaseHitPointsStr)
    SETTING(Text, WyrmHoardLockedReelsStr)
    SETTING(Text, WyrmHoardFGAnalyticsExtraParamStr)
    SETTING(Float, WyrmHoardVineDissolveTime)
    SETTING_AT(Shorts::CachedAtOnce, WyrmHoardJPBaseHitPoints, WyrmHoardJPBaseHitPointsStr)
    SETTING_AT(Shorts::CachedAtOnce, WyrmHoardLockedReels, WyrmHoardLockedReelsStr)
};

inline WyrmHoardSettings GameSettings() { return {Corvane::GameSettings()}; }

}
