#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/social/accounts/ISocialNetwork.h"
#include "game/features/social/accounts/LoginProvider.h"

namespace Com::Velquor::Corvane {

// The player's account in the social network: logging in, linking it to the player, and its name and picture.
class FacebookManager : public LoginProvider, public ISocialLogin {
public:
    FacebookManager();
    void Init();

    // Whether players can sign in. False if the backend has switched that off for all.
    static bool IsLoginAllowed();
    bool IsInitialized() const override { return Network()->IsInitialized(); }
    bool AllowLogin() const override { return IsLoginAllowed(); }
    bool IsLoggedIn() const override { return Network()->IsLoggedIn(); }
    std::string FacebookUserId() const override { return IsLoggedIn() ? Network()->CurrentAccessToken()->UserId : ""; }

    // If one of the next three is called again before its reply has come, the first call's delegate is never called.
    void RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const PlayerStatsTO&)> onConflict) override;
    void RequestLinkAccount(LinkProfileCallback onResult) override;
    void ReaskForPermissions(Delegate<void(bool isLoggedIn)> onDone);
    // Logs out. The functions below still return the account's name and picture, until the player logs in again.
    void RequestLogout(Delegate<void()> onDone) override;
    void RegisterPushNotificationToken(const std::string& token) override;

    bool IsProfileLoaded() const override { return !firstName.empty() && !profileImageUrl.empty(); }
    std::string FirstName() const override { return firstName; }
    const std::string& Email() const { return email; }
    std::string ProfileImageUrl() const override { return profileImageUrl; }
    Ptr<Sprite> ProfileSprite() const override { return profileSprite; }
    void SetProfileSprite(Ptr<Sprite> sprite) override { profileSprite = std::move(sprite); }
    void LoadProfile() { Start(LoadingProfile()); }
    bool LoadProfilePicture(const std::string& address, Delegate<void(Ptr<Sprite>)> onDone) override;

private:
    static Ref<ISocialNetwork> Network();

    void OnInitComplete();
    void OnHideGame(bool isGameShown);
    void OnAccessTokenRefreshed();
    void DropUnlinkedLogin();
    Routine LogIn(Delegate<void(LoginResult)> onResult, Delegate<void(const PlayerStatsTO&)> onConflict);
    void ListenToPause(bool isOn);
    void OnPauseChange(const GameEngineEvent& event);
    Routine Link(LinkProfileCallback onResult);
    Routine LoadingProfile();
    void LoadProfilePictureByFbid(std::int64_t fbid, Delegate<void(Ptr<Sprite>)> onDone);

    List<std::string> loginPerms{"public_profile", "email"};
    Running pendingLogin, pendingLink;
    std::string pendingPushNotificationToken;
    std::string firstName, email, profileImageUrl;
    Ptr<Sprite> profileSprite;
};

}
