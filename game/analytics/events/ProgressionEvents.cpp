#include "engine/core/text/Format.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

namespace {

AnalyticsData RewardParams(const RewardTotals& rewards) {
    return {{"total_coin_rewards", rewards.coins},
            {"bronze_scratcher_count", rewards.bronzeScratchers},
            {"silver_scratcher_count", rewards.silverScratchers},
            {"gold_scratcher_count", rewards.goldScratchers},
            {"platinum_scratcher_count", rewards.platinumScratchers},
            {"diamond_scratcher_count", rewards.diamondScratchers},
            {"total_vip_point_rewards", rewards.vipPoints},
            {"total_gem_rewards", rewards.gems}};
}

AnalyticsData SharedCardCollectionParams(const CardCollectionProgress& progress) {
    int cards = 0;
    for (int count : progress.cardsOwned) cards += count;
    AnalyticsData parameters{{"event_id", progress.eventId},
                             {"num_of_locations_finished", progress.booksCompleted},
                             {"num_of_locations_claimed", progress.booksClaimed},
                             {"num_of_cards_owned", cards},
                             {"num_of_chests_owned", progress.chestsOwned},
                             {"num_of_duplicate_stars", progress.starsOwned}};
    for (int stars = 1; stars <= 5; ++stars) parameters.Set(Format("{0}_star_cards_count", stars), progress.cardsOwned.At(stars - 1));
    parameters.Set("is_prestige", progress.isPrestige);
    return parameters;
}

}

void CorvaneAnalyticsManager::RecordQuestButtonClick(bool hasActiveQuest) {
    Event("quest_button_click").With("hasActiveQuest", hasActiveQuest).Send();
}

void CorvaneAnalyticsManager::RecordQuestItemClaim(std::string_view questId, std::string_view questItemId, std::string_view rewardType,
                                                   std::int64_t rewardAmount, const std::optional<ScratcherSummary>& scratcher,
                                                   std::int64_t minutesSinceQuestStart, bool isClanQuest) {
    Event("questItemClaim")
        .With("questId", questId)
        .With("questItemId", questItemId)
        .With("questItemRewardType", rewardType)
        .With("questItemRewardAmount", rewardAmount)
        .With("questMinutesSinceStart", minutesSinceQuestStart)
        .With("scratcherId", scratcher ? scratcher->id : AnalyticsValue())
        .With("scratcherType", scratcher ? scratcher->scratcherType : AnalyticsUtils::NotAvailable)
        .With("scratcherWinType", scratcher ? scratcher->winType : AnalyticsUtils::NotAvailable)
        .With("is_clan_quest", isClanQuest)
        .Send();
}

void CorvaneAnalyticsManager::RecordQuestClaim(std::string_view questId, const ScratcherSummary& scratcher, std::int64_t scratcherAmount,
                                               std::int64_t minutesSinceQuestStart, int vipPointsCollected, std::int64_t vipLevel) {
    Event("questClaim")
        .With("questId", questId)
        .With("scratcherId", scratcher.id)
        .With("scratcherType", scratcher.scratcherType)
        .With("scratcherWinType", scratcher.winType)
        .With("scratcherWinAmount", scratcherAmount)
        .With("questMinutesSinceStart", minutesSinceQuestStart)
        .With("vip_points_collected", vipPointsCollected)
        .With("vip_level", vipLevel)
        .Send();
}

void CorvaneAnalyticsManager::RecordQuestTimeExpired(std::string_view questId, std::string_view questState, int numberOfCompletedQuestItems,
                                                     std::int64_t elapsedTimeMinutes) {
    Event("questTimeExpired")
        .With("questId", questId)
        .With("questState", questState)
        .With("questNumberOfCompletedItems", numberOfCompletedQuestItems)
        .With("questMinutesSinceStart", elapsedTimeMinutes)
        .Send();
}

void CorvaneAnalyticsManager::RecordJourneyLocationCompletion(std::string_view seasonId, std::string_view mapId, int index) {
    Event("journey_location_completion")
        .With("journey_event_id", seasonId)
        .With("journey_map_id", mapId)
        .With("journey_location_index", index)
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordJourneyRewardsClaim(std::string_view playerDataSeasonId, std::string_view currentMapId,
                                                        const RewardTotals& rewards) {
    Event("journey_rewards_claim")
        .With("journey_event_id", playerDataSeasonId)
        .With("journey_map_id", currentMapId)
        .With(RewardParams(rewards))
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordPuzzleMilestoneCompleted(std::string_view eventId, std::string_view puzzleId,
                                                             std::string_view milestoneId) {
    Event("puzzle_milestone_completion")
        .With("puzzle_event_id", eventId)
        .With("puzzle_id", puzzleId)
        .With("puzzle_milestone_id", milestoneId)
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordPuzzleMilestoneClaimed(std::string_view eventId, std::string_view puzzleId,
                                                           std::string_view milestoneId, const RewardTotals& rewards) {
    Event("puzzle_milestone_claim")
        .With("puzzle_event_id", eventId)
        .With("puzzle_id", puzzleId)
        .With("puzzle_milestone_id", milestoneId)
        .With(RewardParams(rewards))
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordCollectionLootBoxOpen(std::string_view chestId, const List<std::string>& cardIds,
                                                          const CardCollectionProgress& progress) {
    Event("loot_box_open")
        .With("chest_id", chestId)
        .With("card_ids", Text::Join(cardIds, ","))
        .With(SharedCardCollectionParams(progress))
        .Send();
}

void CorvaneAnalyticsManager::RecordCardCollectionEventClaim(std::string_view bookId, std::string_view rewardType,
                                                             std::int64_t rewardAmount, const CardCollectionProgress& progress) {
    Event("card_collection_event_claim")
        .With("book_id", bookId)
        .With("event_reward_type", rewardType)
        .With("event_reward_amount", rewardAmount)
        .With(SharedCardCollectionParams(progress))
        .Send();
}

void CorvaneAnalyticsManager::RecordHolidayCalendarClaim(std::string_view calendarRewardsRewardItem, std::int64_t calendarRewardsAmount) {
    Event(AnalyticsNames::AE_DailyRewardsClaim)
        .With("daily_reward_id", calendarRewardsRewardItem)
        .With("daily_reward_amount", calendarRewardsAmount)
        .Send();
}

void CorvaneAnalyticsManager::RecordHolidayCalendarBonusClaim(std::string_view rewardItem, std::int64_t amount) {
    RecordHolidayCalendarClaim(rewardItem, amount);
}

void CorvaneAnalyticsManager::RecordSeasonMapUpgrade(std::string_view mapId, double totalSeasonCoinBalance, std::int64_t currentBalance,
                                                     std::string_view purchasedBuildingId, std::int64_t purchasedBuildingCost, int progress,
                                                     int seasonProgress, int starCount) {
    Event("progress_system_upgrade")
        .With("season_name", mapId)
        .With("total_season_coin_amount", totalSeasonCoinBalance)
        .With("current_coin_amount", currentBalance)
        .With("building_id", purchasedBuildingId)
        .With("building_cost", purchasedBuildingCost)
        .With("building_progress", progress)
        .With("season_building_progress", seasonProgress)
        .With("season_star_count", starCount)
        .Send();
}

}
