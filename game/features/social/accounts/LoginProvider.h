#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

// What both ways to sign in have in common.
class LoginProvider : public Object, public virtual ILoginProvider {
public:
    void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) override;
    void Destroy() override {}

protected:
    static void TellOfFailedLogin();
    // Whether the account belongs to another player, while the present one has no account: after a switch, nobody could play him again.
    static bool IsConflict(const GetAppleAccountServiceResponse& lookup);
    // Continues as the player to whom the account is linked. Returns true if he is another one than before, which requires a restart.
    static bool TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link);
    // Reports that the account is linked. If the window that has asked is closed, greets the player here, as a change of players needs the
    // restart after the greeting.
    void TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus);
};

}
