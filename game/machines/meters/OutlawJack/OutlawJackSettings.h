#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::OutlawJack {

struct OutlawJackSettings : MachineSettings {
    SETTING(Text, OutlawJackConfigId, "OutlawJack")
    SETTING(Text, OutlawJackFreeGameConfigId, "OutlawJackFreeGame")
    SETTING(Text, OutlawJackLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, OutlawJackIncrementStopSoundId)
    SETTING(Text, OutlawJackFreeGameIncrementLoopSoundId)
    SETTING(Text, OutlawJackFreeGameIntroLoopSoundId)
    SETTING(Text, OutlawJackHyperSpinInfoStr)
    SETTING_AT(BonusPairs, OutlawJackHyperSpinInfoDic, OutlawJackHyperSpinInfoStr)
    SETTING(Text, OutlawJackHyperBonusPopupEnterSoundId)
    SETTING(Text, OutlawJackHyperBonusPopupConfirmSoundId)
    SETTING_AT(Text, OutlawJackBonusPopupSelectSoundId, OutlawJackHyperBonusPopupSelectSoundId)
    SETTING(Text, OutlawJackAccumulationSymbolsIds)
    SETTING(Text, OutlawJackDamagedSymbolsIds)
    SETTING(Text, OutlawJackExpansionSymbolId)
    SETTING(Text, OutlawJackAnticipationSoundPrefix)
    SETTING(Text, OutlawJackTrailSoundId)
    SETTING(Text, OutlawJackHyperSpinsStartSoundId)
    SETTING_AT(Texts, OutlawJackAccumulationSymbolsArr, OutlawJackAccumulationSymbolsIds)
    SETTING_AT(Texts, OutlawJackDamagedSymbolsIdsArr, OutlawJackDamagedSymbolsIds)
};

inline OutlawJackSettings GameSettings() { return {Corvane::GameSettings()}; }

}
