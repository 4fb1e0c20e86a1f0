#pragma once
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// Where the player is, for the floors below the modules. During a load the module that is being left still counts.
class IWhereabouts : public virtual IGameService {
public:
    virtual bool IsInitializing() const = 0;
    virtual bool IsInLobby() const = 0;
    // From the request for a module until it has been entered.
    virtual bool IsLoading() const = 0;
    // Whether he is in the lobby and not on his way into a game, which the backend may have opened or resumed already.
    bool StaysInLobby() const { return IsInLobby() && !IsLoading(); }
    virtual std::string CurrentModuleName() const = 0;
    virtual CasinoGamesEnum CurrentCasinoGameEnum() const = 0;
    // Empty unless the lobby lists its games by category.
    virtual std::string CurrentCategoryTitle() const = 0;
};

}
