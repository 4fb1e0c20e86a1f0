#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MoonLamp {

struct MoonLampSettings : MachineSettings {
    SETTING(Text, MoonLampLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MoonLampConfigId, "MoonLamp")
    SETTING(Text, MoonLampFreeGameConfigId, "MoonLampFreeGame")
    SETTING_AT(Text, MoonLampHyperSpinInfoStr, MoonLampHyperBonusInfoStr)
    SETTING_AT(BonusPairs, MoonLampHyperSpinInfoDic, MoonLampHyperBonusInfoStr)
    SETTING(Text, MoonLampExplosionSoundId)
    SETTING_AT(Text, MoonLampHBSpinMultipliersStr, MoonLampHyperBonusMultiplierStr)
    SETTING_AT(Texts::Cached, MoonLampHBSpinMultipliersArray, MoonLampHyperBonusMultiplierStr)
};

inline MoonLampSettings GameSettings() { return {Corvane::GameSettings()}; }

}
