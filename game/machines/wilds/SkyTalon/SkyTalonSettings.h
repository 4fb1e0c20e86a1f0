#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SkyTalon {

struct SkyTalonSettings : MachineSettings {
    SETTING(Text, SkyTalonLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SkyTalonConfigId, "SkyTalon")
    SETTING(Text, SkyTalonFreeGameConfigId, "SkyTalonFreeGame")
    SETTING_AT(Text, SkyTalonHyperSpinInfoStr, SkyTalonHyperBonusInfoStr)
    SETTING_AT(BonusPairs, SkyTalonHyperSpinInfoDic, SkyTalonHyperBonusInfoStr)
    SETTING_AT(Text, SkyTalonHBSpinMultipliersStr, SkyTalonHyperBonusMultiplierStr)
    SETTING(Text, SkyTalonWildReelId)
    SETTING(Text, SkyTalonRespinSetId)
    SETTING(Text, SkyTalonWildSetId)
    SETTING(Text, SkyTalonFGWildSetId)
    SETTING(Text, SkyTalonRespinSymbolId)
    SETTING(Text, SkyTalonReveal1SymbolId)
    SETTING(Text, SkyTalonReveal2SymbolId)
    SETTING(Text, SkyTalonReveal3SymbolId)
    SETTING(Text, SkyTalonRespinSoundId)
    SETTING(Text, SkyTalonScatterLandingSoundId)
    SETTING(Text, SkyTalonBigWinSoundId)
    SETTING(Text, SkyTalonLightningSoundId)
    SETTING(Text, SkyTalonAnalyticsRespinGameIdSuffix)
    SETTING(Text, SkyTalonBGFlashTimeMS)
    SETTING(Text, SkyTalonFGFlashTimeMS)
    SETTING(Int, SkyTalonLogoAnimationThreshold)
    SETTING_AT(Texts::Cached, SkyTalonHBSpinMultipliersArray, SkyTalonHyperBonusMultiplierStr)
    SETTING_AT(StrictIntsByPlace::Cached, SkyTalonBGFlashTimeMSArray, SkyTalonBGFlashTimeMS)
    SETTING_AT(StrictIntsByPlace::Cached, SkyTalonFGFlashTimeMSArray, SkyTalonFGFlashTimeMS)
};

inline SkyTalonSettings GameSettings() { return {Corvane::GameSettings()}; }

}
