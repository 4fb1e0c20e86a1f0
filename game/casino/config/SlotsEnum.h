#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The values that some columns of the configuration's tables can have. The tables contain their names.
ENUM(SlotsGameModeEnum, None, Standard, Free, Bonus)
ENUM(LineDisplayModeEnum, None, Standard, AllWinningsOnly, Turbo, HybridAuto)
ENUM(ReelsSpinModeEnum, None, Sequential, Random, Autonomous)
ENUM(ScattersConfigTypeEnum, None, Special, MiddleReels, AllReels, Connected, FirstReels)
ENUM(SlotGameMusicTypeEnum, None, Standard, Interactive)
ENUM(PayTableTypesEnum, None, MatchCombination, MatchCount, WaysMatchCount)
ENUM(PayTableRewardTypesEnum, None, Static, Multiplier)
ENUM(PayTableLinePayTypes, None, Highest, All)
ENUM(ProgressiveTypeEnum, None, Player, Global, Mystery)
ENUM(JackpotTypeEnum, None, Bronze, Silver, Gold, Platinum, Other, CJP3, CJP4, CJP5, CJP6, CJP7, CJP8, CJP9, Jackpot1, Jackpot2, Jackpot3,
     Jackpot4, Jackpot5, Jackpot6, JP1, JP2, JP3, JP4, JP5, JP6, JP7, JP8, JP9, JP10, JP11, JP12, JP13, JP14, JP15, JP16, JP17, JP18, JP19,
     JP20, Mini, Minor, Major, Grand, Max, Jackpot)

}
