#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct InboxSettings : SettingsReader {
    SETTING(Int, InboxRewardMessageLimit, "50")
    SETTING(Int, InboxRewardMessageWarning, "40")
    SETTING(Int, InboxBingoMessageLimit, "50")
    SETTING(Int, InboxBingoMessageWarning, "40")
    SETTING(Int, ClanInboxRewardsLimit, "50")
    SETTING(Int, ClanInboxRewardsWarning, "40")
    SETTING(Int, GiftMessageLimit, "50")
    SETTING(Int, GiftMessageWarning, "40")
    SETTING(Int, InboxRenderingMessageLimit, "100")
};

}
