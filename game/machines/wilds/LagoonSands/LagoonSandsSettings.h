#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::LagoonSands {

struct LagoonSandsSettings : MachineSettings {
    SETTING(Text, LagoonSandsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, LagoonSandsConfigId, "LagoonSands")
    SETTING(Text, LagoonSandsFreeGameConfigId, "LagoonSandsFreeGame")
    SETTING(Text, LagoonSandsIncrementStopSoundId)
    SETTING(Text, LagoonSandsFreeGameIncrementLoopSoundId)
    SETTING(Text, LagoonSandsWildSymbolId)
    SETTING(Text, LagoonSandsWildStickySymbolId)
    SETTING(Text, LagoonSandsIceCubesSymbolId)
    SETTING(Text, LagoonSandsWildBubbleSoundId)
    SETTING(Text, LagoonSandsFreeGameIntroSoundId)
    SETTING(Text, LagoonSandsFreeGameOutroSoundId)
    SETTING(Text, LagoonSandsBGAnalyticsExtraParamStr)
    SETTING(Text, LagoonSandsFGAnalyticsExtraParamStr)
    SETTING(Text, LagoonSandsChalkboardSymbolCountSprite)
    SETTING(Int, LagoonSandsWildOverlayAppearInterval)
    SETTING(Int, LagoonSandsMinTriggerSymbolsCount)
    SETTING(Float, LagoonSandsIceTransitionMaxDuration)
    SETTING(Float, LagoonSandsChalkboardTransitionDuration)
};

inline LagoonSandsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
