#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(CredentialState, Revoked, Authorized, NotFound, Transferred)
ENUM(AuthorizationErrorCode, Unknown = 1000, Canceled, InvalidResponse, NotHandled, Failed)

// The sign-in that the device's own system offers. Call `Update` in each frame, as only that calls the delegates of the other functions.
class IPlatformSignIn : public virtual IGameService {
public:
    static constexpr int IncludeFullName = 1, IncludeEmail = 2;

    // What the device's system tells about a player who has signed in. Only his first sign-in to this game brings more than `User` and
    // `State`.
    struct Credential {
        std::string User, State, IdentityToken, AuthorizationCode, Email, GivenName, FamilyName;
    };
    struct Error {
        AuthorizationErrorCode Code = AuthorizationErrorCode::Unknown;
        std::string Text;
    };
    using OnError = Delegate<void(const Error&)>;

    virtual bool IsCurrentPlatformSupported() const = 0;
    virtual void Update() = 0;
    virtual void SetCredentialsRevokedCallback(Delegate<void()> onRevoked) = 0;
    virtual void Login(int options, Delegate<void(const Credential&)> onSuccess, OnError onError) = 0;
    virtual void GetCredentialState(const std::string& userId, Delegate<void(CredentialState)> onState, OnError onError) = 0;
};

}
