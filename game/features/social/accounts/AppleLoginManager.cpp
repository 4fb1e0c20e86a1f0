#include "game/features/social/accounts/AppleLoginManager.h"

#include "engine/platform/CredentialStore.h"
#include "engine/platform/Preferences.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/CRMManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialSettings.h"
#include "game/features/social/accounts/FacebookManager.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// A summary for the log. The token and the code are secret, so it has only their lengths.
std::string SummaryOf(const IPlatformSignIn::Credential& credential) {
    const std::string name = credential.GivenName.empty() ? "null" : credential.GivenName + " " + credential.FamilyName;
    return Format("User: {0}, State: {1}, Email: {2}, FullName {3}, JWT Length: {4}, AuthCode Length: {5}", credential.User,
                  credential.State, credential.Email, name, int(credential.IdentityToken.size()), int(credential.AuthorizationCode.size()));
}

}

Ref<IPlatformSignIn> AppleLoginManager::SignIn() { return GameEngine::GetService<IPlatformSignIn>(); }

bool AppleLoginManager::IsEnabledAndSupported() {
    return GameSettings<SocialSettings>().AllowAppleLogin() && SignIn()->IsCurrentPlatformSupported() && FacebookManager::IsLoginAllowed();
}

void AppleLoginManager::Init() {
    GameEngine::AddOnUpdateListener({SignIn().Get(), &IPlatformSignIn::Update});
    SignIn()->SetCredentialsRevokedCallback({this, &AppleLoginManager::OnCredentialsRevoked});
    if (const auto stored = Preferences::GetString(AppleUserIdKey)) CheckCredentialStatusForUserId(*stored);
}

void AppleLoginManager::CheckCredentialStatusForUserId(const std::string& userIdToCheck) {
    const auto onState = [userIdToCheck](CredentialState state) {
        GameEngine::LogEntry("AppleLoginManager::CheckCredentialStatusForUserId - User Id: {0}, State {1}", userIdToCheck, state);
        if (state == CredentialState::Revoked || state == CredentialState::NotFound) DeleteLoginInfo();
    };
    const auto onError = [](const IPlatformSignIn::Error& error) {
        GameEngine::LogWarning("AppleLoginManager::CheckCredentialStatusForUserId - Error while trying to get credential state {0} {1}",
                               error.Code, error.Text);
    };
    SignIn()->GetCredentialState(userIdToCheck, {this, onState}, {this, onError});
}

void AppleLoginManager::OnCredentialsRevoked() {
    GameEngine::LogEntry("AppleLoginManager::OnCredentialsRevoked");
    DeleteLoginInfo();
}

void AppleLoginManager::RequestLogin(Delegate<void(LoginResult)> onResult, Delegate<void(const PlayerStatsTO&)> onConflict) {
    onAppleLoginResult = std::move(onResult);
    onProfileConflict = std::move(onConflict);
    SignIn()->Login(IPlatformSignIn::IncludeFullName | IPlatformSignIn::IncludeEmail, {this, &AppleLoginManager::OnLoggedIn},
                    {this, &AppleLoginManager::OnLoginError});
}

void AppleLoginManager::OnLoginError(const IPlatformSignIn::Error& error) {
    GameEngine::LogWarning("AppleLoginManager::SignInWithApple - Sign in with Apple failed {0} {1}", error.Code, error.Text);
    GameEngine::DispatchEvent(AppleLoginEvent::OnLoginFailed);
    if (error.Code == AuthorizationErrorCode::Canceled) return EndLogin(LoginResult::UserCancelled);
    EndLogin(LoginResult::Error);
    TellOfFailedLogin();
}

void AppleLoginManager::OnLoggedIn(const IPlatformSignIn::Credential& credential) {
    GameEngine::LogEntry("AppleLoginManager::OnLoggedIn - Credential {0}, User {1}", "AppleIdCredential", credential.User);
    GameEngine::LogEntry("AppleLoginManager::OnLoggedIn - Received AppleIdCredential [{0}]", SummaryOf(credential));
    if (!credential.User.empty() && !credential.IdentityToken.empty()) TakeFirstAuthorization(credential);
    else if (!RecallAuthorization(credential.User)) return EndLogin(LoginResult::Error);
    Start(LookUp());
}

void AppleLoginManager::TakeFirstAuthorization(const IPlatformSignIn::Credential& credential) {
    LoadLoginInfo();
    if (userId != credential.User) {
        DeleteLoginInfo();
        LoadLoginInfo();
    }
    userId = credential.User;
    if (!credential.Email.empty()) email = credential.Email;
    if (!credential.GivenName.empty()) {
        callSign = credential.GivenName;
        last_name = credential.FamilyName;
    }
    identityToken = credential.IdentityToken;
    authCode = credential.AuthorizationCode;
    SaveLoginInfo();
    GameEngine::LogEntry("AppleLoginManager::OnLoggedIn - Extracted user [{0}] email [{1}] call sign [{2}]", userId, email, callSign);
    GameEngine::DispatchEvent(AppleLoginEvent::OnLoggedIn);
}

