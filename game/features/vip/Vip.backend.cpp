#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {
namespace {

// The VIP tier that the player had when he was last told of a change.
struct KnownVipTier {
    int Level = 0;

    FIELDS(KnownVipTier, void, Level)
};

// Returns by how many tiers the player has risen since `KnownVipTier` was stored, and stores the present tier there.
int LearnTier(Call& call) {
    const int level = Account(call).VipLevel(), known = call.Player().Peek<KnownVipTier>().Level;
    if (level != known) call.Player().Get<KnownVipTier>()->Level = level;
    return level - known;
}

// Sends a message to the inbox if the player has lost a tier. If he has reached one, the game itself shows that.
const DueHook lostTier([](Call& call) {
    if (LearnTier(call) < 0) PostToInbox(call, {.TemplateId = "VipTierLost"});
});
// Notes a new tier as soon as it is reached. If the player loses it again before his next visit, `lostTier` can then tell him.
const BatchReplyHook reachedTier([](Call& call, Pelmont::BaseBatchResponse&) {
    if (call.Player().Has<VipPoints>()) LearnTier(call);
});

}
}
