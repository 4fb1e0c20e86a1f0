#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct TournamentsShare {
    JsonValue TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig, MiniTournamentsConfigTO;
    List<std::string> InvitationalTournamentsEnrolled;
    std::string WonTournaments, WonMiniTournaments;

    FIELDS(TournamentsShare, void, TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig,
           MiniTournamentsConfigTO, InvitationalTournamentsEnrolled, WonTournaments, WonMiniTournaments)
};

// Of the batch reply that brings the chips of a new invitational.
struct TournamentsBatchShare {
    std::int64_t BonusCIVTCurrency = 0;

    FIELDS(TournamentsBatchShare, void, BonusCIVTCurrency)
};

// Of the reply to a spin.
struct TournamentsSlotsShare {
    JsonValue ActiveMiniTournamentDetailsTO, ActiveClanTournamentInfoTO;

    FIELDS(TournamentsSlotsShare, void, ActiveMiniTournamentDetailsTO, ActiveClanTournamentInfoTO)
};

}
