#pragma once
#include "game/features/social/accounts/IPlatformSignIn.h"

namespace Com::Velquor::Corvane {

// Replaces the device's own sign-in, with made-up accounts. Like a real one, it remembers who has signed in to this game, and sends his
// token only the first time.
class StandInPlatformSignIn : public Object, public IPlatformSignIn {
public:
    // True on iOS, where players can sign in with the device. Also true on computers, so that it can be tried there.
    bool IsCurrentPlatformSupported() const override;
    void Update() override;
    void SetCredentialsRevokedCallback(Delegate<void()> callback) override { onRevoked = std::move(callback); }
    void Login(int options, Delegate<void(const Credential&)> onSuccess, OnError onError) override;
    void GetCredentialState(const std::string& userId, Delegate<void(CredentialState)> onState, OnError onError) override;
    void Destroy() override {}

private:
    Delegate<void()> onRevoked;
    List<Delegate<void()>> answers;
};

}
