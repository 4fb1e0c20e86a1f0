#pragma once
#include "game/features/tournaments/BoardWatcher.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// One tournament of a schedule, until the lobby is entered again. It watches its clock: it tells the player his tier, asks whether he has
// won and announces its end. Each notice comes once on a device.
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

    // Both are empty outside a league of tiers. Until a board has told the player's tier, it follows from his coins.
    Ptr<TournamentTierTO> PlayerTier() const;
    Ptr<TournamentTierTO> HighestTier() const;
    Ptr<TournamentTierTO> TierForBalance(std::int64_t regularCurrency) const { return record->TierForBalance(regularCurrency); }
    std::int64_t GetPrizeAmount(std::int64_t rank) const { return record->PrizeOfRank(rank); }
    // The smallest bet that takes part, and its machine. The bet is 0 if there is none, and a blackjack table has no machine.
    struct CheapestPlace {
        std::int64_t bet = 0;
        CasinoGamesEnum machine = CasinoGamesEnum::None;
    };
    const CheapestPlace& Cheapest() const;
    std::int64_t LowestBetLevel() const { return Cheapest().bet; }

    // Sets the device's flag of that prefix for this tournament. True when it was not set before.
    bool IsFirstTime(std::string_view flagPrefix) const;

    Ptr<UserTournamentDetailsTO> Details; // empty until a board of it has been shown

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
