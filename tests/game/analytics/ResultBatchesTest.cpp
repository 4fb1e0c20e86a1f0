/*
 * Checks how finished spins and blackjack rounds are gathered into shared events instead of being
 * sent one by one. A batch goes out when it is full, when a spin of another context arrives, when
 * a jackpot falls or when a Fire method is called. RawEvents keeps the names and texts of what was
 * sent, and Take() returns the text and clears the record for the next check.
 */
#include "tests/game/analytics/AnalyticsTest.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct ResultBatchesTest : AnalyticsTest {
    ResultBatchesTest() { SetSettings({{"AnalyticsSpinResultBatchSize", "10"}, {"XPCoinsConversion", "100"}}); }

    RawEvents analytics;
    FinishedSpin spin{.gameId = "g", .gameName = GameOf("ScorchPepper"), .bet = 250, .betMultiplier = 2};
};

TEST_F(ResultBatchesTest, TenSpinsGiveOneEventWithTheirSumsAndTheLatestState) {
    spin.tournamentId = "t";
    for (int i = 1; i <= 10; ++i) {
        // Checked before each of the ten spins, so an event that comes before the tenth fails the
        // test.
        EXPECT_TRUE(analytics.names.IsEmpty());
        // Amounts are added up: wins of 1 to 10 give 55, jackpots give 10 times 100, and the total
        // win is 1055. The balance of 1010 and the bet level of 10 are those of the last spin.
        spin.win = i, spin.finalBet = 300, spin.finalWin = 2 * i, spin.jackpotWin = 100, spin.coinBalance = 1000 + i, spin.betLevel = i;
        spin.isTurboMode = i > 5;
        // Only spins 2 and 7 bring a text. Empty ones are skipped, so the result is X&Y without
        // spare separators.
        spin.extraParams = i == 2 ? "X" : i == 7 ? "Y" : "";
        analytics.RecordSpinResult(spin);
    }
    EXPECT_EQ(
        analytics.Take(),
        "spin_result game_id='g' game_name='ScorchPepperSlots' bet_multiplier=2L bet_amount=2500L final_bet_amount=3000L win_amount=55L "
        "final_win_amount=110L total_win_amount=1055L no_of_spin=10 jackpot_win_amount=1000L jackpot_win_type='' isf=False "
        "is_turbo=True battle_id='' is_auto_spin=False tournament_id='t' clan_tournament_id=null mini_tournament_team=null "
        "mini_tournament_pool_tag=null ishighroller=False is_hyper_bonus=False featureGameType=null bet_level=10L "
        "additional_bet_index=0 bingo_id=null bingo_dropped_numbers=null questId=null clanQuestId=null extra_param='X&Y' is_civt=False "
        "lobby_tag='Lobby' civt_balance=0L coin_balance=1010L days_in_game=3");

    analytics.RecordSpinResult(spin);
    analytics.FireSpinResultEvent();
    // The first call sent the one pending spin. With nothing pending, this one must not send an
    // empty event.
    analytics.FireSpinResultEvent();
    EXPECT_EQ(analytics.names.Count(), 1);
    EXPECT_THAT(analytics.Take(), HasSubstr("no_of_spin=1 "));
}

