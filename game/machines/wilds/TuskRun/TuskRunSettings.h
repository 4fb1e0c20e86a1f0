#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TuskRun {

struct TuskRunSettings : MachineSettings {
    SETTING(Text, TuskRunLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TuskRunConfigId, "TuskRun")
    SETTING(Text, TuskRunFreeGameConfigId, "TuskRunFreeGame")
    SETTING(Text, TuskRunIncrementStopSoundId)
    SETTING(Text, TuskRunAnticipationSoundPrefix)
    SETTING(Text, TuskRunIncrementSoundId)
    SETTING(Text, TuskRunFreeGameIntroSoundId)
    SETTING(Text, TuskRunFreeGameOutroSoundId)
    SETTING(Text, TuskRunReelsAppearSoundId)
    SETTING(Text, TuskRunProgressiveSymbol)
};

inline TuskRunSettings GameSettings() { return {Corvane::GameSettings()}; }

}
