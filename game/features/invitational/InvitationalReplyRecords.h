#pragma once
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/tournaments/TournamentsRecords.h"

// The backend's replies when a player buys an entry to an invitational tournament, enters it with a code, or looks up whose code that is.
// For a wrong code, the reply is successful, but `IsValidLink` is false.
namespace Com::Velquor::Corvane::Backend {

struct PurchaseInvitationalCodeResponse : BaseServiceResponse {
    std::string InvitationalCode;
    Ptr<PlayerStatsTO> PlayerTO;

    FIELDS(PurchaseInvitationalCodeResponse, BaseServiceResponse, InvitationalCode, PlayerTO)
};

struct SaveInvitationalServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::TournamentsConfigTO> TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveConfig;
    bool IsValidLink = false;
    List<std::string> InvitationalTournamentsEnrolled;

    FIELDS(SaveInvitationalServiceResponse, BaseServiceResponse, PlayerTO, TournamentsConfigTO, InvitationalTournamentsConfigTO,
           CompetitiveConfig, IsValidLink, InvitationalTournamentsEnrolled)
};

struct GetInvitationalPlayerInfoServiceResponse : BaseServiceResponse {
    bool IsValidLink = false;
    Ptr<Backend::InvitationalPlayerInfo> InvitationalPlayerInfo;

    FIELDS(GetInvitationalPlayerInfoServiceResponse, BaseServiceResponse, IsValidLink, InvitationalPlayerInfo)
};

}
