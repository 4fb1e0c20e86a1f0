#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Functions for features whose rewards may include scratch cards.
namespace Com::Velquor::Corvane {

// Opens the player's scratch cards, and then `window` again. Returns false if he has none. The cards of a claim come with its batch reply,
// so wait a frame before calling this. The claim's other rewards fly to their counters after the cards.
bool ShowCardsAndReturnTo(const std::string& window);

// The sums of a claim's rewards, for analytics.
RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards);

}
