#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct TournamentsSettings : SettingsReader {
    SETTING(Int, TournamentRankNotificationsCooldownMinutes, "1")
    SETTING(Int, InvitationalSignupBufferInMinutes, "10")
    SETTING(FormattedInt, MiniTournamentPollingInterval, "5")
    SETTING(Text, BattleTileId)
    SETTING(Text, MiniTeamTournamentFUEKey, "MiniTeamTournamentIntro")
    SETTING(Text, TournamentFUEKey, "TournamentsIntro")
};

}
