#pragma once
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

class ProfileConflictView;

// Signs the player in, from his tap on a sign-in button to the greeting. This is no view: the greeting must come even if the view with the
// button has closed.
class FacebookSignIn : public Object, public ISocialSignIn {
public:
    enum class Outcome { NotLoggedIn, ConflictDeclined, NotLinked, Linked };
    using OnOutcome = Delegate<void(Outcome, std::int64_t loginBonus)>;

    // Starts to sign the player in. `onSignIn` is called when he has closed the window that welcomes him, or if the login fails.
    void Begin(Delegate<void(bool)> onSignIn, OnOutcome onOutcome);

    void SignIn(Delegate<void(bool)> onDone) override { Begin(std::move(onDone), {}); }
    void ShowSignIn(const std::string& assetId, Delegate<void(bool)> onSignIn, Delegate<void()> onClose, Ref<SceneObject> parent) override;
    void Destroy() override {}

private:
    struct Attempt {
        Delegate<void(bool)> onSignIn;
        OnOutcome onOutcome;
        Ref<ProfileConflictView> conflictView;
        bool isRunning = false;
    };

    void OnLoginResult(LoginResult result);
    void OnProfileConflict(const PlayerStatsTO& other);
    void RequestLink(LinkProfileCallback onResult);
    void OnLinkResult(bool isSuccess, bool requiresRestart, std::int64_t loginBonus);
    Attempt EndAttempt();
    void Fail(Outcome outcome);

    Attempt attempt;
};

}
