#include "engine/core/JsonValue.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

namespace {

// "True" if the player is a high roller, else "False". The events about a hyper bonus need a text here, not a flag.
std::string HighRollerText() { return ToText(CorvaneEngine::IsHighRoller()); }

void RemoveSecrets(JsonValue& json) {
    if (json.IsArray())
        for (JsonValue& item : json.Items()) RemoveSecrets(item);
    if (!json.IsObject()) return;
    json.Remove("PlayerSecret");
    for (JsonValue::Member& member : json.Members()) RemoveSecrets(member.value);
}

// Removes the player's secret from his data. If the text can't be parsed, returns nothing of it.
AnalyticsValue WithoutSecret(std::string_view playerJson) {
    try {
        JsonValue player = JsonValue::Parse(playerJson);
        RemoveSecrets(player);
        return player.ToText();
    } catch (const JsonError&) {
        return {};
    }
}

}

void CorvaneAnalyticsManager::RecordSpinLootDrop(std::string_view gameId, CasinoGamesEnum gameEnum, std::int64_t betLevel,
                                                 std::string_view rewardType, std::int64_t rewardAmount, OptionalText collectionEventId,
                                                 OptionalText holidayEventId, bool isPrestige) {
    Event("spin_loot_drop")
        .With("game_id", gameId)
        .WithGame(gameEnum)
        .With("bet_level", betLevel)
        .With("reward_type", rewardType)
        .With("reward_amount", rewardAmount)
        .With("holiday_event_id", holidayEventId)
        .With("event_id", collectionEventId)
        .With("is_prestige", isPrestige)
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordFeatureGameSelection(std::string_view gameId, CasinoGamesEnum gameEnum, int currentTriggerCount,
                                                         std::string_view featureGameType, bool playFeature) {
    Event("feature_game_selection")
        .With("game_id", gameId)
        .WithGame(gameEnum)
        .With("current_trigger_count", currentTriggerCount)
        .With("featureGameType", featureGameType)
        .With("playFeatureGame", playFeature)
        .Send();
}

void CorvaneAnalyticsManager::RecordAutoSpinSelection(std::string_view gameId, CasinoGamesEnum gameEnum, int numberOfSpins,
                                                      std::int64_t bet, std::int64_t betLevel, std::int64_t betMultiplier) {
    Event("auto_spin_selection")
        .With("game_id", gameId)
        .WithGame(gameEnum)
        .With("auto_spin_count", numberOfSpins)
        .With("bet_amount", bet)
        .With("bet_level", betLevel)
        .With("bet_multiplier", betMultiplier)
        .Send();
}

void CorvaneAnalyticsManager::RecordResumeGameInvoked(std::string_view gameId, CasinoGamesEnum gameEnum) {
    Event("resume_game_invoked").With("game_id", gameId).WithGame(gameEnum).Send();
}

void CorvaneAnalyticsManager::RecordHyperBonusClick(CasinoGamesEnum casinoGameEnum) {
    Event("hyper_bonus_click").WithGame(casinoGameEnum).With("ishighroller", HighRollerText()).Send();
}

void CorvaneAnalyticsManager::RecordHyperBonusCancel(CasinoGamesEnum casinoGameEnum) {
    Event("hyper_bonus_cancel").WithGame(casinoGameEnum).With("ishighroller", HighRollerText()).Send();
}

void CorvaneAnalyticsManager::RecordHyperBonusPurchase(CasinoGamesEnum casinoGameEnum, std::string_view gameId, int spins,
                                                       std::int64_t cost, std::int64_t betMultiplier, std::int64_t betLevel,
                                                       OptionalText miniTournamentPoolTag, OptionalText bingoId, OptionalText questId,
                                                       OptionalText clanQuestId) {
    Event("hyper_bonus_purchase")
        .WithGame(casinoGameEnum)
        .With("game_id", gameId)
        .With("no_of_spin", spins)
        .With("cost", cost)
        .With("bet_multiplier", betMultiplier)
        .With("bet_level", betLevel)
        .With("ishighroller", HighRollerText())
        .With("mini_tournament_pool_tag", miniTournamentPoolTag)
        .With("bingo_id", bingoId)
        .With("questId", questId)
        .With("clanQuestId", clanQuestId)
        .Send();
}

void CorvaneAnalyticsManager::RecordOutOfSyncSpin(const OutOfSyncSpin& spin) {
    Event("out_of_sync_spin_event")
        .With("game_id", spin.gameId)
        .With("game_name", spin.gameName)
        .With("server_spin_win", spin.serverWins)
        .With("client_spin_wins", spin.clientWins)
        .With("battle_id", spin.battleId)
        .With("bet_level", spin.betLevel)
        .With("ishighroller", spin.isHighRoller)
        .With("server_sto", spin.serverSlotData)
        .With("client_slot_face", spin.clientSlotFace)
        .Send();
}

void CorvaneAnalyticsManager::RecordSyncStateError(CasinoGamesEnum gameEnum, std::int64_t serverCoins, std::int64_t clientCoins,
                                                   std::int64_t serverXP, std::int64_t clientXP, OptionalText battleId, bool isHighRoller,
                                                   std::string_view serverPlayerTO, std::string_view clientPlayerTO) {
    Event("sync_state_error_event")
        .WithGame(gameEnum)
        .With("server_coins", serverCoins)
        .With("client_coins", clientCoins)
        .With("server_xp", serverXP)
        .With("client_xp", clientXP)
        .With("battle_id", battleId)
        .With("ishighroller", isHighRoller)
        .With("server_player_to", WithoutSecret(serverPlayerTO))
        .With("client_player_to", WithoutSecret(clientPlayerTO))
        .Send();
}

void CorvaneAnalyticsManager::RecordNotEnoughPopupAction(std::string_view action) {
    Event("not_enough_credit").With("buy_credit_popup", action).Send();
}

void CorvaneAnalyticsManager::RecordLowCoinPromoPopupAction(std::string_view action) {
    Event("low_coin_promo_popup").With("buy_credit_popup", action).Send();
}

void CorvaneAnalyticsManager::RecordeLevelUpEvent(int level, OptionalText rewardType1, std::int64_t rewardAmount1, OptionalText rewardType2,
                                                  std::int64_t rewardAmount2) {
    Event(AnalyticsNames::AE_PlayerLevelUp)
        .With("level", level)
        .With("reward_type_1", rewardType1)
        .With("reward_amount_1", rewardAmount1)
        .With("reward_type_2", rewardType2)
        .With("reward_amount_2", rewardAmount2)
        .Send();
}

void CorvaneAnalyticsManager::RecordBingoRewardClaim(std::string_view bingoId, std::string_view wonLineIndices,
                                                     std::string_view wonLineNumbers, std::string_view ranking,
                                                     std::string_view rewardType) {
    Event("bingo_reward_claim_event")
        .With("bingo_id", bingoId)
        .With("bingo_won_line_indices", wonLineIndices)
        .With("bingo_won_line_numbers", wonLineNumbers)
        .With("bingo_won_reward_tier", ranking)
        .With("bingo_reward_type", rewardType)
        .Send();
}

void CorvaneAnalyticsManager::RecordScratcherClaim(const ScratcherSummary& scratcher, OptionalText winSource, std::int64_t rewardAmount) {
    Event("scratcher_claim")
        .With("scratcherType", scratcher.scratcherType)
        .With("scratcherWinType", scratcher.winType)
        .With("scratcherId", scratcher.id)
        .With("scratcherWinSource", winSource)
        .With("reward_amount", rewardAmount)
        .SendAndLog();
}

}
