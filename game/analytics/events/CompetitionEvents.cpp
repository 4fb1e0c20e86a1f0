#include "engine/core/values/Saturate.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

namespace {

AnalyticsData ClanIdentity(const ClanSummary& clan) {
    return {{"clan_id", clan.clanId}, {"clan_name", clan.clanName}, {"clan_level", clan.level}};
}

AnalyticsData GeneralClanInfo(const std::optional<ClanSummary>& clan) {
    if (!clan) return {};
    AnalyticsData info = ClanIdentity(*clan);
    if (clan->admins && !clan->admins->IsEmpty()) info.Set("clan_admin", clan->admins->First());
    info.Set("clan_xp", clan->xp);
    info.Set("clan_auto_accept", clan->autoAccept);
    info.Set("clan_member_count", clan->membersCount);
    return info;
}

}

void CorvaneAnalyticsManager::RecordCreateClan(const ClanSummary& clan, std::int64_t coinCost) {
    Event("clan_creation")
        .With("clan_creation_gem_cost", coinCost)
        .With("clan_admin", CorvaneEngine::PlayerId())
        .With(ClanIdentity(clan))
        .With("clan_creation_unix_time", ServerTime::UtcNow().UnixMilliseconds() / 1000)
        .With("clan_auto_accept", clan.autoAccept)
        .Send();
}

void CorvaneAnalyticsManager::RecordClanApplication(std::string_view applyToClanId, std::string_view applyToClanName) {
    Event("clan_application").With("clan_apply_to_clan_id", applyToClanId).With("clan_apply_to_clan_name", applyToClanName).Send();
}

void CorvaneAnalyticsManager::RecordClanAcceptJoin(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId) {
    RecordClanTargetPlayerAction(clan, "clan_join_accept", targetPlayerId);
}

void CorvaneAnalyticsManager::RecordClanRejectJoin(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId) {
    RecordClanTargetPlayerAction(clan, "clan_join_reject", targetPlayerId);
}

void CorvaneAnalyticsManager::RecordClanKickPlayer(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId) {
    RecordClanTargetPlayerAction(clan, "clan_kick_player", targetPlayerId);
}

void CorvaneAnalyticsManager::RecordClanPromotePlayer(const std::optional<ClanSummary>& clan, std::string_view playerIdToPromote) {
    RecordClanTargetPlayerAction(clan, "clan_promote_player", playerIdToPromote);
}

void CorvaneAnalyticsManager::RecordClanDemotePlayer(const std::optional<ClanSummary>& clan, std::string_view playerIdToDemote) {
    RecordClanTargetPlayerAction(clan, "clan_demote_player", playerIdToDemote);
}

void CorvaneAnalyticsManager::RecordClanTargetPlayerAction(const std::optional<ClanSummary>& clan, std::string_view eventType,
                                                           std::string_view targetPlayerId) {
    Event(eventType).With(GeneralClanInfo(clan)).With("clan_target_player_id", targetPlayerId).Send();
}

void CorvaneAnalyticsManager::RecordClanLeave(const std::optional<ClanSummary>& clan) {
    Event("clan_leave").With(GeneralClanInfo(clan)).Send();
}

void CorvaneAnalyticsManager::RecordClanSetAutoAccept(const std::optional<ClanSummary>& clan, bool autoAccept) {
    Event("clan_set_auto_accept").With(GeneralClanInfo(clan)).With("clan_auto_accept", autoAccept).Send();
}

void CorvaneAnalyticsManager::RecordCreateRevShare(const ClanSummary& clan, std::string_view productStoreName, float purchasePrice,
                                                   std::int64_t purchaseCoinAmount, float sharePercent, std::int64_t shareAmount,
                                                   bool shared) {
    Event("clan_revenue_share")
        .With(ClanIdentity(clan))
        .With("clan_purchase_contributor", CorvaneEngine::PlayerId())
        .With("clan_purchase_product", productStoreName)
        .With("clan_purchase_price", purchasePrice)
        .With("clan_purchase_coin_amount", purchaseCoinAmount)
        .With("clan_purchase_share_percentage", sharePercent)
        .With("clan_purchase_share_amount", shareAmount)
        .With("clan_member_count", clan.membersCount)
        .With("clan_purchase_total_share_amount", Saturate::Multiply(shareAmount, std::max(clan.membersCount, 1) - 1))
        .With("approve_share", ToText(shared))
        .Send();
}

void CorvaneAnalyticsManager::RecordCIVTEntry(std::string_view id, std::string_view action, std::string_view price) {
    Event("in_game_popup_shown").With("popup_id", id).With("button_clicked", action).With("price", price).Send();
}

void CorvaneAnalyticsManager::RecordInvitationRedeemed(std::string_view code, bool redeemStatus) {
    Event("invitation_redeem").With("redeemed_code", code).With("redeem_status", redeemStatus).Send();
}

