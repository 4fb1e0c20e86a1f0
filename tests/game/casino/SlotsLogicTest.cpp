#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/features/battles/BattlesContract.h"
#include "tests/game/casino/TinyMachine.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using Event = SlotsControllerEvent;

struct CountingBattle : Object, IBattles {
    void OpenBattleBetPopup(CasinoGamesEnum) override {}
    int HighestBetLevel() const override { return 1; }
    bool HasUnfinishedCompetitiveGame() const override { return false; }
    CasinoGamesEnum Game() const override { return GameOf("CaravanTrove"); }
    bool IsFatalError() const override { return false; }
    int RemainingSpins() const override { return spins; }
    int BetLevel() const override { return 1; }
    std::int64_t LastTotalAdditionalWins() const override { return 30; }
    bool IsConnected() const override { return true; }
    bool IsConnectedToGame() const override { return true; }
    bool CanSpin() const override { return true; }
    void OnResultRendered() override {}
    void OnBaseGameSpin() override { --spins; }
    void OnFreeOrBonusGameSpin(int, int) override {}
    void OnSpinMessage(const JsonValue&, std::int64_t) override {}
    void OnSpinRefused() override {}
    void OnSpinPay(std::int64_t amount) override { won += amount; }
    void OnFreeGameStarted(int) override {}
    void OnFreeGameEnded() override {}
    void OnBonusGameStarted(int) override {}
    void OnBonusGameEnded() override {}
    void Destroy() override {}

    int spins = 1;
    std::int64_t won = 0;
};

struct SlotsLogicTest : GameTest {
    void SetUp() override {
        AddRows(TinyMachineRows);
        GameTest::SetUp();
        base = Made<BaseGameLogicController>("Tiny", true);
        free = Made<BaseFreeGameLogicController>(base, "Tiny", false);
        bonus = Made<BaseBonusGameLogicController>(free, "Tiny", false);
        coins = Stats()->RegularCurrency();
        for (const char* name : {Event::OnBetDeducted, Event::OnStartSpinRequestSuccess, Event::OnLastSpinWinsPaid,
                                 Event::OnProgressivesWon, Event::OnFatalError, Event::OnTournamentRankUp,
                                 SlotsCombinationEvent::OnSlotCombination, BaseSlotGameEvent::OnFreeGameMatchTriggered})
            GameEngine::AddEventListener(name, {this, &SlotsLogicTest::Hear});
    }
    void TearDown() override {
        bonus = nullptr, free = nullptr, base = nullptr;
        GameTest::TearDown();
    }

    template <class Logic, class... A> static Ptr<Logic> Made(A... arguments) {
        const auto logic = Create<Logic>(arguments..., true, 1, 1000);
        logic->Init();
        return logic;
    }
    static Ptr<BaseSlotDataSTO> Reply(std::string_view fields) {
        return FromJson<BaseSlotDataSTO>(Format(R"({{"ReelsSetId": "tinySet", {0}}})", fields));
    }
    static SlotPayResults Land(BaseSlotsLogicController& logic, std::string_view fields = R"("ResultIndices": [0, 0, 0])") {
        logic.OnSpinResultReceived(Reply(fields));
        return logic.ProcessResult();
    }
    void Hear(const ICountEvent& event) {
        heard.Add(Format("{0} {1}", event.EventType().substr(event.EventType().find(".On") + 3), event.Count()));
    }
    std::int64_t Gain() const { return Stats()->RegularCurrency() - coins; }

    Ptr<BaseGameLogicController> base;
    Ptr<BaseFreeGameLogicController> free;
    Ptr<BaseBonusGameLogicController> bonus;
    std::int64_t coins = 0;
    List<std::string> heard;
};

TEST_F(SlotsLogicTest, ASpinTakesThePendingBetAndPaysEveryKindOfWinOnce) {
    SetLevel(20); // so that no level-up pays coins meanwhile
    coins = Stats()->RegularCurrency();
    CasinoGameModule::TotalSpent = CasinoGameModule::TotalEarned = 0;
    base->SetPendingPlayerBetMultiplier(5);
    EXPECT_EQ(base->PlayerBet(), 1000);
    base->RequestSpin();
    EXPECT_EQ(Gain(), -5000);

    const SlotPayResults wins = Land(*base, R"("MatchesWins": 1700, "TotalAdditionalPay": 300, "NumberOfFreeSpins": 8,
        "ProgressivesWins": 7000, "ProgressiveVoId": "tinyGrand", "MysteryProgressivesWins": 1000, "MysteryProgressiveVoId": "unknown",
        "SlotPayResultInfos": [{"PayEntryVOId": "twoA", "FinalPay": 500, "MatchCount": 2, "WaysPositions": "0~1&1~1&1~0"},
                               {"PayEntryVOId": "threeA", "FinalPay": 1200, "MatchCount": 3, "LineVOId": "tinyLine2",
                                "WinningSymbolsIds": ["tinyA", "tinyW"]}])");
    EXPECT_EQ(Gain(), 5000);
    EXPECT_EQ(base->CurrentSpinWinMultiplier(), 2);
    EXPECT_EQ(CasinoGameModule::TotalSpent, 5000);
    EXPECT_EQ(CasinoGameModule::TotalEarned, 9000) << "without the mystery jackpot";
    EXPECT_THAT(heard, ElementsAre("BetDeducted 5000", "StartSpinRequestSuccess 0", "SlotCombination 2", "SlotCombination 3",
                                   "FreeGameMatchTriggered 0", "LastSpinWinsPaid 1700", "ProgressivesWon 7000", "ProgressivesWon 1000"));
    EXPECT_THAT(wins[0]->ScatterPositionsDic[1], ElementsAre(1, 0));
    EXPECT_EQ(wins[1]->LineVO->Id, "tinyLine2");
    EXPECT_EQ(wins[1]->WinningSymbolsIDsString(), "tinyA tinyW ");
}

