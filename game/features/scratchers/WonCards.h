#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Functions for features whose rewards may include scratch cards.
namespace Com::Velquor::Corvane {

// Lets the player scratch his cards, and then opens `window` again. Returns false if he has none. If he has just won cards, call this one
// frame after the reply to the request: the game stores the cards only when it has read the whole batch reply.
bool ShowCardsAndReturnTo(const std::string& window);

// Adds up the rewards and scratch cards that the player has just claimed, for analytics.
RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards);

}
