#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct BattlesSettings : SettingsReader {
    SETTING(Text, CompetitiveMultipliers)
    SETTING(Text, CompetitiveGameGemCost)
    SETTING(Text, CompetitiveBetLockLevels)
    SETTING(Text, CompetitiveRanksEconomy)
    SETTING(Text, CompetitiveSpins)
    SETTING(Long, CompetitiveMinBet, "1000")
};

}
