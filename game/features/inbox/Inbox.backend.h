#pragma once
#include "backend/Call.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Server {

// Leaves a message for the calling player, who sees it after his next fetch or sync:
//
//     PostToInbox(call, {.TemplateId = "RaffleWinnerReward", .RewardAmount = 500'000});
//
// The template's row gives it its type, and its texts unless it has its own. Collecting pays its `Rewards`; without any, `RewardAmount` of
// `RewardType`, which is coins by default; without that, a scratch card of its `ScratcherType`. False when its shelf is full. Throws for an
// unknown template or item.
bool PostToInbox(Call& call, Corvane::InboxMessageTO message);

// As the client gets it.
Ptr<Corvane::InboxTO> InboxOf(Call& call);

}
