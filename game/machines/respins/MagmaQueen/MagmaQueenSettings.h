/*
 * Gives this machine's code typed, named access to its settings, most of them ids of sounds.
 * Callers read them through GameSettings(), either by member or by a name put together at run
 * time.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MagmaQueen {

/* The names of the numbered Cashpot, CORShoot and CORLand sounds are also built from text, such as
   "MagmaQueenCashpot{0}SoundId" with 1 to 4. The compiler won't notice if one is renamed here, so
   the format texts must change with it. The numbers start at 1, while the code that uses them
   counts from 0. */
struct MagmaQueenSettings : MachineSettings {
    SETTING(Text, MagmaQueenLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MagmaQueenConfigId, "MagmaQueen")
    SETTING(Text, MagmaQueenFreeGameConfigId, "MagmaQueenFreeGame")
    SETTING(Text, MagmaQueenRespinSymbolId)
    SETTING(Text, MagmaQueenRespinSetId)
    SETTING(Text, MagmaQueenHyperSpinInfoStr)
    SETTING_AT(BonusPairs, MagmaQueenHyperSpinInfoDic, MagmaQueenHyperSpinInfoStr)
    SETTING(Text, MagmaQueenIncrementStopSoundId)
    SETTING(Text, MagmaQueenFreeGameIncrementLoopSoundId)
    SETTING(Text, MagmaQueenFreeGameIntroLoopSoundId)
    SETTING(Text, MagmaQueenAnalyticsRespinModeBG)
    SETTING(Text, MagmaQueenAnalyticsRespinModeFG)
    SETTING(Text, MagmaQueenAnalyticsRespinSuffix)
    SETTING(Text, MagmaQueenWildSymbolIdPrefix)
    SETTING(Text, MagmaQueenReplacementSymbolsIds)
    SETTING(Text, MagmaQueenRespinMusicLoopId)
    SETTING(Text, MagmaQueenExcitementMusicLoopId)
    SETTING(Text, MagmaQueenFreeGameIntroSoundId)
    SETTING(Text, MagmaQueenFreeGameOutroSoundId)
    SETTING(Text, MagmaQueenCashpot1SoundId)
    SETTING(Text, MagmaQueenCashpot2SoundId)
    SETTING(Text, MagmaQueenCashpot3SoundId)
    SETTING(Text, MagmaQueenCashpot4SoundId)
    SETTING(Text, MagmaQueenMeterIncrementSoundId)
    SETTING(Text, MagmaQueenCashpotSetSoundId)
    SETTING(Text, MagmaQueenCashpotRevealSoundId)
    SETTING(Text, MagmaQueenCORShoot1SoundId)
    SETTING(Text, MagmaQueenCORShoot2SoundId)
    SETTING(Text, MagmaQueenCORShoot3SoundId)
    SETTING(Text, MagmaQueenCORLand1SoundId)
    SETTING(Text, MagmaQueenCORLand2SoundId)
    SETTING(Text, MagmaQueenCORLand3SoundId)
    SETTING(Int, MagmaQueenRespinsFullGridBonus)
    SETTING_AT(Texts::Cached, MagmaQueenReplacementSymbolsArray, MagmaQueenReplacementSymbolsIds)
};

/* Hides the general function of the same name within this namespace. The qualified call in the
   body reaches that one instead of recursing. */
inline MagmaQueenSettings GameSettings() { return {Corvane::GameSettings()}; }

}
