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

// The service of the scheduled tournaments: regular ones, invitationals and those of battles. It holds nothing until the lobby is entered.
// A tournament or a schedule is empty when there is none.
class TournamentManager : public Object, public virtual IGameService {
public:
    static constexpr const char* LOC_PREFIX_TIER = "TournamentTier";

    // Makes all tournaments anew, from the player's state.
    void RefreshTournaments();

    // Throws for `None`.
    Ptr<TournamentsConfigTO> GetDataSource(TournamentDataSource dataSource) const;
    Ptr<Tournament> GetTournamentById(std::string_view id) const { return tournamentsDic.Get(id); }
    Ptr<Tournament> GetRunningTournament(TournamentDataSource dataSource) const;
    Ptr<Tournament> GetRunningInvitationalTournament() const { return GetRunningTournament(TournamentDataSource::Invitational); }
    // The last that has started, also when it has ended; else the first.
    Ptr<Tournament> ActiveTournament(TournamentDataSource dataSource) const { return BesideActive(dataSource, 0); }
    Ptr<Tournament> PreviousTournament(TournamentDataSource dataSource = TournamentDataSource::Regular) const {
        return BesideActive(dataSource, -1);
    }
    Ptr<Tournament> NextTournament(TournamentDataSource dataSource = TournamentDataSource::Regular) const {
        return BesideActive(dataSource, 1);
    }
    static std::string GetLastTournamentIdInConfig(const Ptr<TournamentsConfigTO>& config);
    // In the order of their starts.
    List<Ptr<TournamentTO>> GetTournamentSchedule(bool isInvitational, bool includeExpiredTournaments) const;

    // The rank that he won it with; nothing when he hasn't.
    static std::optional<std::int64_t> WonInvitationalTournament(const TournamentTO& tournament);
    // Empty when an invitational allows all.
    List<int> CIVTBetLevels() const;
    bool ShouldShowBetLevel(int betLevel, bool isInvitational) const;

    // The board comes as a TournamentsManagerEvent. `onAnswered` follows it, and also a failure.
    void InvokeTournamentLeaderboardService(const std::string& tournamentId, Delegate<void()> onAnswered = {});
    void CheckForWin(const std::string& tournamentId);
    // Takes the prize out of the won list, and tells the backend. The caller stores the coins, unless this answers false: what was fetched
    // last no longer names the prize, as his other device has had it.
    bool Claim(const std::string& tournamentId, std::int64_t rank, const std::string& tier, std::int64_t reward);

    Ptr<MenuTileInfo> MenuTileInfoForTournament(TournamentDataSource dataSource) const;
    List<TileMessageInfo> MessageInfoForDataSource(TournamentDataSource dataSource) const;
    // Empty for no tier.
    static std::string GetAssetIdForTierSprite(std::string_view tier);
    // Hides the image for no tier.
    static void ShowTier(const Ref<Image>& image, std::string_view tier);
    static std::string GetLocalizationKeyForTier(std::string_view tier) { return LOC_PREFIX_TIER + std::string(tier); }

    void Destroy() override;

protected:
    void OnCreated() override;

private:
    // Makes all tournaments anew if the player's state names others by now.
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
