/*
 * Gives the SwiftPot code its settings by name, for the free game as well as the respins, on top
 * of the general MachineSettings. The HyperSpin dictionary and list each name the text setting
 * above them as their source.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SwiftPot {

struct SwiftPotSettings : MachineSettings {
    SETTING(Text, SwiftPotLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SwiftPotConfigId, "SwiftPot")
    SETTING(Text, SwiftPotFreeGameConfigId, "SwiftPotFreeGame")
    SETTING(Text, SwiftPotRespinSymbolId)
    SETTING(Text, SwiftPotRespinSetId)
    SETTING(Text, SwiftPotHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SwiftPotHyperSpinInfoDic, SwiftPotHyperSpinInfoStr)
    SETTING(Text, SwiftPotHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, SwiftPotHyperSpinMultipliersList, SwiftPotHyperSpinMultipliersStr)
    SETTING(Text, SwiftPotIncrementStopSoundId)
    SETTING(Text, SwiftPotFreeGameIncrementLoopSoundId)
    SETTING(Text, SwiftPotFreeGameIntroLoopSoundId)
    SETTING(Text, SwiftPotFreeGameIntroSoundId)
    SETTING(Text, SwiftPotRespinIntoSoundId)
    SETTING(Text, SwiftPotSWPSymbolLandedSoundId)
    SETTING(Text, SwiftPotJackpotWonSoundId)
    SETTING(Text, SwiftPotFreeSpinsWonStr)
    SETTING(Text, SwiftPotFreeSpinMultipliersWonStr)
};

/* Code in this namespace gets the machine's own settings from an unqualified call. The body has to
   name the outer function in full, or it would recurse. */
inline SwiftPotSettings GameSettings() { return {Corvane::GameSettings()}; }

}
