#pragma once
#include "game/features/tournaments/BoardWatcher.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// One scheduled tournament. Announces its events to the player, such as its end. A few seconds before the end, when no more scores count,
// it also asks the backend whether he has won.
class Tournament : public Object {
public:
    static constexpr const char *LOCAL_PREF_TOURNAMENT_POPUP_KEY = "TOUR_POPUP_",
                                *LOCAL_PREF_TOURNAMENT_POPUP_SOON_KEY = "TOUR_POPUP_STARTING_SOON",
                                *LOCAL_PREF_TOURNAMENT_POPUP_END_KEY = "TOUR_POPUP_END";

    explicit Tournament(Ptr<Backend::TournamentTO> record) : record(std::move(record)) {}

    void Watch();
    void Destroy();

    const Ptr<Backend::TournamentTO>& TournamentTO() const { return record; }
    const std::string& Id() const { return record->Id; }

    // The player's tier, and the highest one; null if the tournament has no tiers. Until the first leaderboard has come, his tier is
    // computed from his coins.
    Ptr<TournamentTierTO> PlayerTier() const;
    Ptr<TournamentTierTO> HighestTier() const;
    Ptr<TournamentTierTO> TierForBalance(std::int64_t regularCurrency) const { return record->TierForBalance(regularCurrency); }
    std::int64_t GetPrizeAmount(std::int64_t rank) const { return record->PrizeOfRank(rank); }
    // The lowest bet that counts in this tournament, and the machine that has it. The bet is 0 if there is none. For blackjack, `machine`
    // is `None`.
    struct CheapestPlace {
        std::int64_t bet = 0;
        CasinoGamesEnum machine = CasinoGamesEnum::None;
    };
    const CheapestPlace& Cheapest() const;
    std::int64_t LowestBetLevel() const { return Cheapest().bet; }

    // True only for the first call on this device with `flagPrefix` and this tournament.
    bool IsFirstTime(std::string_view flagPrefix) const;

    Ptr<UserTournamentDetailsTO> Details; // null until a leaderboard of this tournament has come

private:
    void AnnounceTier();
    void CheckForWin();
    void AnnounceEnd();
    void AnnounceOnce(const char* flagPrefix, const char* invitationalEvent);
    CheapestPlace FindCheapest() const;

    Ptr<Backend::TournamentTO> record;
    Ptr<BoardWatcher> watcher = Create<BoardWatcher>();
    Running startingSoon;
    bool isTierAnnounced = false, hasCheckedForWin = false;
    mutable std::optional<CheapestPlace> cheapest;
};

}
