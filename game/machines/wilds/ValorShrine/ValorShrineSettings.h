#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ValorShrine {

struct ValorShrineSettings : MachineSettings {
    SETTING(Text, ValorShrineLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ValorShrineConfigId, "ValorShrine")
    SETTING(Text, ValorShrineFreeGameConfigId, "ValorShrineFreeGame")
    SETTING(Text, ValorShrineIncrementStopSoundId)
    SETTING(Text, ValorShrineFreeGameIncrementLoopSoundId)
    SETTING(Text, ValorShrineHyperBonusPopupConfirmSoundId)
    SETTING(Text, ValorShrineHyperBonusPopupEnterSoundId)
    SETTING(Text, ValorShrineHyperBonusPopupSelectSoundId)
    SETTING(Text, ValorShrineHyperSpinInfoStr)
    SETTING_AT(BonusPairs, ValorShrineHyperSpinInfoDic, ValorShrineHyperSpinInfoStr)
    SETTING(Text, ValorShrineAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, ValorShrineAdditionalBetList, ValorShrineAdditionalBetArrStr)
    SETTING(Text, ValorShrineExtraFreeSpinsSoundId)
    SETTING(Text, ValorShrineLotteryStartSoundId)
    SETTING(Text, ValorShrineLotteryEndSoundId)
    SETTING(Text, ValorShrineSymbolReplacementSoundId)
    SETTING(Text, ValorShrineHyperBetCoverLockSoundId)
    SETTING(Text, ValorShrineHyperBetCoverUnlockSoundId)
    SETTING(Text, ValorShrineHyperBetMultiplierEnableSoundId)
    SETTING(Text, ValorShrineHyperBetMultiplierStartSoundId)
};

inline ValorShrineSettings GameSettings() { return {Corvane::GameSettings()}; }

}
