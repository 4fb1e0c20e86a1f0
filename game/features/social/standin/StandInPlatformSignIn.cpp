#include "game/features/social/standin/StandInPlatformSignIn.h"

#include "engine/core/files/Digest.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "game/features/social/standin/StandInSignInDialog.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* AuthorizedUserKey = "StandInPlatformSignIn.User";

IPlatformSignIn::Credential Authorize(const StandInAccount& account, int options) {
    IPlatformSignIn::Credential credential{.User = ToText(account.id)};
    if (Preferences::GetString(AuthorizedUserKey) == credential.User) return credential;

    Preferences::SetString(AuthorizedUserKey, credential.User);
    credential.IdentityToken = StandInSignInDialog::NewTokenFor(account);
    credential.AuthorizationCode = Digest::NewGuid();
    if (options & IPlatformSignIn::IncludeEmail) credential.Email = account.Email();
    if (options & IPlatformSignIn::IncludeFullName) {
        credential.GivenName = account.FirstName();
        credential.FamilyName = "Sample";
    }
    return credential;
}

}

bool StandInPlatformSignIn::IsCurrentPlatformSupported() const { return GameEngine::IsIOS() || Device::Facts().isComputer; }

void StandInPlatformSignIn::Update() {
    for (const Delegate<void()>& answer : std::exchange(answers, {})) answer();
}

void StandInPlatformSignIn::Login(int options, Delegate<void(const Credential&)> onSuccess, OnError onError) {
    const auto answer = [=, this](const StandInSignInDialog::Choice& choice) {
        if (choice.isOptionOn) {
            Preferences::Remove(AuthorizedUserKey);
            onRevoked();
        }
        if (choice.account) onSuccess(Authorize(*choice.account, options));
        else onError({choice.isCancelled ? AuthorizationErrorCode::Canceled : AuthorizationErrorCode::Failed, "As chosen in the stand-in"});
    };
    const auto onChosen = [this, answer](const StandInSignInDialog::Choice& choice) { answers.Add({this, [=] { answer(choice); }}); };
    StandInSignInDialog::Ask("StandInPlatformDialog", *this, {this, onChosen});
}

void StandInPlatformSignIn::GetCredentialState(const std::string& userId, Delegate<void(CredentialState)> onState, OnError) {
    const bool isAuthorized = Preferences::GetString(AuthorizedUserKey) == userId;
    answers.Add({this, [=] { onState(isAuthorized ? CredentialState::Authorized : CredentialState::NotFound); }});
}

}
