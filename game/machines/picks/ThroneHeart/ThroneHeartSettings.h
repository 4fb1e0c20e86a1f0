#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ThroneHeart {

struct ThroneHeartSettings : MachineSettings {
    SETTING(Text, ThroneHeartConfigId, "ThroneHeart")
    SETTING(Text, ThroneHeartFreeGameConfigId, "ThroneHeartFreeGame")
    SETTING(Text, ThroneHeartLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ThroneHeartIncrementStopSoundId)
    SETTING(Text, ThroneHeartFreeGameIncrementLoopSoundId)
    SETTING(Text, ThroneHeartFreeGameIntroLoopSoundId)
    SETTING(Text, ThroneHeartFreeGameOutroLoopSoundId)
    SETTING(Text, ThroneHeartHeartCollectionSoundId)
    SETTING(Text, ThroneHeartBonusPickSoundId)
    SETTING(Text, ThroneHeartBaseGameNormalSetId)
    SETTING(Text, ThroneHeartBaseGameStackSetId)
    SETTING(Text, ThroneHeartFreeGameNormalSetId)
    SETTING(Text, ThroneHeartFreeGameStackSetId)
    SETTING(Text, ThroneHeartHeartSymbolId)
    SETTING(Text, ThroneHeartHeartWinAssetId)
    SETTING(Texts, ThroneHeartStackedSymbolIds)
    SETTING(Int, ThroneHeartBaseGameStackSize)
    SETTING(Int, ThroneHeartFreeGameStackSize)
    SETTING(Int, ThroneHeartHeartTriggerNum)
};

inline ThroneHeartSettings GameSettings() { return {Corvane::GameSettings()}; }

}
