#pragma once
#include "engine/core/Routine.h"
#include "game/features/social/SocialRecords.h"
#include "game/features/social/accounts/ISocialNetwork.h"

namespace Com::Velquor::Corvane {

// Replaces the social network, with made-up accounts that all have the same friends. It never calls `onHideGame`, as its login dialog is
// part of the game.
class StandInSocialNetwork : public Object, public ISocialNetwork {
public:
    void Init(Delegate<void()> onInitComplete, Delegate<void(bool)> onHideGame) override;
    bool IsInitialized() const override { return isInitialized; }
    void ActivateApp() override {}

    void LogInWithReadPermissions(const List<std::string>& permissions, Delegate<void(const LoginAnswer&)> onDone) override;
    void LogOut() override;
    const std::optional<AccessToken>& CurrentAccessToken() const override { return token; }
    void RefreshCurrentAccessToken(Delegate<void()> onDone) override;

    void Get(const std::string& graphPath, Delegate<void(const GraphAnswer&)> onDone) override { Start(Answering(graphPath, onDone)); }
    void Destroy() override {}

private:
    StandInAccount User() const;
    void Issue(const StandInAccount& account, List<std::string> permissions);
    Routine Answering(std::string graphPath, Delegate<void(const GraphAnswer&)> onDone);
    std::string Profile() const;
    std::string FriendsPage(int first) const;

    bool isInitialized = false;
    std::optional<AccessToken> token;
};

}
