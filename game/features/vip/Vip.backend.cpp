#include "backend/players/Account.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {
namespace {

// The tier of which the player knows.
struct KnownVipTier {
    int Level = 0;

    FIELDS(KnownVipTier, void, Level)
};

// He sees a tier that he has reached, but a lost one would just be gone.
void TellOfLostTier(Call& call) {
    const Ptr<Corvane::VIPTierVO> tier = Account(call).VipStatus()->VIPTierVO;
    const int level = tier ? tier->Level : 0, known = call.Player().Peek<KnownVipTier>().Level;
    if (level == known) return;
    call.Player().Get<KnownVipTier>()->Level = level;
    if (level < known) PostToInbox(call, {.TemplateId = "VipTierLost"});
}

const DueMailHook lostTier(TellOfLostTier);

}
}
