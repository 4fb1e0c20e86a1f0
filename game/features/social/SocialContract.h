#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/gifts/GiftRecords.h"

namespace Com::Velquor {
class SceneObject;
class Sprite;
}

namespace Com::Velquor::Corvane {

struct SocialEvents {
    static constexpr const char* OnLoggedIn = "FacebookManagerEvent.OnLoggedIn";
    static constexpr const char* OnLoginFailed = "FacebookManagerEvent.OnLoginFailed";
    static constexpr const char* OnLoggedOut = "FacebookManagerEvent.OnLoggedOut";
    static constexpr const char* OnProfileLoaded = "FacebookManagerEvent.OnProfileLoaded";
    static constexpr const char* OnProfileLoadFailed = "FacebookManagerEvent.OnProfileLoadFailed";
    static constexpr const char* OnWelcomeBackPopup = "FacebookManagerEvent.OnWelcomeBackPopup";
    static constexpr const char* OnWelcomeBackPopupClose = "FacebookManagerEvent.OnWelcomeBackPopupClose";
    static constexpr const char* OnFacebookIncentivePopupClose = "FacebookManagerEvent.OnFacebookIncentivePopupClose";
};

enum class LoginResult { LoggedIn, UserCancelled, Error };

using LinkProfileCallback = Delegate<void(bool isSuccess, bool isRestartRequired, std::int64_t loginBonus)>;

// An outside account that a player can be linked to.
class ILoginProvider : public virtual IGameService {
public:
    // Calls one of the two: `onConflict` if the account belongs to that other player. The provider itself tells the player of a failure.
    virtual void RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const Backend::PlayerStatsTO&)> onConflict) = 0;
    virtual void RequestLinkAccount(LinkProfileCallback onResult) = 0;
    // The popup lets the bonus fly, which the player has already.
    virtual void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) = 0;
};

// The device's own sign-in.
class IPlatformLogin : public virtual ILoginProvider {};

// The social network.
class ISocialLogin : public virtual ILoginProvider {
public:
    // Whether the network's own library has started.
    virtual bool IsInitialized() const = 0;
    virtual bool AllowLogin() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void RequestLogout(Delegate<void()> onDone) = 0;
    // Empty while nobody is logged in.
    virtual std::string FacebookUserId() const = 0;
    virtual void RegisterPushNotificationToken(const std::string& token) = 0;

    virtual bool IsProfileLoaded() const = 0;
    virtual std::string FirstName() const = 0;
    virtual std::string ProfileImageUrl() const = 0;
    virtual Ptr<Sprite> ProfileSprite() const = 0;
    virtual void SetProfileSprite(Ptr<Sprite> sprite) = 0;
    // Fetches what ProfileImageUrlOf has named, and answers no sprite after a failure. False for any other address.
    virtual bool LoadProfilePicture(const std::string& address, Delegate<void(Ptr<Sprite>)> onDone) = 0;
};

// The whole of signing in to the social network: login, conflict, link and welcome. A success is told when the welcome has closed, and
// not at all when the game then restarts as another player. A declined conflict and a failed link let go of the delegate.
class ISocialSignIn : public virtual IGameService {
public:
    // Call this for a sign-in button of your own.
    virtual void SignIn(Delegate<void(bool isSuccess)> onDone) = 0;
    // Shows one of the invitations: the popups "SignInDefault", "SignInBattle" and "FacebookRequired", or "SignInButton" in a parent.
    virtual void ShowSignIn(const std::string& assetId, Delegate<void(bool isSuccess)> onSignIn, Delegate<void()> onClose,
                            Ref<SceneObject> parent) = 0;
};

// The players whom this one knows, from the social network or his clan.
class IFriends : public virtual IGameService {
public:
    // 0 for a stranger, and for a friend who is not in the social network.
    virtual std::int64_t FacebookIdOf(std::string_view playerId) const = 0;

    // Whether the login lets the game see the player's friends.
    virtual bool HasFriendsPermission() const = 0;
    virtual void ReaskForPermissions(Delegate<void(bool isSuccess)> onDone) = 0;
    // Asks GetFriendInfoService. After a failure those of the last answer stay.
    virtual void GetFriendsInfo(Delegate<void(bool isSuccess)> onDone) = 0;
    // The records are not copies: a gift that was sent is noted in them.
    virtual List<Ptr<FriendInfo>> Friends() const = 0;
};

// The popup that promises coins for signing in to the social network.
class ISocialIncentive : public virtual IGameService {
public:
    // Makes it the reason for the lobby's next such popup, if one is due after a login bonus.
    virtual void OnDailyLoginBonusShown() = 0;
    // The player has closed an offer of coins, which may make it due.
    virtual void OnCoinOfferClosed() = 0;
    // A spin has paid "FacebookIncentiveBigWinMultiplier" times its bet.
    virtual void OnBigWin() = 0;
    // The lobby has shown all that it would: a popup that was to follow the login bonus is too late now.
    virtual void OnLobbyContentShown() = 0;
};

// The game's page in the social network.
class IFanPage : public virtual IGameService {
public:
    virtual bool ShouldHideFBLikeButton() const = 0;
    // Opens the page. The like button never shows again.
    virtual void OnLikeButtonClicked() = 0;
};

}
