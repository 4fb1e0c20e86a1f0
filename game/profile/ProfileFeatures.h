#pragma once
#include "framework/core/services/IGameService.h"
#include "game/profile/conflict/ProfileConflictView.h"

namespace Com::Velquor {
class Sprite;
}

// What profiles and settings ask the features around them. Each is a service that exists only while its feature does; without it its
// controls stay hidden.
namespace Com::Velquor::Corvane {

enum class LoginResult { LoggedIn, UserCancelled, Error };

// An outside account that a player can be linked to.
class ILoginProvider : public virtual IGameService {
public:
    // Calls one of the two. A conflict: the account belongs to that other player.
    virtual void RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const Backend::PlayerStatsTO&)> onConflict) = 0;
    virtual void RequestLinkAccount(ProfileConflictView::LinkProfileCallback onResult) = 0;
    // Pays the bonus, and then puts the coin counter's automatic update back as given.
    virtual void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired, bool autoUpdateCurrency) = 0;
};

// The device's own sign-in.
class IPlatformLogin : public virtual ILoginProvider {};

// The social network.
class ISocialLogin : public virtual ILoginProvider {
public:
    static constexpr const char* OnProfileLoaded = "FacebookManagerEvent.OnProfileLoaded";
    static constexpr const char* OnProfileLoadFailed = "FacebookManagerEvent.OnProfileLoadFailed";
    static constexpr const char* OnWelcomeBackPopup = "FacebookManagerEvent.OnWelcomeBackPopup";
    static constexpr const char* OnWelcomeBackPopupClose = "FacebookManagerEvent.OnWelcomeBackPopupClose";

    virtual bool AllowLogin() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void RequestLogout(Delegate<void()> onDone) = 0;

    virtual bool IsProfileLoaded() const = 0;
    virtual std::string FirstName() const = 0;
    virtual std::string ProfileImageUrl() const = 0;
    virtual Ptr<Sprite> ProfileSprite() const = 0;
    virtual void SetProfileSprite(Ptr<Sprite> sprite) = 0;
};

// The local player's place in a clan.
class IClanMembership : public virtual IGameService {
public:
    virtual bool IsClanAdmin() const = 0;
    virtual bool IsPlayerInCurrentClan(std::string_view playerId) const = 0;
};

}
