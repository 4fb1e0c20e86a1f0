#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/GameModeEnum.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/mini/MiniTournament.h"

namespace Com::Velquor::Corvane {

struct MiniTournamentWinSTO;

class MiniTournamentEvent : public BaseGameEvent {
public:
    static constexpr const char* DetailsUpdated = "MiniTournamentEvent.DetailsUpdated";
    static constexpr const char* MiniTournamentRemoved = "MiniTournamentEvent.MiniTournamentRemoved";
    static constexpr const char* WonMiniTournamentsUpdated = "MiniTournamentEvent.WonMiniTournamentsUpdated";

    explicit MiniTournamentEvent(std::string_view eventType, Ptr<MiniTournamentDetailsTO> details = {}, bool playerContributed = false)
        : BaseGameEvent(eventType), Details(std::move(details)), PlayerContributed(playerContributed) {}

    Ptr<MiniTournamentDetailsTO> Details;
    bool PlayerContributed; // whether the player has just won coins that count in these standings
};

// The mini tournaments, which are short and come again and again at the machines. Stores their schedules and latest standings. The lobby
// has a mode for those that are played in teams, and asks here which machines and bets belong to it.
class MiniTournamentManager : public NodeMessagesReceiver, public virtual IMiniTournaments {
public:
    static MiniTournamentTypeEnum PreferredMiniTournamentType(GameMode mode);

    // Takes the schedules of the mini tournaments from the player's latest data.
    void RefreshConfig() override;
    // These return null if they find nothing.
    Ptr<MiniTournament> GetConfig(std::string_view id) const { return miniTournamentConfigs.Get(id); }
    Ptr<MiniTournamentDetailsTO> GetDetails(std::string_view detailsId) const { return miniTournaments.Get(detailsId); }
    Ptr<MiniTournament> FindActiveConfigForGameId(const std::string& gameId, std::int64_t betLevel, MiniTournamentTypeEnum type) const;

    std::string MiniTournamentId(const BaseSlotsLogicController& logic) const override;
    std::optional<std::string> MiniTournamentTeam(const BaseSlotsLogicController& logic) const override;
    void RequestDetailsFor(const BaseSlotsLogicController& logic) override;

    List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const override;
    List<std::int64_t> FindBetLevelsForGame(CasinoGamesEnum game) const { return TeamLevels(game, &MiniTournamentTO::BetLevels); }
    List<std::int64_t> FindBetMultipliersForGame(const SlotsConfigVO& game) const override;
    List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum game) const override;
    bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, const SlotsConfigVO& game) const override;

    void RequestCurrentDetails(const MiniTournament& config) { RequestDetails(config, config.CurrentDetailsId()); }
    void RequestDetails(const MiniTournament& config, const std::string& detailsId) { Start(FetchingDetails(config.Id(), detailsId)); }
    void UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool playerContributed);
    void RequestWonMiniTournaments(Ptr<MiniTournamentDetailsTO> details) { Start(CheckingForWin(std::move(details))); }
    std::string WonMiniTournaments() const override;
    void SetWonMiniTournaments(std::string_view entries) override;
    // Claims the prize. If this returns true, the caller must add the coins to the balance.
    bool Claim(const std::string& detailsId, std::int64_t rank, std::int64_t reward);

    Ref<IMessagingManager> TargetMessagingManager() const override;
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    using Levels = List<std::int64_t> MiniTournamentTO::*;

    Ptr<MiniTournament> LiveConfigOf(const BaseSlotsLogicController& logic) const;
    List<std::int64_t> TeamLevels(CasinoGamesEnum game, Levels levels) const;
    List<std::int64_t> TeamMultipliers(CasinoGamesEnum game, Levels levels) const;
    void OnMiniTournamentWin(Ptr<MiniTournamentWinSTO> message);
    void TakeWonList(const std::string& entries, Ptr<MiniTournamentDetailsTO> details);
    Routine FetchingDetails(std::string configId, std::string detailsId);
    Routine CheckingForWin(Ptr<MiniTournamentDetailsTO> details);
    Routine Claiming(std::string detailsId, std::int64_t rank, std::int64_t reward);

    Dictionary<std::string, Ptr<MiniTournament>> miniTournamentConfigs;
    Dictionary<std::string, Ptr<MiniTournamentDetailsTO>> miniTournaments;
};

MiniTournamentManager& MiniTournaments();

}
