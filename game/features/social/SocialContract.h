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

// A service with which the player can sign in, to link his progress to an account.
class ILoginProvider : public virtual IGameService {
public:
    // Lets the player sign in, and then calls `onResult`. If his account is already linked to another player, calls `onConflict` with that
    // player instead. If the login fails, also shows a message.
    virtual void RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const Backend::PlayerStatsTO&)> onConflict) = 0;
    virtual void RequestLinkAccount(LinkProfileCallback onResult) = 0;
    // Opens the window that greets the player after he has signed in. `loginBonus` is already on his balance; the window only shows it.
    virtual void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) = 0;
};

// The sign-in that the device's own system offers.
class IPlatformLogin : public virtual ILoginProvider {};

class ISocialLogin : public virtual ILoginProvider {
public:
    // Whether the social network's own library has started.
    virtual bool IsInitialized() const = 0;
    virtual bool AllowLogin() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void RequestLogout(Delegate<void()> onDone) = 0;
    // Empty if nobody is logged in.
    virtual std::string FacebookUserId() const = 0;
    virtual void RegisterPushNotificationToken(const std::string& token) = 0;

    virtual bool IsProfileLoaded() const = 0;
    virtual std::string FirstName() const = 0;
    virtual std::string ProfileImageUrl() const = 0;
    virtual Ptr<Sprite> ProfileSprite() const = 0;
    virtual void SetProfileSprite(Ptr<Sprite> sprite) = 0;
    // Loads a picture from an address that `ProfileImageUrlOf` has returned. `onDone` gets null after a failure. Returns false for any
    // other address.
    virtual bool LoadProfilePicture(const std::string& address, Delegate<void(Ptr<Sprite>)> onDone) = 0;
};

// Signs the player in to the social network: logs him in, links the account, and greets him. `onDone` and `onSignIn` are called when he has
// closed the greeting, or if the login fails. They aren't called if linking fails, or if the account belongs to another player and he
// doesn't want to continue as that player.
class ISocialSignIn : public virtual IGameService {
public:
    // Starts the sign-in at once, for a feature that has a button of its own for it.
    virtual void SignIn(Delegate<void(bool isSuccess)> onDone) = 0;
    // Shows an invitation to sign in. `assetId` is "SignInDefault", "SignInBattle" or "FacebookRequired" for a popup, or "SignInButton" for
    // a button inside `parent`.
    virtual void ShowSignIn(const std::string& assetId, Delegate<void(bool isSuccess)> onSignIn, Delegate<void()> onClose,
                            Ref<SceneObject> parent) = 0;
};

// The player's friends in the social network, and the members of his clan.
class IFriends : public virtual IGameService {
public:
    // The id in the social network of the player with the id `playerId`. 0 if he has none, or isn't among `Friends()`.
    virtual std::int64_t FacebookIdOf(std::string_view playerId) const = 0;

    // Whether the player allows the game to see his friends.
    virtual bool HasFriendsPermission() const = 0;
    virtual void ReaskForPermissions(Delegate<void(bool isSuccess)> onDone) = 0;
    // Loads the friends. If that fails, `Friends()` stays as it was.
    virtual void GetFriendsInfo(Delegate<void(bool isSuccess)> onDone) = 0;
    // The player's friends. The records are no copies: when he sends a gift, its time is stored in them.
    virtual List<Ptr<FriendInfo>> Friends() const = 0;
};

// Decides when a popup promises the player coins for signing in to the social network. Other features report here what may make it due.
class ISocialIncentive : public virtual IGameService {
public:
    virtual void OnDailyLoginBonusShown() = 0;
    // Call this when the player has closed an offer of coins without buying. If he has few coins, the lobby may then promise him some for
    // signing in.
    virtual void OnCoinOfferClosed() = 0;
    // Call this after a spin that has won at least "FacebookIncentiveBigWinMultiplier" times its bet.
    virtual void OnBigWin() = 0;
    // Call this when the lobby has shown all of its popups. It is then too late to invite the player to sign in after a login bonus.
    virtual void OnLobbyContentShown() = 0;
};

// The game's page in the social network.
class IFanPage : public virtual IGameService {
public:
    virtual bool ShouldHideFBLikeButton() const = 0;
    // Opens the game's page, and hides the like button for good.
    virtual void OnLikeButtonClicked() = 0;
};

}
