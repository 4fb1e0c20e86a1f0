#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::AmberFields {

struct AmberFieldsSettings : MachineSettings {
    SETTING(Text, AmberFieldsConfigId, "AmberFields")
    SETTING(Text, AmberFieldsFreeGameConfigId, "AmberFieldsFreeGame")
    SETTING(Text, AmberFieldsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, AmberFieldsIncrementStopSoundId)
    SETTING(Text, AmberFieldsFreeGameIncrementLoopSoundId)
    SETTING(Text, AmberFieldsFreeGameIntroLoopSoundId)
    SETTING_AT(Text, AmberFieldsHyperSpinInfoStr, AmberFieldsHBSpinInfoStr)
    SETTING_AT(BonusPairs, AmberFieldsHyperSpinInfoDic, AmberFieldsHBSpinInfoStr)
    SETTING(Text, AmberFieldsWreathShootSoundId)
    SETTING(Text, AmberFieldsWreathCollectionSoundId)
    SETTING(Text, AmberFieldsTurkeyLandSoundId)
    SETTING(Text, AmberFieldsWreathLandSoundId)
    SETTING(Text, AmberFieldsCollectionSymbolId)
    SETTING(Text, AmberFieldsAnalyticsHBMultiplierExtraParam)
    SETTING(Text, AmberFieldsAnalyticsDoubleSymbolsExtraParam)
    SETTING(Text, AmberFieldsWreathCountTextStr)
    SETTING(Text, AmberFieldsSymbolInTextStr)
    SETTING(Text, AmberFieldsCPThresholds)
    SETTING(Text, AmberFieldsSymbolRemovalSpriteNamesStr)
    SETTING(Int, AmberFieldsExtraSpinsTrigger)
    SETTING(Int, AmberFieldsFreeSpinsMinTrigger)
    SETTING_AT(Texts, AmberFieldsHyperSpinMultipliersStr, AmberFieldsHBSpinMultipliersStr)
    SETTING_AT(Ints::CachedUnlessEmpty, AmberFieldsWreathThresholdList, AmberFieldsCPThresholds)
    SETTING_AT(Texts::CachedUnlessEmpty, AmberFieldsSymbolRemovalSpritesList, AmberFieldsSymbolRemovalSpriteNamesStr)
};

inline AmberFieldsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
