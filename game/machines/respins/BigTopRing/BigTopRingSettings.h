#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::BigTopRing {

struct BigTopRingSettings : MachineSettings {
    SETTING(Text, BigTopRingLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, BigTopRingConfigId, "BigTopRing")
    SETTING(Text, BigTopRingRespinSymbolId)
    SETTING(Text, BigTopRingRespinSetId)
    SETTING(Text, BigTopRingCannonBlastSymbolId)
    SETTING(Text, BigTopRingCannonShotSoundId)
    SETTING(Text, BigTopRingWildAppearSoundId)
    SETTING(Text, BigTopRingBallLandedSoundId)
    SETTING(Text, BigTopRingBallCollectionSoundId)
};

inline BigTopRingSettings GameSettings() { return {Corvane::GameSettings()}; }

}
