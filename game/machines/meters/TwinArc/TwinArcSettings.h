/*
 * Gives TwinArc's code typed access to its settings, among them the ids of its symbols and sounds
 * and the value at which the rainbow is full.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TwinArc {

struct TwinArcSettings : MachineSettings {
    SETTING(Text, TwinArcConfigId, "TwinArc")
    SETTING(Text, TwinArcFreeGameConfigId, "TwinArcFreeGame")
    SETTING(Text, TwinArcLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TwinArcWildSymbolId)
    SETTING(Text, TwinArcRevealSymbolId)
    SETTING(Text, TwinArcLeprechaunSymbolId)
    SETTING(Text, TwinArcPotSoundId)
    SETTING(Text, TwinArcStealSoundId)
    SETTING(Int, TwinArcMeterMax)
};

inline TwinArcSettings GameSettings() { return {Corvane::GameSettings()}; }

}
