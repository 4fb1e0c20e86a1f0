#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells other features for which invitational tournament the lobby shows a tile, and whether the player has entered it.
class IInvitational : public virtual IGameService {
public:
    virtual bool IsInvitationalMember() const = 0;
    virtual bool ShouldDisplayInvitationalTile() const = 0;
    // The id of the invitational tournament that the lobby's tile shows. Empty if there is no such tile.
    virtual std::string TournamentIdForTile() const = 0;
};

}