void CorvaneAnalyticsManager::RecordBattleMatchMaking(std::string_view battleId, CasinoGamesEnum selectedGame, std::int64_t betChoice,
                                                      bool isFBProfile, std::int64_t totalBattles, std::int64_t rank, int winRatio,
                                                      int matchMakingSeconds) {
    Event("battle_match_making")
        .With("battle_id", battleId)
        .WithGame(selectedGame)
        .With("battle_is_fb_profile", isFBProfile)
        .With("battle_bet_choice", betChoice)
        .With("battle_total_battles", totalBattles)
        .With("battle_rank", rank)
        .With("battle_win_ratio", winRatio)
        .With("battle_match_making_time_sec", matchMakingSeconds)
        .Send();
}

void CorvaneAnalyticsManager::RecordBattleEnd(std::string_view battleId, std::string_view selectedGameEnum, std::int64_t betChoice,
                                              std::string_view winLossTie, std::int64_t totalWin, std::int64_t playerBalance,
                                              bool isAbandoned, std::int64_t timeSinceSpinsEnded) {
    Event("battle_end")
        .With("battle_id", battleId)
        .With("game_name", selectedGameEnum)
        .With("battle_bet_choice", betChoice)
        .With("battle_end_result", winLossTie)
        .With("battle_total_win", totalWin)
        .With("battle_end_player_balance", playerBalance)
        .With("battle_time_since_spins_ended", timeSinceSpinsEnded)
        .With("battle_is_abandoned", isAbandoned)
        .Send();
}

void CorvaneAnalyticsManager::RecordBattleRedeem(std::int64_t redeemAmount) {
    Event("battle_redeem").With("battle_redeem_amount", redeemAmount).Send();
}

void CorvaneAnalyticsManager::RecordBattleDisconnected(std::string_view battleId, bool isWinning, std::string_view source) {
    Event("battle_disconnected")
        .With("battle_id", battleId)
        .With("battle_winning_losing", GetWinLossTieString(false, isWinning))
        .With("battle_disconnection_source", source)
        .Send();
}

void CorvaneAnalyticsManager::RecordBattleReconnected(std::string_view battleId, bool requireHardReload, bool requireSoftReload,
                                                      bool isBattleDone, std::int64_t disconnectionTime, bool isValidReconnection) {
    Event("battle_reconnected")
        .With("battle_id", battleId)
        .With("battle_require_hard_reload", requireHardReload)
        .With("battle_require_soft_reload", requireSoftReload)
        .With("battle_is_battle_done", isBattleDone)
        .With("battle_disconnection_time", disconnectionTime)
        .With("battle_is_valid_reconnection", isValidReconnection)
        .Send();
}

void CorvaneAnalyticsManager::RecordBattleSendEmote(std::string_view battleId, std::string_view emoteId) {
    Event("battle_send_emote").With("battle_id", battleId).With("battle_emote_id", emoteId).Send();
}

void CorvaneAnalyticsManager::RecordBattleViewOpponentProfile(std::string_view battleId) {
    Event("battle_view_opponent_profile").With("battle_id", battleId).Send();
}

void CorvaneAnalyticsManager::RecordBattlePlayerSpinsEnded(std::string_view battleId, std::int64_t opponentNumberOfSpins) {
    Event("battle_player_spins_ended").With("battle_id", battleId).With("battle_opponent_num_of_spins", opponentNumberOfSpins).Send();
}

void CorvaneAnalyticsManager::RecordRaidStealEvent(std::string_view playerId, std::int64_t totalReward, int betMultiplier,
                                                   std::int64_t vipLevel, std::int64_t stashCoinAmount) {
    Event("raid_steal_result")
        .With("opponent_user_id", playerId)
        .With("total_amount", totalReward)
        .With("bet_multiplier", betMultiplier)
        .With("vip_level", vipLevel)
        .With("stash_coin_amount", stashCoinAmount)
        .Send();
}

void CorvaneAnalyticsManager::RecordRaidStashEvent(std::int64_t totalReward, std::int64_t betMultiplier, std::int64_t vipLevel,
                                                   std::int64_t stashCoinAmount) {
    Event("raid_stash_result")
        .With("total_amount", totalReward)
        .With("bet_multiplier", betMultiplier)
        .With("vip_level", vipLevel)
        .With("stash_coin_amount", stashCoinAmount)
        .Send();
}

void CorvaneAnalyticsManager::RecordRaidSpinResult(std::string_view winType, std::int64_t betMultiplier, std::int64_t totalAmount,
                                                   std::int64_t stashCoinAmount) {
    Event("raid_spin_result")
        .With("win_type", winType)
        .With("bet_multiplier", betMultiplier)
        .With("total_amount", totalAmount)
        .With("stash_coin_amount", stashCoinAmount)
        .Send();
}

}
