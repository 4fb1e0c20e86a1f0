#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct InvitationalSettings : SettingsReader {
    SETTING(Text, InvitationalMainViewId)
    SETTING(Text, InvitationalTournamentViewId)
    SETTING(Text, InvitationalTOSLink, "https://corvane.example/invitational-terms")
    SETTING(Int, InvitationalMaxRetryCount, "3")
    SETTING(Int, InvitationalRetryCooldownInMinutes, "5")
    SETTING(Int, InvitationalTileDisplayStartsInHours, "48")
    SETTING(Flag, InvitationalBottomBarButtonEnabled)
    SETTING(Flag, InvitationalTileEnabled)
    SETTING(Flag, EnableInvitationalLink)
    SETTING(Text, InvitationalFUEKey, "InvitationalIntro")
    SETTING(Text, InvitationalFUEPopupAssetId)
    SETTING(Text, OpenTournamentFUEKey, "InvitationalIntro")
    SETTING(Text, OpenTournamentFUEPopupAssetId)
};

}
