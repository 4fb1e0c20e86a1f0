#pragma once
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The analytics event of a collected message. It names the first four rewards, and sums up the coins of all.
class InboxCollectReport {
public:
    void AddItem(const InboxRewardTO& reward);
    // A scratch card's amount counts as coins.
    void AddScratcher(const InboxRewardTO& reward);
    void Send(const InboxMessageTO& message) const;

private:
    List<StorageItemSTO> rewards;
    std::int64_t coins = 0;
};

}
