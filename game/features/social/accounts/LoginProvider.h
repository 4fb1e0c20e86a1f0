#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

// The base of both ways to sign in: with the social network and with the device.
class LoginProvider : public Object, public virtual ILoginProvider {
public:
    void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) override;
    void Destroy() override {}

protected:
    static void TellOfFailedLogin();
    // Whether the player would lose his progress for good by signing in: the account belongs to another player, and he has no account with
    // which he could come back.
    static bool IsConflict(const GetAppleAccountServiceResponse& lookup);
    // Continues as the player to whom the account is linked. Returns true if that is another player than before, as the game must then
    // restart.
    static bool TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link);
    // Tells `onResult` that the account was linked. If the window that asked for this has closed, opens one that welcomes the player.
    // `isRestartRequired` says that he continues as another player, for which the game must restart.
    void TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus);
};

}