TEST_F(SlotsLogicTest, AMismatchIsReportedAndEndsPlayOnlyWhenTheSettingSaysSo) {
    const char* wrong =
        R"("ResultIndices": [0, 0, 0], "MatchesWins": 1500, "SlotPayResultInfos": [{"PayEntryVOId": "twoA", "FinalPay": 500},
                           {"PayEntryVOId": "unknown", "FinalPay": 1000}])";
    SetSetting("AllowSlotsSpinOosPopup", false);
    Land(*base, wrong);
    EXPECT_EQ(Gain(), 500);
    EXPECT_FALSE(base->IsFatalGameError());
    ExpectError("has no pay entry", 1);
    ExpectError("Server[1,500] Client[500]", 1);

    SetSetting("AllowSlotsSpinOosPopup", true);
    Land(*base, wrong);
    ForgetErrors();
    EXPECT_EQ(heard.Last(), "FatalError 0");
    base->RequestSpin();
    EXPECT_TRUE(Land(*base, wrong).IsEmpty());
    EXPECT_EQ(Gain(), 1000) << "neither a bet nor a win after it";
}

TEST_F(SlotsLogicTest, TheGridWrapsWhateverIndicesAReplyHas) {
    EXPECT_EQ(base->NumberOfWildsInAllReels(), 0);
    EXPECT_FALSE(base->GetCurrentResultSymbol(0, 0));

    Land(*base, R"("ResultIndices": [3, -2, 9])");
    EXPECT_EQ(base->SlotFaceStr(), "tinyS~tinyA&tinyS~tinyW&tinyW~tinyW");
    EXPECT_EQ(base->NumberOfWildsInAllReels(), 3);
    EXPECT_EQ(base->NumberOfScattersInPreceedingReels(1, false), 1);
    EXPECT_EQ(base->NumberOfScattersInPreceedingReels(1, true), 2);

    Land(*base, R"("ResultIndices": [1])");
    EXPECT_TRUE(base->GetCurrentResultSymbol(2, 1));

    EXPECT_FALSE(base->GetCurrentResultSymbol(0, 2));
    EXPECT_FALSE(base->GetCurrentResultSymbol(3, 0));
    ExpectError("Invalid symbol index", 2);
    Play("wait for primaryButton \n tap primaryButton \n wait lobby");
    EXPECT_FALSE(CanTap("primaryButton")) << "one popup, which restarts the game";
}

struct RuledLogic : BaseGameLogicController {
    using BaseGameLogicController::BaseGameLogicController;
    void Replace(Shown& shown) const override { rules(shown); }
    std::string Face() const { return Text::Replace(SlotFaceStr(), "tiny", ""); }

    std::function<void(Shown&)> rules = [](Shown&) {};
};

TEST_F(SlotsLogicTest, RulesReplaceSymbolsByIdAndByPlace) {
    struct Entry {
        std::string Id, Location;
    };
    const std::pair<void (*)(Shown&), const char*> cases[] = {
        {[](Shown&) {}, "A~B&B~A&W~A"},
        {[](Shown& it) { it.Symbol("tinyA", "tinyW"); }, "W~B&B~W&W~W"},
        {[](Shown& it) {
             it.Symbols({"tinyA", "tinyW"}, "tinyB");
         },
         "B~B&B~B&B~B"},
        {[](Shown& it) { it.Cells("0@1,2@1,", "tinyW"); }, "A~W&B~A&W~W"},
        {[](Shown& it) { it.Reel(1, "tinyW"); }, "A~B&W~W&W~A"},
        {[](Shown& it) {
             it.Entries(List{Create<Entry>(Entry{"tinyW", "0~0"}), Create<Entry>(Entry{"tinyB", "0~0"})});
         },
         "B~B&B~A&W~A"},
        {[](Shown& it) { it.Symbol("tinyA", ""), it.Symbol("tinyB", "unknown"); }, "A~B&B~A&W~A"},
    };
    const auto logic = Made<RuledLogic>("Tiny", true);
    Land(*logic, R"("ResultIndices": [0, 0, 1])");
    for (const auto& [rules, face] : cases) {
        logic->rules = rules;
        EXPECT_EQ(logic->Face(), face);
    }
}

