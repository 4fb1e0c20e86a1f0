#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::IslandMyth {

struct IslandMythSettings : MachineSettings {
    SETTING(Text, IslandMythLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, IslandMythConfigId, "IslandMyth")
    SETTING(Text, IslandMythFreeGameConfigId, "IslandMythFreeGame")
    SETTING(Text, IslandMythIncrementStopSoundId)
    SETTING(Text, IslandMythFreeGameIncrementLoopSoundId)
    SETTING(Text, IslandMythFreeGameIntroLoopSoundId)
    SETTING_AT(BonusPairs, IslandMythHyperSpinInfoDic, IslandMythHyperBonusInfoStr)
    SETTING(Text, IslandMythAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, IslandMythAdditionalBetList, IslandMythAdditionalBetArrStr)
    SETTING(Text, IslandMythWildMultipliers)
    SETTING_AT(Longs::CachedUnlessEmpty, IslandMythWildMultipliersList, IslandMythWildMultipliers)
    SETTING(Text, IslandMythHyperBonusInfoStr)
    SETTING(Text, IslandMythWWAppear1SoundId)
    SETTING(Text, IslandMythWWAppear2SoundId)
    SETTING(Text, IslandMythWWMoveSoundId)
    SETTING(Text, IslandMythWWWinSoundId)
    SETTING(Text, IslandMythWWDisappearSoundId)
    SETTING(Text, IslandMythBonusExtraFreeSpinSymbolId)
    SETTING(Text, IslandMythFreeGameOutroAudioId)
    SETTING(Text, IslandMythExtraSpinsAudioId)
};

inline IslandMythSettings GameSettings() { return {Corvane::GameSettings()}; }

}
