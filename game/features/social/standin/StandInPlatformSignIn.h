#pragma once
#include "game/features/social/accounts/IPlatformSignIn.h"

namespace Com::Velquor::Corvane {

// A device's sign-in with made-up accounts. Like a real one it remembers the users who have authorised the game, and tells a token only
// that once.
class StandInPlatformSignIn : public Object, public IPlatformSignIn {
public:
    // True on a computer, too, which stands in for any device.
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
