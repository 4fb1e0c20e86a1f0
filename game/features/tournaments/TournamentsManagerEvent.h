#pragma once
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/TournamentsRecords.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// Sent when a tournament's leaderboard has come, or when the tournament has ended.
class TournamentsManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnTournamentLeaderboardServiceSuccess = "TournamentsManagerEvent.OnTournamentLeaderboardServiceSuccess";
    static constexpr const char* OnTournamentEnded = TournamentEvents::OnTournamentEnded;

    TournamentsManagerEvent(std::string_view eventType, std::string tournamentId)
        : BaseGameEvent(eventType), TournamentId(std::move(tournamentId)) {}
    explicit TournamentsManagerEvent(const TournamentLeaderboardServiceResponse& board)
        : BaseGameEvent(OnTournamentLeaderboardServiceSuccess), TournamentId(board.TournamentId), PlayerId(board.PlayerId),
          PlayerRank(board.MyRank), TopTenList(board.TopTen), PlayerLocalList(board.MyPage), Details(board.TournamentDetails) {}

    std::string TournamentId, PlayerId;
    std::int64_t PlayerRank = 0;
    LeaderboardPlayers TopTenList, PlayerLocalList;
    Ptr<UserTournamentDetailsTO> Details;
};

// Sent when the player has reached a better rank.
class TournamentRankEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "TournamentRankNotificationView.ShowNotification";

    TournamentRankEvent(std::int64_t rank, std::string tier) : BaseGameEvent(ShowNotification), Rank(rank), Tier(std::move(tier)) {}

    std::int64_t Rank;
    std::string Tier;
};

// Tells the player his tier when a tournament has started.
class TournamentTierEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "TournamentTierNotificationView.ShowNotification";

    explicit TournamentTierEvent(std::string tier) : BaseGameEvent(ShowNotification), Tier(std::move(tier)) {}

    std::string Tier;
};

// Sent when an invitational is about to start, has started and brought the player his chips, or has ended, and when he has no chips left.
class InvitationalTournamentEvent : public BaseCountEvent, public virtual INotificationEvent {
public:
    static constexpr const char *StartingSoon = "InvitationalNotificationView.StartingSoon",
                                *Started = TournamentEvents::OnInvitationalStarted, *NoCoins = TournamentEvents::OnInvitationalOutOfChips,
                                *Ended = TournamentEvents::OnInvitationalEnded;

    explicit InvitationalTournamentEvent(std::string_view eventType, Ptr<Backend::TournamentTO> tournament = {}, std::int64_t bonus = 0)
        : BaseCountEvent(eventType, {}, bonus), TournamentTO(std::move(tournament)), BonusCoins(bonus) {}

    Ptr<Backend::TournamentTO> TournamentTO;
    std::int64_t BonusCoins;
};

}
