#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MoonLampMax {

struct MoonLampMaxSettings : MachineSettings {
    SETTING(Text, MoonLampMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MoonLampMaxConfigId, "MoonLampMax")
    SETTING(Text, MoonLampMaxFreeGameConfigId, "MoonLampMaxFreeGame")
    SETTING(Text, MoonLampMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, MoonLampMaxFreeGameIntroLoopSoundId)
    SETTING(Text, MoonLampMaxIncrementStopSoundId)
    SETTING(Text, MoonLampMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, MoonLampMaxHyperSpinInfoDic, MoonLampMaxHyperSpinInfoStr)
    SETTING(Text, MoonLampMaxExtraSpinsAudioId)
    SETTING(Text, MoonLampMaxWildExplosionSoundId)
    SETTING(Text, MoonLampMaxGoldIngotLandingSoundId)
    SETTING(Text, MoonLampMaxLanternLandingSoundId)
    SETTING(Text, MoonLampMaxWildLandingSoundId)
    SETTING(Text, MoonLampMaxRowUnlockSoundId)
    SETTING(Text, MoonLampMaxIngotSymbolId)
    SETTING(Text, MoonLampMaxLanternSymbolId)
    SETTING(Text, MoonLampMaxWildSymbolId)
    SETTING(Text, MoonLampMaxExplosionSymbolId)
    SETTING(Text, MoonLampMaxAnalyticsExtraParamBlowUpLocsStr)
    SETTING(Text, MoonLampMaxAnalyticsExtraParamHbmStr)
    SETTING(Text, MoonLampMaxAnalyticsExtraParamUnlockedRowsStr)
    SETTING(Text, MoonLampMaxAnalyticsExtraParamLGICountStr)
    SETTING(Text, MoonLampMaxRowUnlockStr)
    SETTING(Text, MoonLampMaxResultLineTextColorsStr)
    SETTING(Text, MoonLampMaxWildCascadeIncrementSoundId)
    SETTING_AT(RowUnlockPairs, MoonLampMaxRowUnlockInfoDic, MoonLampMaxRowUnlockStr)
    SETTING_AT(Texts::CachedUnlessEmpty, MoonLampMaxResultLineTextColorsList, MoonLampMaxResultLineTextColorsStr)

    const TextMap& MoonLampMaxLandingSoundsDic() const {
        return LandingSounds("MoonLampMax", SettingKind::Keep::WhenComplete,
                             {{"Ingot", "GoldIngot"}, {"Wild", "Wild"}, {"Lantern", "Lantern"}});
    }
};

inline MoonLampMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
