#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells other features which clan tournament is running.
class IClanTournaments : public virtual IGameService {
public:
    // The tournament's id for the analytics of spins; "N/A" if there is none.
    virtual std::string CurrentTournamentUniqueId() const = 0;
};

}
