#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct QuestsSettings : SettingsReader {
    SETTING(Flag, IsClanEventsEnabled)
    SETTING(Text, QuestNotificationSoundId, "notificationSound")
    SETTING(Text, QuestCollectSoundId, "collectSound")
    SETTING(Text, QuestsFUEKey, "QuestsIntro")
};

}