TEST_F(SlotsLogicTest, ARuleMayAskAboutTheGridAndFollowsNewIndices) {
    const auto logic = Made<RuledLogic>("Tiny", true);
    logic->rules = [&](Shown& shown) {
        if (!shown.IsForScatters() && logic->NumberOfWildsInLastSpin(shown.Col()) > 0) shown.Reel(shown.Col(), "tinyW");
    };
    Land(*logic, R"("ResultIndices": [2, 0, 1])");
    EXPECT_EQ(logic->NumberOfWildsInAllReels(), 4);
    EXPECT_EQ(logic->NumberOfScattersInAllReels(), 1);
    logic->PopulateNewSpinIndices({0, 0, 1});
    EXPECT_EQ(logic->Face(), "A~B&B~A&W~W");
}

TEST_F(SlotsLogicTest, FreeSpinsCostNothingGrowWithExtraSpinsAndLeadToTheBonusGame) {
    Land(*base, R"("NumberOfFreeSpins": 1, "AccumulatedWinnings": 700)");
    free->NewGameReadyToStart(5);
    EXPECT_TRUE(free->IsFirstSpin());
    EXPECT_EQ(free->AccumulatedWinnings(), 700);
    free->RequestSpin();
    Land(*free, R"("NumberOfExtraFreeSpins": 1, "AccumulatedWinnings": 900)");
    EXPECT_FALSE(free->IsLastSpin());
    free->RequestSpin();
    Land(*free, R"("NumberOfBonusSpins": 1)");
    EXPECT_TRUE(free->IsLastSpin());
    free->RequestSpin();
    EXPECT_EQ(free->CurrentNumberOfSpins(), 2);

    bonus->NewGameReadyToStart();
    EXPECT_EQ(bonus->PlayerBet(), 5000);
    const auto a = bonus->GetSlotSymbolFromSymbolVOId("tinyA");
    a->Convert();
    EXPECT_TRUE(bonus->IsWildSymbol(a->SymbolVO(), 0, 0));
    bonus->RequestSpin();
    bonus->RequestSpin();
    bonus->GameEnded();
    EXPECT_FALSE(a->IsConverted());
    EXPECT_EQ(heard.Count([](const std::string& name) { return name.starts_with("StartSpin"); }), 3);
    EXPECT_EQ(Gain(), 0);

    EXPECT_GT(base->FreeSpinsToCome(), 0);
    base->OnBackToStandardGame();
    EXPECT_EQ(base->FreeSpinsToCome(), 0);
}

TEST_F(SlotsLogicTest, AResumedFreeGameGoesOnCounting) {
    free->SetResumeSTO(Reply(R"("CurrentSpin": 4, "NumberOfFreeSpins": 6)"));
    EXPECT_EQ(free->CurrentNumberOfSpins(), 4);
    EXPECT_EQ(free->TotalNumberOfFreeSpins(), 10);
    EXPECT_EQ(free->CurrentSpinData()->ResultIndices.Count(), 3);
    EXPECT_TRUE(free->HasValidCurrentSpinIndices());
}

TEST_F(SlotsLogicTest, AMachineMayLackASettingOfOthersButNotAskForOneThatNoneHas) {
    EXPECT_EQ(base->OwnSetting("MooseSymbolId"), "");
    EXPECT_EQ(base->OwnSetting("MoseSymbolId"), "");
    ExpectError("No machine has a setting [MoseSymbolId].", 1);
}

TEST_F(SlotsLogicTest, ABattleNeverTouchesTheBalance) {
    const auto battle = Create<CountingBattle>();
    GameEngine::GameServicesManager()->UnregisterService<IBattles>(false);
    GameEngine::RegisterService<IBattles>(battle);
    base->SetCompetitiveGameId("battle");
    base->RequestSpin();
    Land(*base, R"("MatchesWins": 500, "SlotPayResultInfos": [{"PayEntryVOId": "twoA", "FinalPay": 500}])");
    EXPECT_EQ(battle->won, 530);
    battle->spins = 1;
    base->RequestSpin();
    Land(*base, R"("TotalAdditionalPay": 30)");
    EXPECT_EQ(battle->won, 560) << "what both the record and the battle tell is paid once";
    EXPECT_EQ(Gain(), 0);
    base->RequestSpin();
    ExpectError("Player is out of competitive spins.", 1);
}

TEST_F(SlotsLogicTest, OnlyABetterTournamentRankIsTaken) {
    for (const int rank : {7, 9, -1, 3}) base->SetTournamentRank(rank);
    EXPECT_THAT(heard, ElementsAre("TournamentRankUp 7", "TournamentRankUp 3"));
}

}
}
