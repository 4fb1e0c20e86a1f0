/*
 * Gives the machine's logic and its wheel typed accessors for their settings: the wheel view takes
 * its activation, click and landing sounds from here, and the logic checks `QuetzalStoneLogWheel`
 * before it reports the wedge to the analytics.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::QuetzalStone {

struct QuetzalStoneSettings : MachineSettings {
    SETTING(Text, QuetzalStoneConfigId, "QuetzalStone")
    SETTING(Text, QuetzalStoneFreeGameConfigId, "QuetzalStoneFreeGame")
    SETTING(Text, QuetzalStoneLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, QuetzalStoneIncrementStopSoundId)
    SETTING(Text, QuetzalStoneFreeGameIncrementLoopSoundId)
    SETTING(Text, QuetzalStoneFreeGameIntroLoopSoundId)
    SETTING(Text, QuetzalStoneFeatureGameIncrementLoopSoundId)
    SETTING(Text, QuetzalStoneFeatureGameIntroLoop)
    SETTING(Text, QuetzalStoneWheelActivationSoundId)
    SETTING(Text, QuetzalStoneWheelLandSoundId)
    SETTING(Text, QuetzalStoneFeatureGameRevealSoundId)
    SETTING(Text, QuetzalStoneFeatureGameWinSoundId)
    SETTING(Text, QuetzalStoneRubySparklesSoundId)
    SETTING(Text, QuetzalStoneWheelClickSoundId)
    SETTING(Flag, QuetzalStoneLogWheel)
};

/* The qualified name reaches the general settings, which this function's own name hides here. */
inline QuetzalStoneSettings GameSettings() { return {Corvane::GameSettings()}; }

}
