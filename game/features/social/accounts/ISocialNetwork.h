#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "engine/render/Sprite.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The social network's own library. It calls each delegate on the main thread, after the function has returned.
class ISocialNetwork : public virtual IGameService {
public:
    static constexpr const char* FriendsPermission = "user_friends";

    struct AccessToken {
        std::string TokenString, UserId;
        DateTime ExpirationTime;
        List<std::string> Permissions;
    };
    // The social network's answer to a login. `IsLoggedIn` tells whether the login has succeeded.
    struct LoginAnswer {
        bool Cancelled = false;
        std::string Error, RawResult;
    };
    struct GraphAnswer {
        std::string RawResult, Error;
        Ptr<Sprite> Picture;
    };

    // `onHideGame` is called with false when the network's own screens cover the game, and with true when they have closed.
    virtual void Init(Delegate<void()> onInitComplete, Delegate<void(bool isGameShown)> onHideGame) = 0;
    virtual bool IsInitialized() const = 0;
    virtual void ActivateApp() = 0;

    virtual void LogInWithReadPermissions(const List<std::string>& permissions, Delegate<void(const LoginAnswer&)> onDone) = 0;
    virtual void LogOut() = 0;
    // The token of the player who is logged in. Null if nobody is. A login stays valid when the game is started again.
    virtual const std::optional<AccessToken>& CurrentAccessToken() const = 0;
    bool IsLoggedIn() const { return CurrentAccessToken().has_value(); }
    virtual void RefreshCurrentAccessToken(Delegate<void()> onDone) = 0;

    // Loads data from the network. The library adds the player's token, so never write it into `graphPath`.
    virtual void Get(const std::string& graphPath, Delegate<void(const GraphAnswer&)> onDone) = 0;
};

}
