#include "backend/slots/SlotsService.h"
#include "backend/players/Account.h"
#include "backend/slots/PlayTally.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Text.h"
#include "tests/support/EngineTest.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Server {
namespace {

// What the machines' tests don't cover of slotsService, such as calls that the game itself never makes.
class SlotsServiceTest : public EngineTest {
protected:
    SlotsServiceTest() {
        backend.AddPlayer("p", 7);
        backend.Command("jackpot still");
        Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby");
    }

    JsonValue Send(const std::string& method, const std::string& fields = {}, const std::string& device = {},
                   const std::string& requestId = {}) {
        return JsonValue::Parse(LoneBatch{method + "/p/1/" + fields, requestId, device}.Send(backend).BatchResponses[0]);
    }
    JsonValue Spin(const std::string& row, int multiplier, const std::string& lobby = "Lobby") {
        return Send("slotsService/spinV2", Format("{0}/{1}/null/0/null/{2}/{3}", row, multiplier, ++token, lobby));
    }
    Corvane::PlayerStatsTO Stats() { return *backend.Core().Store().Find("p")->Get<Corvane::PlayerStatsTO>(); }

    TestBackend backend{CookedContent::Folder()};
    int token = 0;
};

TEST_F(SlotsServiceTest, APurchaseThatIsSentAgainIsPaidOnceAndCanBeGivenUp) {
    backend.Command("level 150");
    const std::int64_t before = Stats().RegularCurrency;
    const auto buy = [&] { return Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby", "", "purchase"); };
    const JsonValue bought = buy();
    const std::int64_t paid = Stats().RegularCurrency;
    EXPECT_LT(paid, before);
    EXPECT_EQ(buy(), bought);
    EXPECT_EQ(Stats().RegularCurrency, paid);

    // The free spins keep the bet they were bought at.
    EXPECT_EQ(Spin("SavannaHuntFree", 250)["SlotData"]["BetMultiplier"], 10);
    Send("playerService/fetchPlayer");
    EXPECT_EQ(Send("slotsService/requestResumeGame")["CurrentGameSTO"]["ResumeHyperBonus"], true);
    Send("playerService/fetchPlayer");
    Send("slotsService/cancelResumeGameSession");
    EXPECT_EQ(Send("slotsService/requestResumeGame")["ResultCode"], 2005);
}

TEST_F(SlotsServiceTest, ANewcomersFirstSpinsShowHimWhatMachinesCanDo) {
    List<double> wins; // of each paid spin without its free spins, as a multiple of the bet
    List<int> features;
    const auto play = [&](const std::string& title, int spins) {
        Send("slotsService/requestNewGameV2", title + "/null/10/Lobby");
        for (int spin = 1; spin <= spins; ++spin) {
            const JsonValue paid = Spin(title, 10)["SlotData"];
            wins.Add(paid["AccumulatedWinnings"].AsDouble() / paid["DeductedBet"].AsDouble());
            const int free = paid["NumberOfFreeSpins"].AsInt();
            if (free > 0) features.Add(spin);
            for (int left = free; left > 0;) left = Spin(title + "Free", 10)["SlotData"]["NumberOfFreeSpins"].AsInt();
        }
    };
    play("SavannaHunt", 40);
    EXPECT_GE(wins[0], 5);
    EXPECT_GE(wins[19], 15);
    EXPECT_GE(wins[39], 30);
    EXPECT_LE(features.First(), 8);

    for (const char* title : {"StripeFang", "PepperFiesta"}) {
        features.Clear();
        play(title, 8);
        EXPECT_FALSE(features.IsEmpty()) << title;
    }
}

TEST_F(SlotsServiceTest, WhoHasSpunForLongIsLentNoLuck) {
    backend.Command("set PlayerStatsTO.TotalSpinCount 5000");
    backend.Command("next lose lose");
    for (int spin = 1; spin <= 2; ++spin) Spin("SavannaHunt", 10);
    Spin("SavannaHunt", 10);
    EXPECT_THAT(backend.Command("why"), testing::Not(testing::HasSubstr("niceWin")));
}

TEST_F(SlotsServiceTest, ItDoesNotPayToKnowWhenANewcomerWins) {
    for (int spin = 1; spin < 20; ++spin) backend.Command("next lose"), Spin("SavannaHunt", 10);
    Spin("SavannaHunt", 50);
    EXPECT_THAT(backend.Command("why"), testing::HasSubstr("spin \"win\": cost 5,000"));
}

TEST_F(SlotsServiceTest, ABetIsOpenInItsRoomAndFromItsLevelOn) {
    for (const char* command : {"give Coins 900000000", "give InvitationalChips 900000"}) backend.Command(command);
    const struct {
        int level, multiplier;
        const char* rooms; // the rooms that accept this bet
    } cases[] = {{1, 50, "Lobby TEAM_MT CIVT "},  {3, 100, ""}, {4, 100, "Lobby TEAM_MT "}, {9, 500, ""}, {10, 500, "HRR TEAM_MT "},
                 {150, 10, "Lobby TEAM_MT CIVT "}};
    for (const auto& [level, multiplier, rooms] : cases) {
        backend.Command(Format("level {0}", level));
        std::string open;
        for (const char* room : {"Lobby", "HRR", "TEAM_MT", "CIVT"}) {
            backend.Command("next lose");
            if (Spin("SavannaHunt", multiplier, room)["ResultCode"] == 0) open += Format("{0} ", room);
        }
        EXPECT_EQ(open, rooms) << multiplier << " at level " << level;
    }
    ForgetErrors();
}

TEST_F(SlotsServiceTest, InvitationalPlayTouchesOnlyChips) {
    backend.Command("give InvitationalChips 50000");
    backend.Command("next win");
    Corvane::PlayerStatsTO expected = Stats();
    const JsonValue record = Spin("SavannaHunt", 10, "CIVT")["SlotData"];
    EXPECT_EQ(record["IsFromCIVT"], true);
    expected.InvitationalBalance += record["MatchesWins"].AsInt64() - 1000;
    ++expected.TotalSpinCount;
    EXPECT_EQ(ToJson(Stats()), ToJson(expected));
}

TEST_F(SlotsServiceTest, FreeSpinsThatChipsHavePaidPayNoCoins) {
    backend.Command("give InvitationalChips 50000");
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/CIVT");
    backend.Command("next freeGames");
    Spin("SavannaHunt", 10, "CIVT");
    const std::int64_t before = Stats().RegularCurrency;
    EXPECT_NE(Spin("SavannaHuntFree", 10)["ResultCode"], 0);
    EXPECT_EQ(Spin("SavannaHuntFree", 10, "CIVT")["ResultCode"], 0) << "they are still there";
    EXPECT_EQ(Stats().RegularCurrency, before);
    ForgetErrors();
}

TEST_F(SlotsServiceTest, ADeviceThatHasMissedWhatAnotherPlayedIsToldSo) {
    const auto spin = [&](const char* device, const char* row) {
        return Send("slotsService/spinV2", Format("{0}/10/null/0/null/0/Lobby", row), device)["ResultCode"].AsInt();
    };
    const auto winFreeSpins = [&] {
        backend.Command("next freeGames");
        EXPECT_EQ(spin("phone", "SavannaHunt"), 0);
        Send("playerService/fetchPlayer", "", "tablet");
    };
    winFreeSpins();
    Send("slotsService/requestNewGameV2", "ScorchPepper/null/10/Lobby", "tablet");
    EXPECT_EQ(spin("phone", "SavannaHuntFree"), 2005) << "its free spins are gone";
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby", "phone");
    for (int turn = 0; turn < 2; ++turn) {
        backend.Command("next lose");
        EXPECT_EQ(spin("tablet", "ScorchPepper"), 0);
        EXPECT_EQ(spin("phone", "SavannaHunt"), 0) << "he may bet on both in turns";
    }

    winFreeSpins();
    Send("slotsService/cancelResumeGameSession", "", "tablet");
    EXPECT_EQ(spin("phone", "SavannaHuntFree"), 2005) << "the other one has given the free spins up";
    backend.Command("set PlayerStatsTO.RegularCurrency 1");
    EXPECT_EQ(spin("phone", "SavannaHunt"), 2005) << "it has spent the coins, too";
    ForgetErrors();
}

TEST_F(SlotsServiceTest, AFreeSpinForChipsIsPlayedThoughTheirTournamentEndsMeanwhileButNoMoreOfThemAreOffered) {
    const auto isOffered = [this] { return !Send("playerService/fetchPlayer")["LastSpinSTO"].IsNull(); };
    for (const char* command : {"tournament ends 60 invitational", "give InvitationalChips 50000"}) backend.Command(command);
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/CIVT");
    backend.Command("next freeGames");
    Spin("SavannaHunt", 10, "CIVT");
    EXPECT_TRUE(isOffered());
    backend.Command("clock +61s");
    EXPECT_EQ(Spin("SavannaHuntFree", 10, "CIVT")["ResultCode"], 0);
    EXPECT_FALSE(isOffered());
    EXPECT_EQ(Send("slotsService/requestResumeGame")["ResultCode"], 2005);
    EXPECT_EQ(Spin("ScorchPepper", 10)["ResultCode"], 0);
}

TEST_F(SlotsServiceTest, AGameThatOneDeviceHasLeftIsNotLostToOneThatStandsAtAnotherMachine) {
    backend.Command("level 150");
    Send("slotsService/requestNewGameV2", "MoonLamp/null/10/Lobby", "phone");
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby", "tablet");
    ASSERT_EQ(Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby", "tablet")["ResultCode"], 0);
    EXPECT_EQ(Send("slotsService/spinV2", "MoonLamp/10/null/0/null/0/Lobby", "phone")["ResultCode"], 2005);
    EXPECT_EQ(Send("slotsService/purchaseFreeGameV2", "MoonLamp/10/0/0/null/Lobby", "phone")["ResultCode"], 2005);
    Send("playerService/fetchPlayer", "", "phone");
    EXPECT_EQ(Send("slotsService/requestResumeGame", "", "phone")["CurrentGameSTO"]["SlotConfigId"], "SavannaHunt");
}

TEST_F(SlotsServiceTest, AFeatureIsNotLostToAnotherDeviceThatStandsAtTheSameMachine) {
    backend.Command("level 150");
    const auto spin = [&](const char* row, const char* device) {
        return Send("slotsService/spinV2", Format("{0}/10/null/0/null/0/Lobby", row), device)["ResultCode"].AsInt();
    };
    for (const char* device : {"phone", "tablet"}) Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby", device);
    backend.Command("next freeGames");
    EXPECT_EQ(spin("SavannaHunt", "phone"), 0);
    EXPECT_EQ(spin("SavannaHunt", "tablet"), 2005);
    EXPECT_EQ(spin("SavannaHuntFree", "phone"), 0);

    Send("playerService/fetchPlayer", "", "tablet");
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby", "tablet");
    Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby", "tablet");
    EXPECT_EQ(spin("SavannaHunt", "phone"), 2005);
    EXPECT_EQ(spin("SavannaHuntFree", "tablet"), 0);
}

TEST_F(SlotsServiceTest, ARespinOfOneDeviceIsNotPlayedByThePaidSpinOfAnother) {
    backend.Command("level 150");
    const auto spin = [&](const char* device) {
        return Send("slotsService/spinV2", "MagmaQueen/10/null/0/null/0/Lobby", device)["ResultCode"].AsInt();
    };
    for (const char* device : {"phone", "tablet"}) Send("slotsService/requestNewGameV2", "MagmaQueen/null/10/Lobby", device);
    Send("slotsService/purchaseFreeGameV2", "MagmaQueen/10/0/0/null/Lobby", "phone");
    EXPECT_EQ(spin("tablet"), 2005);
    EXPECT_EQ(spin("phone"), 0);

    Send("playerService/fetchPlayer", "", "tablet");
    Send("slotsService/requestResumeGame", "", "tablet");
    EXPECT_EQ(spin("phone"), 2005);
    EXPECT_EQ(spin("tablet"), 0);
}

TEST_F(SlotsServiceTest, ARespinThatAnotherDeviceHasGivenUpTakesNoBet) {
    backend.Command("level 150");
    const auto enter = [&](const char* device) { Send("slotsService/requestNewGameV2", "MagmaQueen/null/10/Lobby", device); };
    const auto spin = [&] { return Send("slotsService/spinV2", "MagmaQueen/10/null/0/null/0/Lobby", "phone")["ResultCode"].AsInt(); };
    enter("phone");
    Send("slotsService/purchaseFreeGameV2", "MagmaQueen/10/0/0/null/Lobby", "phone");
    Send("playerService/fetchPlayer", "", "tablet");
    enter("tablet");
    const std::int64_t coins = Stats().RegularCurrency;
    EXPECT_EQ(spin(), 2005);
    EXPECT_EQ(Stats().RegularCurrency, coins);
    enter("phone");
    EXPECT_EQ(spin(), 0);
}

TEST_F(SlotsServiceTest, WhatAMeterGathersWithChipsIsKeptApartFromWhatItGathersWithCoins) {
    backend.Command("give InvitationalChips 50000");
    const auto open = [&](const char* lobby) {
        const JsonValue record = Send("slotsService/requestNewGameV2", Format("ThroneHeart/null/10/{0}", lobby))["SlotData"];
        return Format("{0} for {1}", record["NumOfHearts"].AsInt(), record["HeartsReward"].AsInt64());
    };
    open("CIVT");
    backend.Command("next twoHearts");
    Spin("ThroneHeart", 25, "CIVT");

    EXPECT_EQ(open("Lobby"), "0 for 0");
    backend.Command("next heart");
    Spin("ThroneHeart", 10);

    EXPECT_EQ(open("CIVT"), "2 for 4000");
    EXPECT_EQ(open("Lobby"), "1 for 800");
}

TEST_F(SlotsServiceTest, TheTallyCountsWhatASpinDoesForATask) {
    const SpinHook hook({.answer = [](Call& call, const Server::Spin& spin, JsonValue& reply) {
        const PlayTally tally(call, spin);
        std::string counted = tally.IsAt("SavannaHuntSlots") && !tally.IsAt("MoonLamp") ? "" : "elsewhere";
        for (const char* goal : {"NumberOfSpins", "Bet", "WinningSpins", "NiceWin", "BigWin", "TriggerFreeGame", "FreeSpins"})
            if (const std::int64_t count = tally.Count(goal)) counted += Format("{0} {1} ", goal, count);
        reply.Set("Counted", counted);
        reply.Set("Symbols", tally.Count(PlayGoal::SymbolCount));
    }});
    backend.Command("give InvitationalChips 50000");
    backend.Command("next lose niceWin bigWin bigWin");
    EXPECT_EQ(Spin("SavannaHunt", 10)["Counted"], "NumberOfSpins 1 Bet 1000 ");
    EXPECT_EQ(Spin("SavannaHunt", 25)["Counted"], "NumberOfSpins 1 Bet 2500 WinningSpins 1 NiceWin 1 ");
    const JsonValue big = Spin("SavannaHunt", 10);
    EXPECT_EQ(big["Counted"], "NumberOfSpins 1 Bet 1000 WinningSpins 1 NiceWin 1 BigWin 1 ");
    EXPECT_GE(big["Symbols"].AsInt64(), 2 * big["SlotData"]["SlotPayResultInfos"].Count());
    EXPECT_EQ(Spin("SavannaHunt", 10, "CIVT")["Counted"], "");

    EXPECT_TRUE(
        Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby")["Counted"].AsText().ends_with("TriggerFreeGame 1 "));
    const std::string free = Spin("SavannaHuntFree", 10)["Counted"].AsText();
    EXPECT_TRUE(free.ends_with("FreeSpins 1 ") && !free.starts_with("NumberOfSpins")) << free;
}

TEST_F(SlotsServiceTest, FreeSpinsThatHoldTheirSymbolsCountAsFreeSpins) {
    static std::int64_t freeSpins;
    freeSpins = 0;
    const PlayHook hook([](Call&, const PlayTally& tally) { freeSpins += tally.Count(PlayGoal::FreeSpins); });
    Send("slotsService/requestNewGameV2", "TaikoStack/null/10/Lobby");
    backend.Command("next freeGames");
    EXPECT_EQ(Spin("TaikoStack", 10)["SlotData"]["NumberOfFreeSpins"], 8);
    for (int spin = 0; spin < 3; ++spin) Spin("TaikoStackFree", 10);
    EXPECT_EQ(freeSpins, 3);
}

TEST_F(SlotsServiceTest, TheUsualBetFollowsWhatHeStakesButNoSingleSpin) {
    for (const char* command : {"level 60", "give Coins 90000000", "give InvitationalChips 50000"}) backend.Command(command);
    const auto usual = [&] {
        Call call(backend.Core(), backend.Core().Store().Find("p"));
        return UsualBet(call);
    };
    const auto lose = [&](int multiplier, const char* lobby) { backend.Command("next lose"), Spin("SavannaHunt", multiplier, lobby); };
    EXPECT_EQ(usual(), 0);
    lose(50, "CIVT");
    lose(10, "Lobby");
    EXPECT_EQ(usual(), 1000);
    lose(10000, "HRR");
    EXPECT_LT(usual(), 1100);
    for (int spin = 0; spin < 300; ++spin) lose(250, "Lobby");
    EXPECT_NEAR(double(usual()), 25'000, 2500);
    backend.Command("usualbet 24960");
    for (int spin = 0; spin < 40; ++spin) lose(250, "Lobby");
    EXPECT_EQ(usual(), 25'000);
    for (int spin = 0; spin < 300; ++spin) lose(10, "Lobby");
    EXPECT_NEAR(double(usual()), 1000, 100);
}

TEST_F(SlotsServiceTest, HisPrizesStayAsTheyAreWhenHeTriesALowBetForAWhile) {
    for (const char* command : {"level 60", "give Coins 90000000", "usualbet 50000"}) backend.Command(command);
    const auto betOfPrizesAfter = [&](int spins, int multiplier) {
        for (int spin = 0; spin < spins; ++spin) backend.Command("next lose"), Spin("SavannaHunt", multiplier, "Lobby");
        Call call(backend.Core(), backend.Core().Store().Find("p"));
        return UsualBetInSteps(call);
    };
    EXPECT_EQ(betOfPrizesAfter(20, 10), 50'000);
    EXPECT_EQ(betOfPrizesAfter(200, 250), 25'000) << "a lower bet that he keeps to";
}

TEST_F(SlotsServiceTest, AHookAddsToTheWinsBeforeTheyAreBookedAndFillsEveryReply) {
    const SpinHook hook(
        {.settle =
             [](Call&, Server::Spin& spin) {
                 spin.Pay(70);
                 spin.record.MysteryProgressivesWins = spin.record.IsFromCIVT ? 900 : 0;
             },
         .answer = [](Call& call, const Server::Spin&, JsonValue& reply) { reply.Set("Seen", Account(call).Stats().RegularCurrency); },
         .open = [](Call&, const Machine& machine, JsonValue& reply) { reply.Set("Seen", machine.plan.title); }});
    EXPECT_EQ(Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby")["Seen"], "SavannaHunt");
    backend.Command("give InvitationalChips 1000");
    Send("slotsService/requestNewGameV2", "SavannaHunt/null/10/CIVT");
    backend.Command("next lose");
    const JsonValue spun = Spin("SavannaHunt", 10, "CIVT");
    EXPECT_EQ(spun["SlotData"]["AccumulatedWinnings"], 970);
    EXPECT_EQ(Stats().InvitationalBalance, 70);
    EXPECT_EQ(spun["Seen"], 1'000'900);

    const JsonValue bought = Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby");
    EXPECT_EQ(bought["Seen"], Stats().RegularCurrency);
    Send("playerService/fetchPlayer");
    const JsonValue resumed = Send("slotsService/requestResumeGame");
    EXPECT_EQ(resumed["Seen"], "SavannaHunt");
    EXPECT_EQ(resumed["CurrentGameSTO"]["AccumulatedWinnings"], 70);
}

TEST_F(SlotsServiceTest, ABetThatIsNotOfferedOrCannotBePaidIsRefused) {
    backend.Command("set PlayerStatsTO.RegularCurrency 2499");
    const std::string before = backend.Command("dump");
    const struct {
        const char *method, *fields, *reason;
    } cases[] = {{"spinV2", "SavannaHunt/25/null/0/null/1/Lobby", "2500 is above the balance of 2499"},
                 {"spinV2", "SavannaHunt/10/null/0/null/1/CIVT", "1000 is above the balance of 0"},
                 {"spinV2", "SavannaHunt/11/null/0/null/1/Lobby", "no multiplier 11"},
                 {"spinV2", "SavannaHunt/10/null/9/null/1/Lobby", "no side bet 9"},
                 {"purchaseFreeGameV2", "SavannaHunt/10/0/0/null/Lobby", "above the balance of 2499"},
                 {"purchaseFreeGameV2", "SavannaHunt/10/7/0/null/Lobby", "no option 7"},
                 {"purchaseFreeGameV2", "SavannaHunt/1/0/0/null/Lobby", "no multiplier 1"}};
    for (const auto& [method, fields, reason] : cases) {
        EXPECT_THAT(Send(std::string("slotsService/") + method, fields)["ErrorMsg"].AsText(), testing::HasSubstr(reason));
        ExpectError(reason, 1);
        ForgetErrors();
    }
    EXPECT_EQ(backend.Command("dump"), before);

    // The last coin can be bet, and free spins need none.
    backend.Command("set PlayerStatsTO.RegularCurrency 1000");
    backend.Command("next freeGames");
    EXPECT_EQ(Spin("SavannaHunt", 10)["ResultCode"], 0);
    backend.Command("set PlayerStatsTO.RegularCurrency 0");
    EXPECT_EQ(Spin("SavannaHuntFree", 10)["ResultCode"], 0);
}

TEST_F(SlotsServiceTest, ARequestThatNamesNoBetRowOrOptionChangesNothing) {
    const std::string before = ToJson(Stats());
    EXPECT_EQ(Spin("SavannaHunt", -10)["ResultCode"], 1);
    EXPECT_EQ(Spin("../SavannaHunt", 10)["ResultCode"], 1);
    EXPECT_EQ(Send("slotsService/purchaseFreeGameV2", "SavannaHunt/10/2/0/null/Lobby")["ResultCode"], 1);
    EXPECT_ANY_THROW(backend.Command("next win jakpot"));
    EXPECT_EQ(ToJson(Stats()), before);
    ExpectError("slotsService/", 3);
}

}
}
