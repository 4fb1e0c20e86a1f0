/*
 * Gives the StarPurse code its settings by name, on top of the general MachineSettings. The
 * HyperSpin dictionary and list are tied to the text settings declared just before them, so each
 * pair belongs together.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::StarPurse {

struct StarPurseSettings : MachineSettings {
    SETTING(Text, StarPurseLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, StarPurseConfigId, "StarPurse")
    SETTING(Text, StarPurseRespinSymbolId)
    SETTING(Text, StarPurseRespinSetId)
    SETTING(Text, StarPurseHyperSpinInfoStr)
    SETTING_AT(BonusPairs, StarPurseHyperSpinInfoDic, StarPurseHyperSpinInfoStr)
    SETTING(Text, StarPurseHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, StarPurseHyperSpinMultipliersList, StarPurseHyperSpinMultipliersStr)
    SETTING(Text, StarPurseIncrementStopSoundId)
    SETTING(Text, StarPurseRevealSymbolId)
    SETTING(Text, StarPurseRespinLoopSoundId)
    SETTING(Text, StarPurseWildSwitchSoundId)
    SETTING(Text, StarPurseReelGrowSoundId)
    SETTING(Text, StarPurseRespinIntroLoopSoundId)
    SETTING(Text, StarPurseRespinOutroSoundId)
    SETTING(Text, StarPurseRespinCollectSoundId)
    SETTING(Text, StarPurseRespinWinSoundId)
    SETTING(Text, StarPurseFeatureGameTypeStr)
};

/* Within this namespace, hides the outer function of the same name. Without `Corvane::` in its
   body, it would call itself without end. */
inline StarPurseSettings GameSettings() { return {Corvane::GameSettings()}; }

}
