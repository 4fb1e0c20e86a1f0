#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::VeldTrekDice {

struct VeldTrekDiceSettings : MachineSettings {
    SETTING(Text, VeldTrekDiceConfigId, "VeldTrekDice")
    SETTING(Text, VeldTrekDiceFreeGameConfigId, "VeldTrekDiceFreeGame")
    SETTING(Text, VeldTrekDiceLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, VeldTrekDiceIncrementStopSoundId)
    SETTING(Text, VeldTrekDiceFreeGameIncrementLoopSoundId)
    SETTING(Text, VeldTrekDiceFreeGameIntroLoopSoundId)
    SETTING_AT(Text, VeldTrekDiceHyperSpinInfoStr, VeldTrekDiceHBSpinInfoStr)
    SETTING_AT(BonusPairs, VeldTrekDiceHyperSpinInfoDic, VeldTrekDiceHBSpinInfoStr)
    SETTING(Text, VeldTrekDiceFreeGameOutroAudioId)
    SETTING(Text, VeldTrekDiceExtraSpinsAudioId)
    SETTING(Text, VeldTrekDiceCashpotMultipliers)
    SETTING(Text, VeldTrekDiceAccumulatorSymbolId)
    SETTING(Text, VeldTrekDiceS1SymbolId)
    SETTING(Text, VeldTrekDiceTransformableSymbolIdPrefix)
    SETTING(Text, VeldTrekDiceAnalyticsTotalAccumulationStr)
    SETTING(Text, VeldTrekDiceNumOfSymbolsToTransformStr)
    SETTING(Int, VeldTrekDiceTotalAccumulationMeterIndicatorSteps)
    SETTING(Int, VeldTrekDiceMinRequiredNumberToTransform)
    SETTING(Int, VeldTrekDiceCashpotLevelIncrementSpinPerLevel)
    SETTING(Int, VeldTrekDiceCashpotMinLevel)
    SETTING(Int, VeldTrekDiceCashpotMaxLevel)
    SETTING(Int, VeldTrekDiceFSLevelIncrementSpinPerLevel)
    SETTING(Int, VeldTrekDiceFSLevelIncreaseRate)
    SETTING(Int, VeldTrekDiceFSMinLevel)
    SETTING(Int, VeldTrekDiceFSMaxLevel)
    SETTING(Float, VeldTrekDiceAccMeterProgressMinBuffer)
    SETTING(Float, VeldTrekDiceAccMeterProgressMaxBuffer)
    SETTING(Float, VeldTrekDiceCashpotLevelIncreaseRate)
    SETTING_AT(Longs::CachedUnlessEmpty, VeldTrekDiceCashpotMultipliersList, VeldTrekDiceCashpotMultipliers)
    SETTING_AT(Ints::CachedUnlessEmpty, VeldTrekDiceNumOfSymbolsToTransformList, VeldTrekDiceNumOfSymbolsToTransformStr)
};

inline VeldTrekDiceSettings GameSettings() { return {Corvane::GameSettings()}; }

}
