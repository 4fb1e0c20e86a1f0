/*
 * Gathers spin and blackjack results into batches and reports each batch as one analytics event. A
 * finished spin is merged into the pending spinResults, which goes out when the context changes, a
 * jackpot type is present, it is the first spin, or enough spins are in. Blackjack rounds stay
 * separate in blackjackResults and are summed only when sent. Both Fire methods empty their member
 * before they build the event.
 */
#include "engine/core/values/Saturate.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsEvent.h"
#include "game/analytics/ResultBatches.h"
#include "game/casino/config/SlotPayRecords.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr int DefaultBatchSize = 10;

// The setting is read anew at each check, so a changed value also applies to a batch already
// begun. If reading it throws a std::exception, that is logged and the size is 10, so the result
// is still recorded.
int BatchSize(std::string_view setting) {
    try {
        return GameSettings().Get<SettingKind::Int>(setting);
    } catch (const std::exception& error) {
        GameEngine::LogError(error);
        return DefaultBatchSize;
    }
}

// Whether the player has just made his first bet: he is on level 1 and has exactly the XP for this bet.
bool IsFirstSpin(std::int64_t bet) {
    const auto player = CorvaneEngine::PlayerStats();
    // The stats must already include the XP of this bet. With a bet of 500 and a conversion of
    // 100, the XP must be 5. The stored flag rules out a second match once a first spin has been
    // reported.
    return player->PlayerLevel() == 1 && player->XP() == Saturate::ToLong(float(bet) / GameSettings().XPCoinsConversion()) &&
           !GameEngine::LocalPlayerDataManager()->GetBool(CorvaneAnalyticsManager::FirstSpinKey);
}

// An unknown id gives an empty text, which ShouldFireSpinResultPostCombine takes as no jackpot.
std::string JackpotTypeOf(const std::string& progressiveId) {
    const auto row = RowNamed<SlotsProgressivesDataVO>(progressiveId);
    return row ? row->JackpotType : "";
}

}

void CorvaneAnalyticsManager::RecordSpinResult(const FinishedSpin& spin) {
    SpinResultAnalyticsTO next{.Spins = spin,
                               .JackpotType = JackpotTypeOf(spin.progressiveVOId),
                               .IsFirstSpin = IsFirstSpin(spin.bet),
                               .LobbyTag = std::string(NameOf(LobbyTypeEnumHelpers::ToLobbyTypeEnum(CorvaneEngine::GameMode())))};
    // The pending batch must go out before the merge if its context differs, as one event carries
    // only one game, battle, lobby and so on.
    if (ShouldFireSpinResultPreCombine(next)) FireSpinResultEvent();
    // The new spin takes in the pending ones and then replaces them. If the line above has just
    // sent a batch, spinResults is null and a fresh object is made for this spin alone.
    if (spinResults) next.Absorb(*spinResults);
    else spinResults = Create<SpinResultAnalyticsTO>();
    *spinResults = std::move(next);
    if (ShouldFireSpinResultPostCombine()) FireSpinResultEvent();
}

bool CorvaneAnalyticsManager::ShouldFireSpinResultPreCombine(const SpinResultAnalyticsTO& next) const {
    return spinResults && !spinResults->HasContextOf(next);
}

// With a batch size of 10, a batch whose NoOfSpin is 9 waits and one with 10 is sent. A first spin
// or a jackpot doesn't wait for the count.
bool CorvaneAnalyticsManager::ShouldFireSpinResultPostCombine() const {
    return spinResults && (spinResults->IsFirstSpin || !spinResults->JackpotType.empty() ||
                           spinResults->NoOfSpin >= BatchSize("AnalyticsSpinResultBatchSize"));
}

