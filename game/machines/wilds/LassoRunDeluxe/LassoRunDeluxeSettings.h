#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::LassoRunDeluxe {

struct LassoRunDeluxeSettings : MachineSettings {
    SETTING(Text, LassoRunDeluxeLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, LassoRunDeluxeConfigId, "LassoRunDeluxe")
    SETTING(Text, LassoRunDeluxeFreeGameConfigId, "LassoRunDeluxeFreeGame")
    SETTING(Text, LassoRunDeluxeIncrementStopSoundId)
    SETTING(Text, LassoRunDeluxeFreeGameIncrementLoopSoundId)
    SETTING(Text, LassoRunDeluxeHyperSpinInfoStr)
    SETTING_AT(BonusPairs, LassoRunDeluxeHyperSpinInfoDic, LassoRunDeluxeHyperSpinInfoStr)
    SETTING(Text, LassoRunDeluxeHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, LassoRunDeluxeHyperSpinMultipliersList, LassoRunDeluxeHyperSpinMultipliersStr)
    SETTING(Text, LassoRunDeluxeFreeGameMusicIntroSoundId)
    SETTING(Text, LassoRunDeluxeFreeGameLoopSoundId)
    SETTING(Text, LassoRunDeluxeFreeGameMusicOutroSoundId)
    SETTING(Text, LassoRunDeluxeAnticipationSoundId)
    SETTING(Text, LassoRunDeluxeEnergyMistLoopSoundId)
    SETTING(Text, LassoRunDeluxeWildLaunchSoundId)
    SETTING(Text, LassoRunDeluxeScatterLandSoundIdPrefix)
    SETTING(Text, LassoRunDeluxeRevealSymbolId)
};

inline LassoRunDeluxeSettings GameSettings() { return {Corvane::GameSettings()}; }

}
