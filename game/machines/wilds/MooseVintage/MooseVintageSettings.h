#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MooseVintage {

struct MooseVintageSettings : MachineSettings {
    SETTING(Text, MooseVintageLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MooseVintageConfigId, "MooseVintage")
    SETTING(Text, MooseVintageFreeGameConfigId, "MooseVintageFreeGame")
    SETTING(Text, MooseVintageFreeGameIntroLoopSoundId)
    SETTING_AT(BonusPairs, MooseVintageHyperSpinInfoDic, MooseVintageHyperSpinInfoStr)
    SETTING_AT(Text, MooseVintagehHyperBonusInfoStr, MooseVintageHyperSpinInfoStr)
    SETTING_AT(Text, MooseVintageHyperBonusMultiplierInfoStr, MooseVintageHyperSpinMultipliersStr)
    SETTING(Text, MooseVintageWildComboRewardMultiplierStr)
    SETTING(Text, MooseVintageWildSymbolLandingSoundId)
    SETTING(Text, MooseVintageMooseMatchSoundId)
    SETTING(Text, MooseVintageWildSymbolPrefix)
    SETTING_AT(Texts::Cached, MooseVintageHyperBonusSpinMultipliersArray, MooseVintageHyperSpinMultipliersStr)
    SETTING_AT(StrictInts::Cached, MooseVintageWildComboRewardMultiplierArray, MooseVintageWildComboRewardMultiplierStr)
};

inline MooseVintageSettings GameSettings() { return {Corvane::GameSettings()}; }

}
