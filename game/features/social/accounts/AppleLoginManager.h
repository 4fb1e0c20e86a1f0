#pragma once
#include "engine/core/Routine.h"
#include "game/features/social/accounts/IPlatformSignIn.h"
#include "game/features/social/accounts/LoginProvider.h"

namespace Com::Velquor::Corvane {

class BaseServiceCall;

struct AppleLoginEvent {
    static constexpr const char* OnLoggedIn = "AppleLoginEvent.OnLoggedIn";
    static constexpr const char* OnLoginFailed = "AppleLoginEvent.OnLoginFailed";
};

// Signs the player in with the device's own system. The system sends his name and token only at the first sign-in, so they are stored.
class AppleLoginManager : public LoginProvider, public IPlatformLogin {
public:
    static constexpr const char* AppleUserIdKey = "AppleLoginManager_UserIdKey";
    static constexpr const char* AppleCallsignKey = "AppleLoginManager_CallsignKey";
    static constexpr const char* AppleEmailKey = "AppleLoginManager_EmailKey";
    // These two are stored in `CredentialStore`, as they are secret.
    static constexpr const char* AppleJWTKey = "AppleLoginManager_JWTKey";
    static constexpr const char* AppleAuthCodeKey = "AppleLoginManager_AuthCodeKey";

    static bool IsEnabledAndSupported();

    void Init();
    void RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const PlayerStatsTO&)> onConflict) override;
    void RequestLinkAccount(LinkProfileCallback onResult) override;

private:
    static Ref<IPlatformSignIn> SignIn();

    void CheckCredentialStatusForUserId(const std::string& userIdToCheck);
    void OnCredentialsRevoked();
    void OnLoginError(const IPlatformSignIn::Error& error);
    void OnLoggedIn(const IPlatformSignIn::Credential& credential);
    void TakeFirstAuthorization(const IPlatformSignIn::Credential& credential);
    bool RecallAuthorization(const std::string& user);
    Routine LookUp();
    void EndLogin(LoginResult result);
    Routine Link(LinkProfileCallback onResult);
    void OnLinkFailed(const BaseServiceCall& link);
    void ShowErrorPopup(const std::string& textKey, int errorCode);

    void SaveLoginInfo() const;
    // Reads what the device has stored about the player's sign-in. Returns false if any of it is missing.
    bool LoadLoginInfo();
    static void DeleteLoginInfo();

    std::string userId, email, callSign, last_name, identityToken, authCode;
    Delegate<void(LoginResult)> onAppleLoginResult;
    Delegate<void(const PlayerStatsTO&)> onProfileConflict;
};

}
