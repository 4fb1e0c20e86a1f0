#pragma once
#include "backend/Call.h"
#include "game/features/inbox/InboxRecords.h"

#include <functional>

namespace Com::Velquor::Server {

// Leaves a message for the calling player, who sees it after his next fetch, sync or spin:
//
//     PostToInbox(call, {.TemplateId = "RaffleWinnerReward", .RewardAmount = 500'000});
//
// The message gets its type from the template's row, and also its title and description if they are empty. Collecting the message pays its
// `Rewards`. If it has none, it pays `RewardAmount` of `RewardType` (coins by default); if that is 0, a scratch card of `ScratcherType`.
// If the inbox already has as many messages of this kind as the settings allow, the message waits until there is room. Throws for an
// unknown template or item.
void PostToInbox(Call& call, Corvane::InboxMessageTO message);

// Posts the `rewards` that the player earned in a season and didn't claim, as one message of that template. If an earlier message of that
// template is still in the inbox, the new one replaces it and includes its rewards.
void PostLeftovers(Call& call, const std::string& templateId, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

// Takes an uncollected message out of the player's inbox, for example to post it again with more rewards. Null if none passes the test.
Ptr<Corvane::InboxMessageTO> TakeBackMessage(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isIt);

// Takes the message about that quest's rewards out of the player's inbox, to add rewards and post it again. Returns a new one if there is
// none.
Corvane::InboxMessageTO TakeBackQuestMessage(Call& call, const std::string& questId);

// Takes all messages of that template out of the player's inbox, because they are outdated or to be merged into one.
List<Ptr<Corvane::InboxMessageTO>> TakeBackMessages(Call& call, const std::string& templateId);

void ReplaceMessages(Call& call, const std::function<bool(const Corvane::InboxMessageTO&)>& isOutdated,
                     Corvane::InboxMessageTO (*replacementFor)(Call&, const Corvane::InboxMessageTO&));

Ptr<Corvane::InboxTO> InboxOf(Call& call);

}
