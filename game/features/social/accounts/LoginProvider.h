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
    // Whether the account belongs to another player although the present player has no account himself. If he switched to the other one,
    // nobody could play as him again.
    static bool IsConflict(const GetAppleAccountServiceResponse& lookup);
    // Continues as the player to whom the account is linked. Returns true if that is another player than before, as the game must then
    // restart.
    static bool TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link);
    // Calls `onResult` after the account was linked. If the window that would get this call has closed, greets the player instead: only
    // closing the greeting restarts the game, if he is another player now.
    void TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus);
};

}
