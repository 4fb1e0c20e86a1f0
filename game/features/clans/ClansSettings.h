/*
 * Declares the tunable values of the clans, such as view ids, costs, level and name limits,
 * durations and switches, each with its type.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct ClansSettings : SettingsReader {
    /* A third argument is the default, written as text even for numbers, as in "50" for
       `ClanMaxSize`. `SETTING_AT` takes the key there instead: `ClansLogoColorsList` reads the
       same value as `ClansLogoColors`, but as a cached list. */
    SETTING(Text, CreateClanCostCurrencyId, "Coins")
    SETTING(Text, ClansLogoColors)
    SETTING(Text, ClansCreateJoinViewId)
    SETTING(Text, ClansCreateViewId)
    SETTING(Text, ClansDesignViewId)
    SETTING(Text, ClansCreateCongratsViewId)
    SETTING(Text, ClansListViewId)
    SETTING(Text, ClansMainViewId)
    SETTING(Text, ClansChatViewId)
    SETTING(Text, ClansQuestViewId)
    SETTING_AT(Text, ClubTournamentViewId, ClanTournamentViewId)
    SETTING(Text, ClansRankUpPopupView)
    SETTING(Int, CreateClanMinVipLevel, "1")
    SETTING(Int, JoinClanMinPlayerLevel, "10")
    SETTING(Int, ClansNameMinChars, "3")
    SETTING(Int, ClansNameMaxChars, "20")
    SETTING(Int, ClanMaxSize, "50")
    SETTING(Int, ClanXPResetDurationInDays, "30")
    SETTING(Int, ClanJoinRequestTimeoutDuration, "86400")
    SETTING(Long, CreateClanCost, "1000000")
    SETTING(Flag, AllowClans)
    SETTING(Flag, IsClansBetaOver)
    SETTING(Flag, IsClanMultiAdminEnabled)
    SETTING_AT(Texts::Cached, ClansLogoColorsList, ClansLogoColors)
    SETTING(Text, ClansFUEKey, "ClansIntro")
    SETTING(Text, ClansFUEPopupAssetId)
};

}