void CorvaneAnalyticsManager::FireSpinResultEvent() {
    // Taking the batch out first leaves spinResults null, so the next spin starts a new batch even
    // if something below throws.
    const auto batch = std::exchange(spinResults, nullptr);
    if (!batch) return;
    const FinishedSpin& spins = batch->Spins;
    if (batch->IsFirstSpin) GameEngine::LocalPlayerDataManager()->SetBool(FirstSpinKey, true);
    // The first spin takes precedence: one played in a battle is still named first_spin_result.
    Event(batch->IsFirstSpin                ? "first_spin_result"
          : spins.competitiveGameId.empty() ? "spin_result"
                                            : "battle_spin_result")
        .With("game_id", spins.gameId)
        .WithGame(spins.gameName)
        .With("bet_multiplier", spins.betMultiplier)
        .With("bet_amount", spins.bet)
        .With("final_bet_amount", spins.finalBet)
        .With("win_amount", spins.win)
        .With("final_win_amount", spins.finalWin)
        .With("total_win_amount", batch->TotalWin())
        .With("no_of_spin", batch->NoOfSpin)
        .With("jackpot_win_amount", spins.jackpotWin)
        .With("jackpot_win_type", batch->JackpotType)
        .With("isf", spins.isF)
        .With("is_turbo", spins.isTurboMode)
        .With("battle_id", spins.competitiveGameId)
        .With("is_auto_spin", spins.isAutoSpin)
        .With("tournament_id", spins.tournamentId)
        .With("clan_tournament_id", spins.clanTournamentId)
        .With("mini_tournament_team", spins.miniTournamentTeam)
        .With("mini_tournament_pool_tag", spins.miniTournamentPoolTag)
        .With("ishighroller", spins.isHighRoller)
        .With("is_hyper_bonus", spins.isHyperBonus)
        .With("featureGameType", spins.featureGameType)
        .With("bet_level", spins.betLevel)
        .With("additional_bet_index", spins.additionalBetIndex)
        .With("bingo_id", spins.bingoId)
        .With("bingo_dropped_numbers", spins.bingoDroppedNumbers)
        .With("questId", spins.questId)
        .With("clanQuestId", spins.clanQuestId)
        .With("extra_param", spins.extraParams)
        .With("is_civt", spins.isCIVT)
        .With("lobby_tag", batch->LobbyTag)
        .With("civt_balance", spins.civtBalance)
        .With("coin_balance", spins.coinBalance)
        .With("days_in_game", CorvaneEngine::PlayerStats()->AgeInDays())
        .Send();
}

void CorvaneAnalyticsManager::RecordBlackjackResult(std::int64_t bet, std::int64_t win, std::string_view dealerHand,
                                                    std::string_view playerHands) {
    // Matters when the setting has dropped: with 8 rounds pending and a new size of 5, those 8 go
    // out without this round.
    if (ShouldFireBlackjackResultPreCombine()) FireBlackjackResultEvent();
    // The hands are copied into strings because the batch outlives this call, and the views may
    // not.
    blackjackResults.Add(Create<BlackjackAnalyticsTO>(bet, win, std::string(dealerHand), std::string(playerHands)));
    if (ShouldFireBlackjackResultPreCombine()) FireBlackjackResultEvent();
}

bool CorvaneAnalyticsManager::ShouldFireBlackjackResultPreCombine() const {
    return !blackjackResults.IsEmpty() && blackjackResults.Count() >= BatchSize("BlackjackAnalyticsBatchSize");
}

void CorvaneAnalyticsManager::FireBlackjackResultEvent() {
    const auto rounds = std::exchange(blackjackResults, {});
    if (rounds.IsEmpty()) return;
    std::int64_t bets = 0, wins = 0;
    for (const auto& round : rounds) {
        bets = Saturate::Add(bets, round->Bet);
        wins = Saturate::Add(wins, round->Win);
    }
    // All the lists run over the same rounds in the same order, so their nth entries belong
    // together. Bets of 500 and 1500 become 500$$1,500; a comma could not separate amounts that
    // contain commas themselves.
    const auto each = [&](auto textOf) { return Text::Join(rounds.Select(textOf), "$$"); };
    Event("blackjack_result")
        .With("total_bet_amount", bets)
        .With("total_win_amount", wins)
        .With("batch_size", rounds.Count())
        .With("blackjack_dealer_hand", each([](const auto& round) { return round->DealerHand; }))
        .With("blackjack_player_hands", each([](const auto& round) { return round->PlayerHands; }))
        .With("blackjack_each_bet", each([](const auto& round) { return IntegerExtensions::FormatWithCommas(round->Bet); }))
        .With("blackjack_each_win", each([](const auto& round) { return IntegerExtensions::FormatWithCommas(round->Win); }))
        .Send();
}

}
