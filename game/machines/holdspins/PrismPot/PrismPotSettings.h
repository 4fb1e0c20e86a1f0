#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::PrismPot {

struct PrismPotSettings : MachineSettings {
    SETTING(Text, PrismPotLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, PrismPotConfigId, "PrismPot")
    SETTING(Text, PrismPotFreeGameConfigId, "PrismPotFreeGame")
    SETTING(Text, PrismPotFreeGameIncrementLoopSoundId)
    SETTING(Text, PrismPotIncrementStopSoundId)
    SETTING(Text, PrismPotFreeGameIntroLoopSoundId)
    SETTING(Text, PrismPotFeaturesIntroLoopSoundId)
    SETTING(Text, PrismPotFeaturesOutroSoundId)
    SETTING(Text, PrismPotRespinSetId)
    SETTING(FormattedInt, PrismPotRespinCount)
    SETTING(Text, PrismPotProgSymbolId)
    SETTING(Text, PrismPotProg2SymbolId)
    SETTING(Text, PrismPotHyperSpinInfoStr)
    SETTING_AT(BonusPairs, PrismPotHyperSpinInfoDic, PrismPotHyperSpinInfoStr)
    SETTING(Text, PrismPotHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, PrismPotHyperSpinMultipliersList, PrismPotHyperSpinMultipliersStr)
    SETTING(Text, PrismPotRevealSymbolId)
    SETTING(Text, PrismPotProg3SymbolId)
    SETTING(Text, PrismPotNonWinPrizeStr)
    SETTING(Text, PrismPotRespinsCollectSoundId)
    SETTING(Text, PrismPotRespinsUpgradeSoundId)
};

inline PrismPotSettings GameSettings() { return {Corvane::GameSettings()}; }

}
