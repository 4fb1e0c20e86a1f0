#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PepperFiesta {

struct PepperFiestaSettings : MachineSettings {
    SETTING(Text, PepperFiestaLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PepperFiestaConfigId, "PepperFiesta")
    SETTING(Text, PepperFiestaFreeGameConfigId, "PepperFiestaFreeGame")
    SETTING(Text, PepperFiestaFreeGameIncrementLoopSoundId)
    SETTING(Text, PepperFiestaFreeGameIntroLoopSoundId)
    SETTING(Text, PepperFiestaIncrementStopSoundId)
    SETTING(Text, PepperFiestaHyperSpinInfoStr)
    SETTING_AT(BonusPairs, PepperFiestaHyperSpinInfoDic, PepperFiestaHyperSpinInfoStr)
    SETTING(Text, PepperFiestaShoutingSoundId)
    SETTING(Text, PepperFiestaChiliCollectionSoundId)
    SETTING(Text, PepperFiestaChiliPopupSoundId)
    SETTING(Text, PepperFiestaWildSymbolId)
    SETTING(Text, PepperFiestaScatterSymbolId)
    SETTING(Text, PepperFiestaChiliSymbolId)
    SETTING(Text, PepperFiestaAnalyticsWindowsStr)
    SETTING(Text, PepperFiestaAnalyticsHyperBonusMultStr)
    SETTING(Int, PepperFiestaFreeSpinsTrigger)
    SETTING(Int, PepperFiestaExtraSpinsTriggerPerWindow)
    SETTING(Int, PepperFiestaInitialFGWindowsCount)
};

inline PepperFiestaSettings GameSettings() { return {Corvane::GameSettings()}; }

}
