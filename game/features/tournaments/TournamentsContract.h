#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/tournaments/TournamentDataSourceEnum.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
struct SlotsConfigVO;

struct TournamentEvents {
    static constexpr const char* OnTournamentEnded = "TournamentsManagerEvent.OnTournamentEnded";
    static constexpr const char* OnLinkSuccess = "InvitationalEvent.OnLinkSuccess";
    static constexpr const char* OnInvitationalStarted = "InvitationalNotificationView.Started";
    static constexpr const char* OnInvitationalEnded = "InvitationalNotificationView.Ended";
    static constexpr const char* OnInvitationalOutOfChips = "InvitationalNotificationView.NoCoins";
};

// A tournament, as far as the lobby shows it.
struct TournamentListing {
    // These count in whole milliseconds, like the announcement of the tournament's end.
    bool HasStarted() const { return (Start - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool HasEnded() const { return (End - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool IsRunning() const { return HasStarted() && !HasEnded(); }
    // The time to its end once it has started, else to its start.
    TimeSpan Countdown() const { return std::max(TimeSpan(), (HasStarted() ? End : Start) - ServerTime::UtcNow()); }
    // Whether it is played at that slot machine.
    bool Admits(const std::string& gameName) const { return CasinoGameList.IsEmpty() || CasinoGameList.Contains(gameName); }

    std::string Title, ShortTitleLocalizationKey, AbbreviationLocalizationKey;
    DateTime Start, End;
    List<std::string> CasinoGameList;
    bool IsBlackjack = false, IsInvitational = false;
    // Indexes into the countdown's pictures: of the wins that count, and of how they do.
    List<int> SourceIcons;
    int ScoreTypeIcon = 0;
};

// The scheduled tournaments: regular ones, invitationals and those of battles. A tournament or an id is empty when there is none.
class ITournaments : public virtual IGameService {
public:
    struct Invitational {
        std::int64_t lowestBet;
        bool hasEnded;
    };

    // These three also answer while there is no such service.
    static Ptr<TournamentListing> Active(TournamentDataSource source) {
        const auto* tournaments = GameEngine::FindService<ITournaments>();
        return tournaments ? tournaments->ActiveTournament(source) : nullptr;
    }
    static Ptr<TournamentListing> Next(TournamentDataSource source) {
        const auto* tournaments = GameEngine::FindService<ITournaments>();
        return tournaments ? tournaments->NextTournament(source) : nullptr;
    }
    static Ptr<TournamentListing> Running(TournamentDataSource source) {
        const auto active = Active(source);
        return active && active->IsRunning() ? active : nullptr;
    }

    // Takes the schedules anew from the player's state.
    virtual void RefreshTournaments() = 0;
    virtual Ptr<TournamentListing> ActiveTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> NextTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> GetTournamentById(std::string_view id) const = 0;
    // The id of the tournament for which spins count now.
    virtual std::string TournamentId(bool isInvitational) const = 0;
    virtual bool ShouldShowBetLevel(int level, bool isInvitational) const = 0;
    virtual bool IsBattleGame(CasinoGamesEnum game) const = 0;
    // The prizes to claim, each as "id@rank@tier@reward,".
    virtual std::string WonTournaments() const = 0;

    virtual bool IsInvitationalMember() const = 0;
    // The running invitational, if he has entered it.
    virtual std::optional<Invitational> RunningInvitational() const = 0;
    // The levels, from 1, that an invitational allows; empty when it allows all.
    virtual List<int> CIVTBetLevels() const = 0;
    virtual bool ShouldDisplayInvitationalTile() const = 0;
    virtual Ptr<TournamentListing> TournamentForInvitationalTile() const = 0;
};

// The short tournaments beside the reels, alone or in teams.
class IMiniTournaments : public virtual IGameService {
public:
    // Takes the schedules anew from the player's state.
    virtual void RefreshConfig() = 0;
    virtual std::string MiniTournamentId(const BaseSlotsLogicController& logic) const = 0;
    // Absent without standings; an empty text is a player who has no team yet.
    virtual std::optional<std::string> MiniTournamentTeam(const BaseSlotsLogicController& logic) const = 0;
    // Asks anew for the standings of the mini tournament that runs at this machine and bet, if one does.
    virtual void RequestDetailsFor(const BaseSlotsLogicController& logic) = 0;
    // The prizes to claim, each as "id#rank#reward,".
    virtual std::string WonMiniTournaments() const = 0;
    virtual void SetWonMiniTournaments(std::string_view entries) = 0;

    // The machines and bets of the team room.
    virtual List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const = 0;
    virtual List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum game) const = 0;
    virtual List<std::int64_t> FindBetMultipliersForGame(const SlotsConfigVO& game) const = 0;
    virtual bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, const SlotsConfigVO& game) const = 0;
};

}
