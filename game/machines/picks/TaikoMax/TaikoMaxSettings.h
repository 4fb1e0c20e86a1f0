#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TaikoMax {

struct TaikoMaxSettings : MachineSettings {
    SETTING(Text, TaikoMaxConfigId, "TaikoMax")
    SETTING(Text, TaikoMaxFreeGameConfigId, "TaikoMaxFreeGame")
    SETTING(Text, TaikoMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TaikoMaxIncrementStopSoundId)
    SETTING(Text, TaikoMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, TaikoMaxFreeGameIntroLoopSoundId)
    SETTING(Text, TaikoMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, TaikoMaxHyperSpinInfoDic, TaikoMaxHyperSpinInfoStr)
    SETTING(Text, TaikoMaxHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, TaikoMaxHyperSpinMultipliersList, TaikoMaxHyperSpinMultipliersStr)
    SETTING(Text, TaikoMaxFreeGameMusicLoopSoundId)
    SETTING(Text, TaikoMaxDrumHitSoundId)
    SETTING(Text, TaikoMaxJackpotFeatureWinSoundId)
    SETTING(Text, TaikoMaxJackpotSymbolRevealSoundId)
    SETTING(Text, TaikoMaxNumOfFreeSpinsStr)
    SETTING(Text, TaikoMaxNumOfSymbolsInReelStr)
    SETTING(Text, TaikoMaxWildSymbolId)
    SETTING_AT(Shorts::CachedAtOnce, TaikoMaxNumOfFreeSpinsList, TaikoMaxNumOfFreeSpinsStr)
    SETTING_AT(Shorts::CachedAtOnce, TaikoMaxNumOfSymbolsInReelList, TaikoMaxNumOfSymbolsInReelStr)
};

inline TaikoMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
