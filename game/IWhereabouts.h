#pragma once
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// Tells whether the player is in the lobby or in a game. While he goes from one to the other, that is the place that he leaves, until the
// other has loaded.
class IWhereabouts : public virtual IGameService {
public:
    virtual bool IsInitializing() const = 0;
    virtual bool IsInLobby() const = 0;
    // True from the request for a module until the player is in it.
    virtual bool IsLoading() const = 0;
    // Whether the player is in the lobby and isn't about to enter a game. Once he is about to, the server may already have opened or
    // resumed that game.
    bool StaysInLobby() const { return IsInLobby() && !IsLoading(); }
    virtual std::string CurrentModuleName() const = 0;
    virtual CasinoGamesEnum CurrentCasinoGameEnum() const = 0;
    // The key of the chosen category's title; empty if no category is chosen.
    virtual std::string CurrentCategoryTitle() const = 0;
};

}
