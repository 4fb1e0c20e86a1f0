#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

// What linking is with either provider.
class LoginProvider : public Object, public virtual ILoginProvider {
public:
    void OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) override;
    void Destroy() override {}

protected:
    static void TellOfFailedLogin();
    // Whether the account belongs to another player while the present one has no account, and would be lost after a switch.
    static bool IsConflict(const GetAppleAccountServiceResponse& lookup);
    // From here on the device plays as the linked player, also after a kill. True when he is another player than before.
    static bool TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link);
    // Opens the welcome, even if the window that has asked is gone: another player needs the restart to which it leads.
    void TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus);
};

}
