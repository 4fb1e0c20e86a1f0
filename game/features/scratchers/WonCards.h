#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Functions for features whose rewards may include scratch cards.
namespace Com::Velquor::Corvane {

// Opens the player's scratch cards, and then `window` again. Returns false if he has none. After a claim, wait a frame before you call
// this, as the cards come with the batch reply. The claim's other rewards fly to their counters after the cards.
bool ShowCardsAndReturnTo(const std::string& window);

// The totals of a claim's rewards, for analytics.
RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards);

}
