/*
 * Lists the machine's settings. The list of additional bets has no text of its own, but is read
 * from `GlintTowerFourAdditionalBetArrStr`, so a change to that text also changes the list.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::GlintTowerFour {

struct GlintTowerFourSettings : MachineSettings {
    SETTING(Text, GlintTowerFourLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, GlintTowerFourConfigId, "GlintTowerFour")
    SETTING(Text, GlintTowerFourAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, GlintTowerFourAdditionalBetList, GlintTowerFourAdditionalBetArrStr)
    SETTING(Text, GlintTowerFourDefaultReelSetId)
};

inline GlintTowerFourSettings GameSettings() { return {Corvane::GameSettings()}; }

}
