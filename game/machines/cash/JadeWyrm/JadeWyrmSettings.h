/*
 * Gives the machine's code typed access to its settings, on top of what MachineSettings offers.
 * Code calls GameSettings() and then the accessor for the value it needs.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::JadeWyrm {

/* In a SETTING_AT entry, the accessor comes first and the setting it reads comes second. So
   JadeWyrmNumOfRowsList is the list form of the text JadeWyrmNumOfRows, while
   JadeWyrmHyperSpinMultipliersStr only serves as a source and is not declared as an entry itself. */
struct JadeWyrmSettings : MachineSettings {
    SETTING(Text, JadeWyrmLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, JadeWyrmConfigId, "JadeWyrm")
    SETTING(Text, JadeWyrmFreeGameConfigId, "JadeWyrmFreeGame")
    SETTING(Text, JadeWyrmIncrementStopSoundId)
    SETTING(Text, JadeWyrmFreeGameIncrementLoopSoundId)
    SETTING(Text, JadeWyrmFreeGameIntroLoopSoundId)
    SETTING(Text, JadeWyrmHyperSpinInfoStr)
    SETTING_AT(BonusPairs, JadeWyrmHyperSpinInfoDic, JadeWyrmHyperSpinInfoStr)
    SETTING(Int, JadeWyrmMinScattersForFreeGame)
    SETTING(Text, JadeWyrmLightningSymbolId)
    SETTING(Text, JadeWyrmWildSymbolId)
    SETTING(Text, JadeWyrmScatterSymbolId)
    SETTING(Text, JadeWyrmCoinLandSoundId)
    SETTING(Text, JadeWyrmCoinDropSoundId)
    SETTING(Text, JadeWyrmCoinShootSoundId)
    SETTING(Text, JadeWyrmCoinRevealSoundId)
    SETTING(Text, JadeWyrmBucketEmptySoundId)
    SETTING(Text, JadeWyrmNumOfRows)
    SETTING_AT(Ints::CachedUnlessEmpty, JadeWyrmNumOfRowsList, JadeWyrmNumOfRows)
    SETTING(Text, JadeWyrmBaseGameExtraParamKey)
    SETTING(Text, JadeWyrmFreeGameExtraParamKey)
    SETTING(Text, JadeWyrmHBMultiplierExtraParamKey)
    SETTING(Text, JadeWyrmWildSoundId)
    SETTING(Text, JadeWyrmScatterSoundId)
    SETTING(Text, JadeWyrmDragonFireSoundId)
    SETTING(Text, JadeWyrmMysterySpinSoundId)
    SETTING_AT(Texts, JadeWyrmHyperSpinMultipliersStrArr, JadeWyrmHyperSpinMultipliersStr)
};

/* Hides the outer function of the same name within this namespace. Without the qualifier, the call
   would find this function again and never end. */
inline JadeWyrmSettings GameSettings() { return {Corvane::GameSettings()}; }

}
