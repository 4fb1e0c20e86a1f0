#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::HiddenShaft {

struct HiddenShaftSettings : MachineSettings {
    SETTING(Text, HiddenShaftLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, HiddenShaftConfigId, "HiddenShaft")
    SETTING(Text, HiddenShaftFreeGameConfigId, "HiddenShaftFreeGame")
    SETTING(Text, HiddenShaftFreeGameIncrementLoopSoundId)
    SETTING(Text, HiddenShaftIncrementStopSoundId)
    SETTING(Text, HiddenShaftFreeGameIntroSoundId)
    SETTING(Text, HiddenShaftFreeGameOutroSoundId)
    SETTING(Text, HiddenShaftSingleDynamiteSoundId)
    SETTING(Text, HiddenShaftDynamiteStackSoundId)
    SETTING(Text, HiddenShaftEurekaSoundId)
    SETTING(Text, HiddenShaftLaughSoundId)
    SETTING(Text, HiddenShaftMotherLodeSoundId)
    SETTING(Text, HiddenShaftWoohooSoundId)
    SETTING(Text, HiddenShaftDynamiteExplosionAssetId)
};

inline HiddenShaftSettings GameSettings() { return {Corvane::GameSettings()}; }

}
