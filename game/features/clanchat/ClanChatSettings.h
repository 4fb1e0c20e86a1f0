/*
 * Typed settings of the clan chat, read as in
 * `GameSettings<ClanChatSettings>().IsClanInGameChatEnabled()`; the two whole-number ones give a
 * default as text.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct ClanChatSettings : SettingsReader {
    SETTING(Int, ChatSocketsDefaultPingMs, "10000")
    SETTING(Flag, IsClanInGameChatEnabled)
    SETTING(Text, ClansChatSendTextSFX)
    SETTING(Text, ClansChatEntryViewId)
    SETTING(Text, ClanChatMemberViewId)
    SETTING(Int, ClanChatMsgMaxLength, "200")
    SETTING(Flag, IsClanJPChatNotificationAllowed)
};

}
