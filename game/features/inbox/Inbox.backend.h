#pragma once
#include "backend/Call.h"
#include "game/features/inbox/InboxRecords.h"

#include <functional>

namespace Com::Velquor::Server {

// Leaves a message for the calling player, who sees it after his next fetch, sync or spin:
//
//     PostToInbox(call, {.TemplateId = "RaffleWinnerReward", .RewardAmount = 500'000});
//
// The template's row gives it its type, and its texts unless it has its own. Collecting pays its `Rewards`; without any, `RewardAmount` of
// `RewardType`, which is coins by default; without that, a scratch card of its `ScratcherType`. When its shelf is full, it waits for room.
// Throws for an unknown template or item.
void PostToInbox(Call& call, Corvane::InboxMessageTO message);

// For the end of a season: what the player had earned in it and not claimed comes as one message of that template, which names the coins.
// With it comes what an earlier one had left, if that still waits.
void PostLeftovers(Call& call, const std::string& templateId, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

// One that he has not collected yet: it can be posted again with more in it. Null when none passes the test.
Ptr<Corvane::InboxMessageTO> TakeBackMessage(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isIt);

// His message about that quest, or a new one.
Corvane::InboxMessageTO TakeBackQuestMessage(Call& call, const std::string& questId);

// For news that no longer holds, or can be told with others.
List<Ptr<Corvane::InboxMessageTO>> TakeBackMessages(Call& call, const std::string& templateId);

// Puts another in the place of each message that passes the test.
void ReplaceMessages(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isOutdated,
                     Corvane::InboxMessageTO (*replacementFor)(Call&, const Corvane::InboxMessageTO&));

// As the client gets it.
Ptr<Corvane::InboxTO> InboxOf(Call& call);

}
