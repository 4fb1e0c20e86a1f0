#pragma once
#include "backend/Call.h"
#include "game/features/inbox/InboxRecords.h"

#include <functional>

namespace Com::Velquor::Server {

// Leaves a message for the calling player, who sees it after his next fetch, sync or spin:
//
//     PostToInbox(call, {.TemplateId = "RaffleWinnerReward", .RewardAmount = 500'000});
//
// The template's row gives the message its type, and its texts unless it has its own. Collecting it pays its `Rewards`; if it has none,
// `RewardAmount` of `RewardType` (coins by default); if that is 0, a scratch card of its `ScratcherType`. If the inbox already holds as
// many such messages as it may, the message waits for room. Throws for an unknown template or item.
void PostToInbox(Call& call, Corvane::InboxMessageTO message);

// Posts the `rewards` that the player earned in a season and didn't claim, as one message of that template. If an earlier message of that
// template is still in the inbox, the new one replaces it and includes its rewards.
void PostLeftovers(Call& call, const std::string& templateId, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

// Takes an uncollected message out of the player's inbox, for example to post it again with more rewards. Null if none passes the test.
Ptr<Corvane::InboxMessageTO> TakeBackMessage(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isIt);

// Takes the message about that quest's rewards out of the player's inbox, or makes a new one.
Corvane::InboxMessageTO TakeBackQuestMessage(Call& call, const std::string& questId);

// Takes all messages of that template out of the player's inbox, because they are outdated or to be merged into one.
List<Ptr<Corvane::InboxMessageTO>> TakeBackMessages(Call& call, const std::string& templateId);

// Replaces each message that passes the test.
void ReplaceMessages(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isOutdated,
                     Corvane::InboxMessageTO (*replacementFor)(Call&, const Corvane::InboxMessageTO&));

// The inbox as the client gets it.
Ptr<Corvane::InboxTO> InboxOf(Call& call);

}
