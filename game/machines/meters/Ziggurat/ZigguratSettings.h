#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::Ziggurat {

struct ZigguratSettings : MachineSettings {
    SETTING(Text, ZigguratConfigId, "Ziggurat")
    SETTING(Text, ZigguratFreeGameConfigId, "ZigguratFreeGame")
    SETTING(Text, ZigguratLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ZigguratIncrementStopSoundId)
    SETTING(Text, ZigguratFreeGameIncrementLoopSoundId)
    SETTING(Text, ZigguratFreeGameIntroLoopSoundId)
    SETTING(Text, ZigguratCollectionSymbolId)
    SETTING(Text, ZigguratWildReelSymbolId)
    SETTING(Text, ZigguratExtraSpinsSymbolId)
    SETTING(Text, ZigguratBaseGameMusicLoopSoundId)
    SETTING(Text, ZigguratFreeGamesMusicLoopSoundId)
    SETTING(Text, ZigguratSilverCoinAppearSoundId)
    SETTING(Text, ZigguratExtraSpinsSoundId)
    SETTING(Text, ZigguratFreeGameOutroLoopSoundId)
    SETTING(Text, ZigguratFreeGamesSummarySoundId)
    SETTING(Text, ZigguratFreeGamesWaitingLoopSoundId)
    SETTING(Text, ZigguratAnticipationPrefix)
    SETTING(Text, ZigguratWindUpSoundId)
    SETTING(Text, ZigguratGemIncrementSoundId)
    SETTING(Text, ZigguratGoldCoinAppearSoundId)
    SETTING(Text, ZigguratGemDecrementSoundId)
    SETTING(Text, ZigguratGemMeterFilledSoundId)
    SETTING(Text, ZigguratGemFlySoundId)
    SETTING(Text, ZigguratWildReelDisappearSoundId)
    SETTING(Text, ZigguratWildReelLockSoundId)
    SETTING(Text, ZigguratWildReelAppearSoundId)
    SETTING(Int, ZigguratExtendedSpinTimeMS)
};

inline ZigguratSettings GameSettings() { return {Corvane::GameSettings()}; }

}
