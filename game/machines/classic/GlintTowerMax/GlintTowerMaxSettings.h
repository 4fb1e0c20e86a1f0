/*
 * Lists the machine's settings. The list of additional bets is read from
 * `GlintTowerMaxAdditionalBetArrStr`, so both always come from the same text and can't be set
 * separately.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::GlintTowerMax {

struct GlintTowerMaxSettings : MachineSettings {
    SETTING(Text, GlintTowerMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, GlintTowerMaxConfigId, "GlintTowerMax")
    SETTING(Text, GlintTowerMaxAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, GlintTowerMaxAdditionalBetList, GlintTowerMaxAdditionalBetArrStr)
};

inline GlintTowerMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
