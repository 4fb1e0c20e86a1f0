#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::JadeKoi {

struct JadeKoiSettings : MachineSettings {
    SETTING(Text, JadeKoiConfigId, "JadeKoi")
    SETTING(Text, JadeKoiFreeGameConfigId, "JadeKoiFreeGame")
    SETTING(Text, JadeKoiLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, JadeKoiLetterColletionSoundId)
};

inline JadeKoiSettings GameSettings() { return {Corvane::GameSettings()}; }

}
