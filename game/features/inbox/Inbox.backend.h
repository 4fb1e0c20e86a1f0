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

// Posts what the player had earned in a season and not claimed, as one message of that template, which names the coins. It also takes in an
// earlier such message that still waits.
void PostLeftovers(Call& call, const std::string& templateId, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

// Takes back a message that he has not collected yet, so that it can be posted again with more in it. Null when none passes the test.
Ptr<Corvane::InboxMessageTO> TakeBackMessage(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isIt);

// Takes back his message about that quest, or makes a new one.
Corvane::InboxMessageTO TakeBackQuestMessage(Call& call, const std::string& questId);

// Takes back all messages of that template, which no longer hold or are to be joined.
List<Ptr<Corvane::InboxMessageTO>> TakeBackMessages(Call& call, const std::string& templateId);

// Puts another in the place of each message that passes the test.
void ReplaceMessages(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isOutdated,
                     Corvane::InboxMessageTO (*replacementFor)(Call&, const Corvane::InboxMessageTO&));

// The inbox as the client gets it.
Ptr<Corvane::InboxTO> InboxOf(Call& call);

}
