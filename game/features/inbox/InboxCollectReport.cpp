#include "game/features/inbox/InboxCollectReport.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr struct {
    const char *type, *amount;
} RewardParameters[] = {{"reward_type", "reward_amount"},
                        {"reward_type_1", "reward_amount_1"},
                        {"reward_type_2", "reward_amount_2"},
                        {"reward_type_3", "reward_amount_3"}};

void AddWhatTheMessageIsAbout(AnalyticsData& data, const InboxMessageTO& message) {
    using enum InboxMessageTypeEnum;
    const InboxMessageTypeEnum type = message.Type();
    if (type == ClanPiggyBankBreakBonus) data.Set("clan_piggy_bank_breaker_count", message.ClanParticipationCount);

    const auto* holidays = GameEngine::FindService<IHoliday>();
    if (type >= HolidayEventPointCollection && type <= HolidayChocolateCollection && holidays && holidays->ActiveEvent())
        data.Set("holiday_event_id", holidays->ActiveEvent()->Id);

    if (!message.QuestId.empty()) data.Set("questId", message.QuestId);
    if (!message.QuestItemId.empty()) data.Set("questItemId", message.QuestItemId);
    if (!message.ClanTournamentId.empty()) data.Set("clan_tournament_id", message.ClanTournamentId);
    if (!message.ClanName.empty()) data.Set("clan_name", message.ClanName);
    if (message.ClanTournamentRank > 0) data.Set("clan_tournament_rank", message.ClanTournamentRank);
}

}

void InboxCollectReport::AddItem(const InboxRewardTO& reward) {
    rewards.Add({reward.RewardItemType, reward.Amount});
    if (reward.RewardItemType == GameSettings().RegularCurrencyId()) coins = Saturate::Add(coins, reward.Amount);
}

void InboxCollectReport::AddScratcher(const InboxRewardTO& reward) {
    rewards.Add({reward.ScratcherRewardType, reward.ScratcherRewardAmount});
    coins = Saturate::Add(coins, reward.ScratcherRewardAmount);
}

void InboxCollectReport::Send(const InboxMessageTO& message) const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;

    const auto data = Create<AnalyticsData>();
    data->Set("message_id", message.Id);
    data->Set("message_type", message.IsGiftMessage ? "FriendGift" : message.MsgType);
    data->Set("reward_amount", 0);
    data->Set("reward_type", "N/A");
    data->Set("sender_id", message.SenderId.empty() ? "system" : message.SenderId);
    for (int i = 0; i < std::min(rewards.Count(), int(std::size(RewardParameters))); ++i) {
        data->Set(RewardParameters[i].type, rewards[i].StorageItemId);
        data->Set(RewardParameters[i].amount, rewards[i].AmountToStore);
    }
    data->Set("total_coin_amount", coins);
    AddWhatTheMessageIsAbout(*data, message);
    analytics->RecordCustomEvent("inbox_message_click", data, true);
}

}
