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

// What the lobby shows about a tournament.
struct TournamentListing {
    // Ignores fractions of milliseconds, as the event at the tournament's end does.
    bool HasStarted() const { return (Start - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool HasEnded() const { return (End - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool IsRunning() const { return HasStarted() && !HasEnded(); }
    // The time until the tournament's end, or before it has started, until its start.
    TimeSpan Countdown() const { return std::max(TimeSpan(), (HasStarted() ? End : Start) - ServerTime::UtcNow()); }
    // Whether wins at that slot machine count.
    bool Admits(const std::string& gameName) const { return CasinoGameList.IsEmpty() || CasinoGameList.Contains(gameName); }

    std::string Title, ShortTitleLocalizationKey, AbbreviationLocalizationKey;
    DateTime Start, End;
    List<std::string> CasinoGameList;
    bool IsBlackjack = false, IsInvitational = false;
    // Which pictures the lobby's button shows: for the kinds of wins that count, and for whether their sum or the largest counts.
    List<int> SourceIcons;
    int ScoreTypeIcon = 0;
};

// The scheduled tournaments: regular ones, invitationals, and those of battles. If there is none, functions return null or an empty id.
class ITournaments : public virtual IGameService {
public:
    struct Invitational {
        std::int64_t lowestBet;
        bool hasEnded;
    };

    // These three return null if the service doesn't exist.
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

    // Creates the tournaments anew from the player's latest state.
    virtual void RefreshTournaments() = 0;
    virtual Ptr<TournamentListing> ActiveTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> NextTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> GetTournamentById(std::string_view id) const = 0;
    // The id of the tournament in which spins count now.
    virtual std::string TournamentId(bool isInvitational) const = 0;
    virtual bool ShouldShowBetLevel(int level, bool isInvitational) const = 0;
    virtual bool IsBattleGame(CasinoGamesEnum game) const = 0;
    // The prizes that the player can claim, each as "id@rank@tier@reward,".
    virtual std::string WonTournaments() const = 0;

    virtual bool IsInvitationalMember() const = 0;
    // The running invitational, if the player has entered it.
    virtual std::optional<Invitational> RunningInvitational() const = 0;
    // The bet levels, from 1, that count in an invitational. Empty if all do.
    virtual List<int> CIVTBetLevels() const = 0;
    virtual bool ShouldDisplayInvitationalTile() const = 0;
    virtual Ptr<TournamentListing> TournamentForInvitationalTile() const = 0;
};

// The short tournaments that run at the machines, for single players or in teams.
class IMiniTournaments : public virtual IGameService {
public:
    // Takes the schedules from the player's latest state.
    virtual void RefreshConfig() = 0;
    virtual std::string MiniTournamentId(const BaseSlotsLogicController& logic) const = 0;
    // The name of the player's team. Empty text if he has no team yet, and no value if there are no standings.
    virtual std::optional<std::string> MiniTournamentTeam(const BaseSlotsLogicController& logic) const = 0;
    // Requests the standings of the mini tournament that runs now at this machine with this bet, if there is one.
    virtual void RequestDetailsFor(const BaseSlotsLogicController& logic) = 0;
    // The prizes that the player can claim, each as "id#rank#reward,".
    virtual std::string WonMiniTournaments() const = 0;
    virtual void SetWonMiniTournaments(std::string_view entries) = 0;

    // The machines and bets of the lobby's room for team tournaments.
    virtual List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const = 0;
    virtual List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum game) const = 0;
    virtual List<std::int64_t> FindBetMultipliersForGame(const SlotsConfigVO& game) const = 0;
    virtual bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, const SlotsConfigVO& game) const = 0;
};

}
