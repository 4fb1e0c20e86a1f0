#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PalmIsle {

struct PalmIsleSettings : MachineSettings {
    SETTING(Text, PalmIsleLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PalmIsleConfigId, "PalmIsle")
    SETTING(Text, PalmIsleFreeGameConfigId, "PalmIsleFreeGame")
    SETTING(Text, PalmIsleFreeGameIncrementLoopSoundId)
    SETTING(Text, PalmIsleIncrementStopSoundId)
    SETTING(Text, PalmIsleFeaturesIntroLoopSoundId)
    SETTING(Text, PalmIsleFeaturesOutroSoundId)
    SETTING(Text, PalmIsleHyperSpinInfoStr)
    SETTING_AT(BonusPairs, PalmIsleHyperSpinInfoDic, PalmIsleHyperSpinInfoStr)
    SETTING(Text, PalmIsleHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, PalmIsleHyperSpinMultipliersList, PalmIsleHyperSpinMultipliersStr)
    SETTING(Text, PalmIsleAnticipationSoundPrefix)
    SETTING(Text, PalmIsleWheelAppearSoundId)
    SETTING(Text, PalmIsleWheelDisappearSoundId)
    SETTING(Text, PalmIsleWheelStartSoundId)
    SETTING(Text, PalmIsleWheelLoopSoundId)
    SETTING(Text, PalmIsleWheelStopSoundId)
    SETTING(Text, PalmIsleWheelWinSoundId)
    SETTING(Text, PalmIsleCashMultiplySoundId)
    SETTING(Text, PalmIsleCashPlusSoundId)
    SETTING(Text, PalmIsleCashOrbSymbolId)
    SETTING(Text, PalmIsleBlankSymbolId)
    SETTING(Text, PalmIsleCashSpinSetId)
    SETTING(Int, PalmIsleNumOfExtraRespins)
};

inline PalmIsleSettings GameSettings() { return {Corvane::GameSettings()}; }

}
