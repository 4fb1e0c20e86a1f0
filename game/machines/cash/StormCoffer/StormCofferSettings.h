#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::StormCoffer {

struct StormCofferSettings : MachineSettings {
    SETTING(Text, StormCofferLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, StormCofferConfigId, "StormCoffer")
    SETTING(Text, StormCofferFreeGameConfigId, "StormCofferFreeGame")
    SETTING(Text, StormCofferIncrementStopSoundId)
    SETTING(Text, StormCofferFreeGameIncrementLoopSoundId)
    SETTING(Text, StormCofferFreeGameIntroLoopSoundId)
    SETTING(Text, StormCofferHyperSpinInfoStr)
    SETTING_AT(BonusPairs, StormCofferHyperSpinInfoDic, StormCofferHyperSpinInfoStr)
    SETTING(Text, StormCofferFreeGameOutroAudioId)
    SETTING(Text, StormCofferExtraSpinsAudioId)
    SETTING(Text, StormCofferBonusSymbolId)
    SETTING(Text, StormCofferBonus1SymbolId)
    SETTING(Text, StormCofferBonus2SymbolId)
    SETTING(Text, StormCofferWildSymbolId)
    SETTING(Text, StormCofferCashMultipliersStr)
    SETTING(Text, StormCofferCashMultipliersAnalyticsStr)
    SETTING(Text, StormCofferCashRewardsAnalyticsStr)
    SETTING(Text, StormCofferCashRewardEntryAnalyticsStr)
    SETTING(Text, StormCofferCashFGLvl1AnalyticsStr)
    SETTING(Text, StormCofferCashFGLvl2AnalyticsStr)
    SETTING(Text, StormCofferMultRevealSoundId)
    SETTING(Text, StormCofferMultResetSoundId)
    SETTING(Text, StormCofferMultSetSoundId)
    SETTING(Text, StormCofferFSCounterIncSoundId)
    SETTING(Text, StormCofferReelActivateSoundId)
    SETTING(Text, StormCofferCashShootSoundId)
    SETTING(Text, StormCofferCashCollectSoundId)
    SETTING(Int, StormCofferInitFreeSpinsLvl1)
    SETTING(Int, StormCofferMaxInitFreeSpinsLvl1)
    SETTING(Int, StormCofferSpinsPerFSIncrementLvl1)
    SETTING(Int, StormCofferInitFreeSpinsLvl2)
    SETTING(Int, StormCofferMaxInitFreeSpinsLvl2)
    SETTING(Int, StormCofferSpinsPerFSIncrementLvl2)

    std::string StormCofferMultSoundId(int index) const { return TextAt(Format("StormCofferMult{0}SoundId", index + 1L)); }
};

inline StormCofferSettings GameSettings() { return {Corvane::GameSettings()}; }

}
