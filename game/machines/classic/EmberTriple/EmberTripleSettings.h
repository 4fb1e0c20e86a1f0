/*
 * Lists the machine's settings, two of them with a default. The `GameSettings` below hides the one
 * of the outer namespace for code in this namespace, and wraps what that one returns.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::EmberTriple {

struct EmberTripleSettings : MachineSettings {
    SETTING(Text, EmberTripleLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, EmberTripleConfigId, "EmberTriple")
    SETTING(Float, EmberTripleBGMusicMinVol)
    SETTING(Float, EmberTripleBGMusicFadeDuration)
    SETTING(Float, EmberTripleSpinSoundFadeDuration)
    SETTING(Text, EmberTripleReelStopSoundId)
    SETTING(Text, EmberTripleReelSpinSoundId)
};

inline EmberTripleSettings GameSettings() { return {Corvane::GameSettings()}; }

}