TEST_F(ResultBatchesTest, AnotherContextSendsThePendingSpinsFirst) {
    // Each entry changes one thing that a batch must have in common. An empty questId differs from
    // having none, so it counts as a change too.
    void (*const changes[])(FinishedSpin&) = {[](auto& s) { s.gameId = "other"; },
                                              [](auto& s) { s.betMultiplier = 3; },
                                              [](auto& s) { s.competitiveGameId = "b"; },
                                              [](auto& s) { s.featureGameType = "f"; },
                                              [](auto& s) { s.isHyperBonus = true; },
                                              [](auto& s) { s.miniTournamentPoolTag = "m"; },
                                              [](auto& s) { s.bingoId = "b"; },
                                              [](auto& s) { s.questId = ""; },
                                              [](auto& s) { s.clanQuestId = "q"; },
                                              [](auto& s) { s.isCIVT = true; },
                                              [](auto& s) { s.tournamentId = "t"; },
                                              [](auto& s) { s.isAutoSpin = true; },
                                              [](auto&) { CorvaneEngine::SetIsHighRoller(true); }};
    for (const auto change : changes) {
        RawEvents events;
        FinishedSpin next = spin;
        events.RecordSpinResult(next);
        events.RecordSpinResult(next);
        change(next);
        // The two equal spins go out without this one, which opens the next batch and leaves only
        // with the Fire call below.
        events.RecordSpinResult(next);
        EXPECT_THAT(events.names, ElementsAre("spin_result"));
        EXPECT_THAT(events.Take(), HasSubstr("no_of_spin=2 "));
        events.FireSpinResultEvent();
        EXPECT_THAT(events.names, ElementsAre(next.competitiveGameId.empty() ? "spin_result" : "battle_spin_result"));
    }
}

TEST_F(ResultBatchesTest, AJackpotIsSentAtOnceWithTheSpinsBeforeIt) {
    AddRows(R"({"SlotsProgressivesData": [{"Id": "pool", "JackpotType": "Grand"}]})");
    // A pool without a record is no jackpot, so this spin waits in the batch like any other.
    spin.progressiveVOId = "unknown";
    analytics.RecordSpinResult(spin);
    spin.progressiveVOId = "pool", spin.jackpotWin = 9000;
    analytics.RecordSpinResult(spin);
    // Two spins are far from the batch size of ten, so it was the jackpot that sent them.
    EXPECT_THAT(analytics.Take(), HasSubstr("no_of_spin=2 jackpot_win_amount=9000L jackpot_win_type='Grand'"));
}

TEST_F(ResultBatchesTest, ThePlayersFirstSpinIsSentAloneAndOnlyOnce) {
    Player()->PlayerStatsTO()->Level = 1;
    // Level 1 with 2 XP fits a player after a single spin: a bet of 250 divided by the
    // XPCoinsConversion of 100, with the rest dropped.
    Player()->PlayerStatsTO()->XP = 2;
    analytics.RecordSpinResult(spin);
    EXPECT_THAT(analytics.names, ElementsAre("first_spin_result"));

    // A new object remembers nothing of the first run, so the note that the first spin was sent
    // has to live outside it. The spin now just waits in a batch.
    RawEvents nextRun;
    nextRun.RecordSpinResult(spin);
    EXPECT_EQ(nextRun.Take(), "");
}

TEST_F(ResultBatchesTest, BlackjackRoundsAreListedInOneEvent) {
    SetSetting("BlackjackAnalyticsBatchSize", 2);
    analytics.RecordBlackjackResult(1000, 0, "KQ(20)", "99");
    EXPECT_EQ(analytics.Take(), "");
    analytics.RecordBlackjackResult(500, 1250, "K7(17)", "AK");
    analytics.FireBlackjackResultEvent();
    // Totals are plain sums, while each round keeps its place in the lists. The listed amounts
    // have commas for thousands, so $$ parts the rounds.
    EXPECT_EQ(analytics.Take(), "blackjack_result total_bet_amount=1500L total_win_amount=1250L batch_size=2 "
                                "blackjack_dealer_hand='KQ(20)$$K7(17)' blackjack_player_hands='99$$AK' "
                                "blackjack_each_bet='1,000$$500' blackjack_each_win='0$$1,250'");
}

TEST_F(ResultBatchesTest, WithoutItsSettingABatchHoldsTen) {
    // 19 rounds fill one batch of ten and leave nine waiting; a twentieth would send a second
    // event.
    for (int i = 0; i < 19; ++i) analytics.RecordBlackjackResult(1, 0, "", "");
    EXPECT_EQ(analytics.names.Count(), 1);
    EXPECT_THAT(analytics.Take(), HasSubstr("batch_size=10 "));
    ExpectError("BlackjackAnalyticsBatchSize");
}

}
}
