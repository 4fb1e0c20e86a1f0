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
    // The account is another player's, and this one could not be reached again after a switch.
    static bool IsConflict(const GetAppleAccountServiceResponse& lookup);
    // From here on the device plays as the linked player, also after a kill. True when he is another player than before.
    static bool TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link);
    // The welcome comes also when whoever has asked is gone: another player needs the restart that it leads to.
    void TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus);
};

}
