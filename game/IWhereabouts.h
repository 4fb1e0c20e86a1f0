#pragma once
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// Tells whether the player is in the lobby or in a game. Until the next place has loaded, he still counts as being in the old one.
class IWhereabouts : public virtual IGameService {
public:
    virtual bool IsInitializing() const = 0;
    virtual bool IsInLobby() const = 0;
    // Whether the player is on his way to the lobby or to a game.
    virtual bool IsLoading() const = 0;
    // Whether the player is in the lobby and isn't about to enter a game.
    bool StaysInLobby() const { return IsInLobby() && !IsLoading(); }
    virtual std::string CurrentModuleName() const = 0;
    virtual CasinoGamesEnum CurrentCasinoGameEnum() const = 0;
    // The key of the chosen category's title; empty if no category is chosen.
    virtual std::string CurrentCategoryTitle() const = 0;
};

}
