#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {
namespace {

// The tier of which the player knows.
struct KnownVipTier {
    int Level = 0;

    FIELDS(KnownVipTier, void, Level)
};

// How far his tier is above the one that he knew. He knows it from now on.
int LearnTier(Call& call) {
    const int level = Account(call).VipLevel(), known = call.Player().Peek<KnownVipTier>().Level;
    if (level != known) call.Player().Get<KnownVipTier>()->Level = level;
    return level - known;
}

// He sees a tier that he has reached, but a lost one would just be gone.
const DueHook lostTier([](Call& call) {
    if (LearnTier(call) < 0) PostToInbox(call, {.TemplateId = "VipTierLost"});
});
// It may be months before he comes back from the visit on which he has reached it.
const BatchReplyHook reachedTier([](Call& call, Pelmont::BaseBatchResponse&) {
    if (call.Player().Has<VipPoints>()) LearnTier(call);
});

}
}
