/*
 * Gives `DeepLinksView` the ids of the two email links and the reward sound's id.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct DeepLinksSettings : SettingsReader {
    SETTING(Text, EmailSubscriptionDeeplinkConfirmEmailDeeplinkId)
    SETTING(Text, EmailSubscriptionDeeplinkChangeEmailDeeplinkId)
    SETTING(Text, DeepLinkCollectionSoundId)
};

}
