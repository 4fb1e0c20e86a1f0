#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::CorvaneJackpots {

struct CorvaneJackpotsSettings : MachineSettings {
    SETTING(Text, CorvaneJackpotsConfigId, "CorvaneJackpots")
    SETTING(Text, CorvaneJackpotsFreeGameConfigId, "CorvaneJackpotsFreeGame")
    SETTING(Text, CorvaneJackpotsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, CorvaneJackpotsIncrementStopSoundId)
    SETTING(Text, CorvaneJackpotsFreeGameIncrementLoopSoundId)
    SETTING(Text, CorvaneJackpotsJackpot34SoundId)
    SETTING(Text, CorvaneJackpotsJackpot5SoundId)
    SETTING(Text, CorvaneJackpotsJackpotSymbolId)
    SETTING(Text, CorvaneJackpotsJackpotWinAssetId)
    SETTING(Int, CorvaneJackpotsResetReelsJackpotCount)
};

inline CorvaneJackpotsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
