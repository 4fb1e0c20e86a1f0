#pragma once
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The analytics event of a collected message. It names the message's first four rewards, and the sum of all its coins.
class InboxCollectReport {
public:
    void AddItem(const InboxRewardTO& reward);
    // Adds a scratch card. Its `ScratcherRewardAmount` counts as coins.
    void AddScratcher(const InboxRewardTO& reward);
    void Send(const InboxMessageTO& message) const;

private:
    List<StorageItemSTO> rewards;
    std::int64_t coins = 0;
};

}
