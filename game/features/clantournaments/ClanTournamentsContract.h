#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The clan tournament that the backend has named last.
class IClanTournaments : public virtual IGameService {
public:
    // The tournament's id in the reports of spins; "N/A" when there is none.
    virtual std::string CurrentTournamentUniqueId() const = 0;
};

}
