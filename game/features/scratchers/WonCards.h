#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

// For a feature whose claim may bring scratch cards.
namespace Com::Velquor::Corvane {

// The player's cards take the place of that window, which comes back after them; false when he has none. Those of a claim come with its
// batch: wait a frame for them. What else it brought flies when they are over.
bool ShowCardsAndReturnTo(const std::string& window);

// What a claim reports.
RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards);

}
