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
    // These functions ignore fractions of a millisecond, so that `HasEnded` is already true when `OnTournamentEnded` is sent.
    bool HasStarted() const { return (Start - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool HasEnded() const { return (End - ServerTime::UtcNow()).WholeMilliseconds() < 1; }
    bool IsRunning() const { return HasStarted() && !HasEnded(); }
    // Whether wins at that slot machine count.
    bool Admits(const std::string& gameName) const { return CasinoGameList.IsEmpty() || CasinoGameList.Contains(gameName); }

    std::string Title, ShortTitleLocalizationKey, AbbreviationLocalizationKey;
    DateTime Start, End;
    List<std::string> CasinoGameList;
    bool IsBlackjack = false, IsInvitational = false;
    // Which icons the lobby's button shows for the tournament, by their indices. `SourceIcons` tell which kinds of wins count, and
    // `ScoreTypeIcon` whether players are ranked by their largest win or by the sum of all.
    List<int> SourceIcons;
    int ScoreTypeIcon = 0;
};

// The scheduled tournaments. There are three kinds: regular ones, invitationals, which are played with chips, and those that rank players
// by their battles. If there is none, functions return null or an empty id.
class ITournaments : public virtual IGameService {
public:
    struct Invitational {
        std::int64_t lowestBet;
        bool hasEnded;
    };

    // `Active`, `Next` and `Running` return a tournament, or null if there is none or the game has no tournaments at all.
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

    // Creates the tournaments again from the player's latest data.
    virtual void RefreshTournaments() = 0;
    virtual Ptr<TournamentListing> ActiveTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> NextTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> GetTournamentById(std::string_view id) const = 0;
    // The id of the tournament in which the player's spins count now.
    virtual std::string TournamentId(bool isInvitational) const = 0;
    virtual bool ShouldShowBetLevel(int level, bool isInvitational) const = 0;
    virtual bool IsBattleGame(CasinoGamesEnum game) const = 0;
    // The prizes that the player can claim, each as "id@rank@tier@reward,".
    virtual std::string WonTournaments() const = 0;

    virtual bool IsInvitationalMember() const = 0;
    // The running invitational. Empty if the player hasn't entered it.
    virtual std::optional<Invitational> RunningInvitational() const = 0;
    // The bets that machines offer in invitational tournaments, where 1 is the lowest. Empty if they offer all bets.
    virtual List<int> CIVTBetLevels() const = 0;
    virtual bool ShouldDisplayInvitationalTile() const = 0;
    virtual Ptr<TournamentListing> TournamentForInvitationalTile() const = 0;
};

// The short tournaments that run at the machines, for single players or in teams.
class IMiniTournaments : public virtual IGameService {
public:
    // Takes the schedules from the player's latest data.
    virtual void RefreshConfig() = 0;
    virtual std::string MiniTournamentId(const BaseSlotsLogicController& logic) const = 0;
    // The name of the player's team. No value if there are no standings yet, and an empty text if he has no team yet.
    virtual std::optional<std::string> MiniTournamentTeam(const BaseSlotsLogicController& logic) const = 0;
    // Requests the standings of the mini tournament that runs now at this machine with this bet, if there is one.
    virtual void RequestDetailsFor(const BaseSlotsLogicController& logic) = 0;
    // The prizes that the player can claim, each as "id#rank#reward,".
    virtual std::string WonMiniTournaments() const = 0;
    virtual void SetWonMiniTournaments(std::string_view entries) = 0;

    // The lobby has a mode for team tournaments, `TeamMiniTournaments`. These functions say which machines it shows, and with which bets.
    virtual List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const = 0;
    virtual List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum game) const = 0;
    virtual List<std::int64_t> FindBetMultipliersForGame(const SlotsConfigVO& game) const = 0;
    virtual bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, const SlotsConfigVO& game) const = 0;
};

}
