#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"
#include "game/features/tournaments/Tournament.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

class MenuTileInfo;
struct TileMessageInfo;

// Keeps the scheduled tournaments: regular ones, invitationals, which are played with chips, and those that rank players by their battles.
// There are none until the player has entered the lobby. Functions return null if they find no tournament or schedule.
class TournamentManager : public Object, public virtual IGameService {
public:
    static constexpr const char* LOC_PREFIX_TIER = "TournamentTier";

    // Creates all tournaments again from the player's latest data.
    void RefreshTournaments();

    // Returns the player's schedule of this kind of tournaments, or null if he has none. Throws for `TournamentDataSource::None`.
    Ptr<TournamentsConfigTO> GetDataSource(TournamentDataSource dataSource) const;
    Ptr<Tournament> GetTournamentById(std::string_view id) const { return tournamentsDic.Get(id); }
    Ptr<Tournament> GetRunningTournament(TournamentDataSource dataSource) const;
    Ptr<Tournament> GetRunningInvitationalTournament() const { return GetRunningTournament(TournamentDataSource::Invitational); }
    // The last tournament that has started, even if it has ended. If none has started, the first one.
    Ptr<Tournament> ActiveTournament(TournamentDataSource dataSource) const { return BesideActive(dataSource, 0); }
    Ptr<Tournament> PreviousTournament(TournamentDataSource dataSource = TournamentDataSource::Regular) const {
        return BesideActive(dataSource, -1);
    }
    Ptr<Tournament> NextTournament(TournamentDataSource dataSource = TournamentDataSource::Regular) const {
        return BesideActive(dataSource, 1);
    }
    static std::string GetLastTournamentIdInConfig(const Ptr<TournamentsConfigTO>& config);
    // The invitational or the regular tournaments, in the order of their starts.
    List<Ptr<TournamentTO>> GetTournamentSchedule(bool isInvitational, bool includeExpiredTournaments) const;

    // The rank with which the player has won a prize in the tournament. Empty if he has won none.
    static std::optional<std::int64_t> WonInvitationalTournament(const TournamentTO& tournament);
    // The bet levels that machines offer in invitational tournaments, where 1 is the lowest. If the list is empty, they offer all.
    List<int> CIVTBetLevels() const;
    bool ShouldShowBetLevel(int betLevel, bool isInvitational) const;

    // Loads the leaderboard, and sends it as a `TournamentsManagerEvent`. Then calls `onAnswered`, also if loading fails.
    void InvokeTournamentLeaderboardService(const std::string& tournamentId, Delegate<void()> onAnswered = {});
    void CheckForWin(const std::string& tournamentId);
    // Removes the prize from the list of those that the player can claim, and tells the backend that he has claimed it. Returns false if he
    // has already done so on another device. If this returns true, the caller must add the coins to the balance.
    bool Claim(const std::string& tournamentId, std::int64_t rank, const std::string& tier, std::int64_t reward);

    Ptr<MenuTileInfo> MenuTileInfoForTournament(TournamentDataSource dataSource) const;
    List<TileMessageInfo> MessageInfoForDataSource(TournamentDataSource dataSource) const;
    static std::string GetAssetIdForTierSprite(std::string_view tier);
    // Shows the tier's picture in `image`, or hides the image if `tier` is empty.
    static void ShowTier(const Ref<Image>& image, std::string_view tier);
    static std::string GetLocalizationKeyForTier(std::string_view tier) { return LOC_PREFIX_TIER + std::string(tier); }

    void Destroy() override;

protected:
    void OnCreated() override;

private:
    // Calls `RefreshTournaments` if the player's newly fetched data have other tournaments.
    void TakeNews();
    List<Ptr<TournamentTO>> RecordsOf(TournamentDataSource dataSource) const;
    Ptr<Tournament> BesideActive(TournamentDataSource dataSource, int offset) const;
    Routine LoadingBoard(std::string tournamentId, Delegate<void()> onAnswered);
    Routine CheckingForWin(std::string tournamentId);
    Routine Claiming(std::string tournamentId, std::int64_t rank, std::string tier, std::int64_t reward);

    TournamentSchedules schedules;
    Dictionary<std::string, Ptr<Tournament>> tournamentsDic;
    List<std::string> claimsUnderWay;
};

TournamentManager& Tournaments();

}
