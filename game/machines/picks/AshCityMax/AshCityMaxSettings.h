#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::AshCityMax {

struct AshCityMaxSettings : MachineSettings {
    SETTING(Text, AshCityMaxConfigId, "AshCityMax")
    SETTING(Text, AshCityMaxFreeGameConfigId, "AshCityMaxFreeGame")
    SETTING(Text, AshCityMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, AshCityMaxIncrementStopSoundId)
    SETTING(Text, AshCityMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, AshCityMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, AshCityMaxHyperSpinInfoDic, AshCityMaxHyperSpinInfoStr)
    SETTING(Text, AshCityMaxHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, AshCityMaxHyperSpinMultipliersList, AshCityMaxHyperSpinMultipliersStr)
    SETTING(Text, AshCityMaxFreeGameMusicLoopSoundId)
    SETTING(Text, AshCityMaxWildLandSoundId)
    SETTING(Text, AshCityMaxScatterLandSoundId)
    SETTING(Text, AshCityMaxJackpotWinSoundId)
    SETTING(Text, AshCityMaxJackpotSymbolRevealSoundId)
    SETTING(Text, AshCityMaxSmokeSoundId)
    SETTING(Text, AshCityMaxNumOfFreeSpinsStr)
    SETTING(Text, AshCityMaxNumOfSymbolsInReelStr)
    SETTING(Text, AshCityMaxWildSymbolId)
    SETTING(Text, AshCityMaxScatterSymbolId)
    SETTING_AT(Shorts::CachedAtOnce, AshCityMaxNumOfFreeSpinsList, AshCityMaxNumOfFreeSpinsStr)
    SETTING_AT(Shorts::CachedAtOnce, AshCityMaxNumOfSymbolsInReelList, AshCityMaxNumOfSymbolsInReelStr)
};

inline AshCityMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
