#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {
namespace {

// The VIP tier that the player was last told of.
struct KnownVipTier {
    int Level = 0;

    FIELDS(KnownVipTier, void, Level)
};

// How far his tier is above the one that he was told of. From now on the new one counts as told.
int LearnTier(Call& call) {
    const int level = Account(call).VipLevel(), known = call.Player().Peek<KnownVipTier>().Level;
    if (level != known) call.Player().Get<KnownVipTier>()->Level = level;
    return level - known;
}

// Mails him when he has lost a tier. One that he has reached is shown by the game itself.
const DueHook lostTier([](Call& call) {
    if (LearnTier(call) < 0) PostToInbox(call, {.TemplateId = "VipTierLost"});
});
// Notes a tier as soon as it is reached, since he may lose it before he comes back.
const BatchReplyHook reachedTier([](Call& call, Pelmont::BaseBatchResponse&) {
    if (call.Player().Has<VipPoints>()) LearnTier(call);
});

}
}
