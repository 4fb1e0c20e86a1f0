#pragma once
#include "game/casino/config/SlotReelRecords.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ApeIdol {

struct ApeIdolSettings : MachineSettings {
    SETTING(Text, ApeIdolLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ApeIdolConfigId, "ApeIdol")
    SETTING(Text, ApeIdolFreeGameConfigId, "ApeIdolFreeGame")
    SETTING(Text, ApeIdolHyperSpinInfoStr)
    SETTING(Text, ApeIdolKoiSymbolId)
    SETTING(Text, ApeIdolAdditionalBetArrStr)
    SETTING(Text, ApeIdolGoldSymbolsArrStr)
    SETTING(Text, ApeIdolJackpotSymbolsArrStr)
    SETTING(Text, ApeIdolFreeGameIntroEnterSFXSoundId)
    SETTING(Text, ApeIdolFreeGameIntroLoopSoundId)
    SETTING(Text, ApeIdolFreeGameIntroExitSFXSoundId)
    SETTING(Text, ApeIdolFreeGameOutroEnterSFXSoundId)
    SETTING(Text, ApeIdolFreeGameOutroLoopSoundId)
    SETTING(Text, ApeIdolFreeGameOutroExitSFXSoundId)
    SETTING(Text, ApeIdolFreeGameIncrementLoopSoundId)
    SETTING(Text, ApeIdolIncrementStopSoundId)
    SETTING(Text, ApeIdolBonusGameIntroEnterSFXSoundId)
    SETTING(Text, ApeIdolBonusGameIntroLoopSoundId)
    SETTING(Text, ApeIdolAnticipationPrefix)
    SETTING(Text, ApeIdolKoiAnticipationPrefix)
    SETTING(Text, ApeIdolKoiAccumulationPrefix)
    SETTING(Text, ApeIdolBonusReelId)
    SETTING(Text, ApeIdolBonusSetId)
    SETTING(Int, ApeIdolBronzeTargetNumber)
    SETTING(Int, ApeIdolSilverTargetNumber)
    SETTING(Int, ApeIdolGoldTargetNumber)
    SETTING(Int, ApeIdolPlatinumTargetNumber)
    SETTING_AT(Longs::CachedUnlessEmpty, ApeIdolAdditionalBetList, ApeIdolAdditionalBetArrStr)
    SETTING_AT(Symbols::CachedAtOnce, ApeIdolGoldSymbolsList, ApeIdolGoldSymbolsArrStr)
    SETTING_AT(Symbols::CachedAtOnce, ApeIdolGoldJackpotSymbolsList, ApeIdolJackpotSymbolsArrStr)
    SETTING_AT(BonusPairs, ApeIdolHyperSpinInfoDic, ApeIdolHyperSpinInfoStr)
};

inline ApeIdolSettings GameSettings() { return {Corvane::GameSettings()}; }

}
