#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CloudPups {

struct CloudPupsSettings : MachineSettings {
    SETTING(Text, CloudPupsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CloudPupsConfigId, "CloudPups")
    SETTING(Text, CloudPupsFreeGameConfigId, "CloudPupsFreeGame")
    SETTING(Text, CloudPupsIncrementStopSoundId)
    SETTING(Text, CloudPupsFreeGameIncrementLoopSoundId)
    SETTING(Text, CloudPupsFreeGameIntroLoopSoundId)
    SETTING_AT(BonusPairs, CloudPupsHyperSpinInfoDic, CloudPupsHyperBonusInfoStr)
    SETTING(Text, CloudPupsFreeGameOutroAudioId)
    SETTING(Text, CloudPupsHyperBonusInfoStr)
    SETTING(Text, CloudPupsExtraSpinsAudioId)
    SETTING(Text, CloudPupsBonusGameConfigId, "CloudPupsBonusGame")
    SETTING(Text, CloudPupsBonusGameIntroLoop)
    SETTING(Text, CloudPupsBonusGameIncrementLoopSoundId)
    SETTING(Text, CloudPupsFrameWoodSoundId)
    SETTING(Text, CloudPupsFrameGoldSoundId)
    SETTING(Text, CloudPupsFrameRopeSoundId)
    SETTING(Text, CloudPupsHouseCollapseSoundId)
    SETTING(Text, CloudPupsBuzzsawSoundId)
    SETTING(Text, CloudPupsFeatureStartSoundId)
    SETTING(Text, CloudPupsWheelSpinSoundId)
    SETTING(Text, CloudPupsHouseSymbolId)
    SETTING(Text, CloudPupsHardHatSymbolId)
    SETTING(Text, CloudPupsWolfPuffSoundId)
    SETTING(Text, CloudPupsHyperBonusSubstitutionSymbols)
    SETTING_AT(Texts, CloudPupsHyperSpinMultipliersStrArr, CloudPupsHyperBonusMultipliersStr)
    SETTING_AT(Texts::Cached, CloudPupsHyperBonusSubstitutionSymbolsList, CloudPupsHyperBonusSubstitutionSymbols)
};

inline CloudPupsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
