#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct PiggyBankSettings : SettingsReader {
    SETTING(Text, ClanPiggyBankFUEKey, "ClanPiggyBankIntro")
    SETTING(Text, ClanPiggyBankFUEAssetId)
    SETTING(Text, PiggyBankStampProductId)
    SETTING(Text, ClanPiggyBankVoId)
    SETTING(Text, PiggyBankBreakSoundId)
    SETTING(Text, PiggyBankTapSoundId)
    SETTING(Text, PiggyBankIntroSoundId)
    SETTING(IntAsLong, PiggyBankStampCount, "5")
    SETTING(Float, PiggyBankPercent)
    SETTING(Long, PiggyBankAmountMax, "10000000")
};

}
