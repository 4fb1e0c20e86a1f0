#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Helps a feature whose claim may bring scratch cards.
namespace Com::Velquor::Corvane {

// Opens the player's scratch cards in place of that window, which comes back after them; false when he has none. A claim's cards come with
// its batch, so wait a frame first. The claim's other rewards fly when the cards are over.
bool ShowCardsAndReturnTo(const std::string& window);

// The totals of a claim, for analytics.
RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards);

}