bool AppleLoginManager::RecallAuthorization(const std::string& user) {
    GameEngine::LogEntry("Attempting to log in with a apple user, but we don't have jwt due to this being a 2nd login. {0}", user);
    if (const std::string& linked = CorvaneEngine::PlayerStats()->PlayerStatsTO()->AppleId; !linked.empty() && linked != user) {
        GameEngine::LogWarning("Attempting to log in with an apple user that has a different Id then the one we have saved!!");
        return false;
    }
    if (LoadLoginInfo() && (user.empty() || user == userId)) return true;
    ShowErrorPopup("AppleSignInExpiredToken", 0);
    GameEngine::LogWarning("Unable to load login information for user. Assuming information has logged out and user needs to clear app "
                           "login state. Contact CS for instructions.");
    return false;
}

Routine AppleLoginManager::LookUp() {
    auto lookup = GetAppleAccountService(userId, {.hasSpinner = false});
    co_await lookup;
    if (lookup && IsConflict(*lookup.Reply())) std::exchange(onProfileConflict, {})(*lookup->Info);
    else EndLogin(lookup ? LoginResult::LoggedIn : LoginResult::Error);
}

void AppleLoginManager::EndLogin(LoginResult result) { std::exchange(onAppleLoginResult, {})(result); }

void AppleLoginManager::RequestLinkAccount(LinkProfileCallback onResult) { Start(Link(std::move(onResult))); }

Routine AppleLoginManager::Link(LinkProfileCallback onResult) {
    auto link = LinkAppleAccountService(userId, callSign, email, FieldOrNull(identityToken), FieldOrNull(authCode),
                                        {.hasSpinner = false, .tellsFailures = true});
    co_await link;
    if (!link) {
        onResult(false, false, 0);
        co_return OnLinkFailed(link);
    }
    if (!link->PlayerStatsTO) co_return onResult(true, false, 0);
    const bool requiresRestart = TakeLinkedPlayer(link);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordAppleLogin(callSign, last_name, email);
    TellOfLink(onResult, requiresRestart, link->LoginBonus);
}

void AppleLoginManager::OnLinkFailed(const BaseServiceCall& link) {
    const int code = link.ResultCode();
    if (code == ServicesErrorCodes::APPLE_INVALID_ID_TOKEN) ShowErrorPopup("AppleSignInInvalidId", code);
    else if (code == ServicesErrorCodes::APPLE_EXPIRED_TOKEN) ShowErrorPopup("AppleSignInExpiredToken", code);
    else if (link.HasCome())
        BackendGatewayErrorHandler::ShowServiceErrorPopup(link.UntypedReply(), "Failed to Handle Apple Account Login.");
}

void AppleLoginManager::ShowErrorPopup(const std::string& textKey, int errorCode) {
    DeleteLoginInfo();
    const auto onAnswer = [errorCode](int result, const JsonValue&) {
        if (result == ModalPopupResultCode::SecondaryAction) CRMManager::ContactSupportWithOptionalErrorCode(ToText(errorCode));
    };
    ShowMessageBox({.title = textKey + "Title",
                    .content = textKey + "Content",
                    .confirmText = "Okay",
                    .cancelText = "ContactSupportButton",
                    .resultCallback = {this, onAnswer}});
}

void AppleLoginManager::SaveLoginInfo() const {
    for (const auto& [key, value] : {std::pair(AppleUserIdKey, userId), {AppleCallsignKey, callSign}, {AppleEmailKey, email}})
        if (!value.empty()) Preferences::SetString(key, value);
    for (const auto& [key, value] : {std::pair(AppleJWTKey, identityToken), {AppleAuthCodeKey, authCode}})
        if (!value.empty()) CredentialStore::Set(key, value);
}

bool AppleLoginManager::LoadLoginInfo() {
    userId = Preferences::GetString(AppleUserIdKey).value_or("");
    callSign = Preferences::GetString(AppleCallsignKey).value_or("");
    email = Preferences::GetString(AppleEmailKey).value_or("");
    identityToken = CredentialStore::Get(AppleJWTKey).value_or("");
    authCode = CredentialStore::Get(AppleAuthCodeKey).value_or("");
    return !List<std::string>{userId, callSign, email, identityToken, authCode}.Contains("");
}

void AppleLoginManager::DeleteLoginInfo() {
    for (const char* key : {AppleUserIdKey, AppleCallsignKey, AppleEmailKey}) Preferences::Remove(key);
    for (const char* key : {AppleJWTKey, AppleAuthCodeKey}) CredentialStore::Remove(key);
}

}
