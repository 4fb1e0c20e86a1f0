#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "engine/render/Sprite.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The social network's own library. It answers on the main thread, and never inside the call.
class ISocialNetwork : public virtual IGameService {
public:
    static constexpr const char* FriendsPermission = "user_friends";

    struct AccessToken {
        std::string TokenString, UserId;
        DateTime ExpirationTime;
        List<std::string> Permissions;
    };
    // Whether it has succeeded is told by `IsLoggedIn`.
    struct LoginAnswer {
        bool Cancelled = false;
        std::string Error, RawResult;
    };
    struct GraphAnswer {
        std::string RawResult, Error;
        Ptr<Sprite> Picture;
    };

    // `onHideGame` hears when the network's own screens cover the game, and when they have gone.
    virtual void Init(Delegate<void()> onInitComplete, Delegate<void(bool isGameShown)> onHideGame) = 0;
    virtual bool IsInitialized() const = 0;
    virtual void ActivateApp() = 0;

    virtual void LogInWithReadPermissions(const List<std::string>& permissions, Delegate<void(const LoginAnswer&)> onDone) = 0;
    virtual void LogOut() = 0;
    // A login outlasts the process.
    virtual const std::optional<AccessToken>& CurrentAccessToken() const = 0;
    bool IsLoggedIn() const { return CurrentAccessToken().has_value(); }
    virtual void RefreshCurrentAccessToken(Delegate<void()> onDone) = 0;

    // The library adds the token, so no address of the game's holds one.
    virtual void Get(const std::string& graphPath, Delegate<void(const GraphAnswer&)> onDone) = 0;
};

}
