#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MintPress {

struct MintPressSettings : MachineSettings {
    SETTING(Text, MintPressLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MintPressConfigId, "MintPress")
    SETTING(Float, MintPressBGMusicMinVol)
    SETTING(Float, MintPressBGMusicFadeDuration)
    SETTING(Text, MintPressRespinIntroSoundId)
    SETTING(Text, MintPressRespinOutroSoundId)
    SETTING(Int, MintPressRespinSequenceDelay)
    SETTING(Float, MintPressBGMusicMaxVol)
};

inline MintPressSettings GameSettings() { return {Corvane::GameSettings()}; }

}
