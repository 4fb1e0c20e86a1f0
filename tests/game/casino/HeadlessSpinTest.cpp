#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/services/SlotsState.h"
#include "tests/support/GameTest.h"
#include "tests/support/HeadlessMachine.h"

namespace Com::Velquor::Corvane {
namespace {

struct HeadlessSpinTest : GameTest {
    void SetUp() override {
        GameTest::SetUp();
        SetCoins(1'000'000'000);
        Enter();
    }
    void Enter() { screen = HeadlessMachine::Enter(GameOf("ScorchPepper")); }
    void ExpectAUsableMachine() {
        EXPECT_TRUE(IsInSync());
        ASSERT_TRUE(screen->Spin());
        EXPECT_TRUE(IsInSync());
        Play("leave");
    }

    Ref<HeadlessScreen> screen;
};

TEST_F(HeadlessSpinTest, ClientAndBackendAgreeAfterEachOfTenThousandSpins) {
    SetLevel(8); // which opens all bets
    const List<std::int64_t> multipliers = screen->baseGame->SlotsConfigVO()->MultipliersList();
    int wins = 0;
    for (int spin = 0; spin < 10'000; ++spin) {
        screen->baseGame->SetPendingPlayerBetMultiplier(multipliers[spin % multipliers.Count()]);
        ASSERT_TRUE(screen->Spin()) << spin;
        ASSERT_TRUE(IsInSync()) << spin;
        ASSERT_EQ(screen->baseGame->SlotFaceStr(), screen->baseGame->CurrentSpinData()->SlotFace) << spin;
        wins += screen->baseGame->AllWinnings() > 0;
        backend.ForgetRequests();
    }
    EXPECT_GT(wins, 500);
    EXPECT_GT(Stats()->PlayerLevel(), 8);
    Play("leave");
}

TEST_F(HeadlessSpinTest, ALateOrBrokenReplyPaysOnce) {
    for (const char* trouble : {"delay 8000", "fail lose spinV2", "fail cut spinV2", "fail damage spinV2", "fail http spinV2 2"}) {
        SCOPED_TRACE(trouble);
        const std::int64_t spent = CasinoGameModule::TotalSpent;
        backend.Command("next bigWin");
        backend.Command(trouble);
        ASSERT_TRUE(screen->Spin());
        EXPECT_GT(screen->baseGame->AllWinnings(), 0);
        EXPECT_EQ(CasinoGameModule::TotalSpent - spent, screen->baseGame->PlayerBet());
        EXPECT_TRUE(IsInSync());
        backend.Command("heal");
    }
    ForgetErrors();
    ExpectAUsableMachine();
}

TEST_F(HeadlessSpinTest, ASpinThatIsRefusedOrNeverAnsweredIsPutRightByTheRestart) {
    for (const char* trouble : {"fail 1 spinV2", "fail http spinV2 99", "fail lose spinV2 99"}) {
        SCOPED_TRACE(trouble);
        backend.Command(trouble);
        screen->baseGame->RequestSpin();
        Play("wait for primaryButton within 600s");
        backend.Command("heal");
        ForgetErrors();
        Play("wait 1s \n tap primaryButton \n wait lobby");
        EXPECT_TRUE(IsInSync());
        Enter();
    }
    ExpectAUsableMachine();
}

TEST_F(HeadlessSpinTest, AKillAtAnyMomentOfASpinLosesNothing) {
    for (int frames = 0; screen->paidSpins == 0; ++frames) {
        backend.Command("next bigWin");
        screen->baseGame->RequestSpin();
        Step(frames);
        const bool wasPaid = screen->paidSpins > 0;
        Restart();
        EXPECT_TRUE(IsInSync()) << frames;
        Enter();
        if (wasPaid) break;
    }
    ExpectAUsableMachine();
}

TEST_F(HeadlessSpinTest, AFreeGameGoesOnAfterAKill) {
    screen = HeadlessMachine::Enter(GameOf("SavannaHunt"));
    backend.Command("next freeGames");
    ASSERT_TRUE(screen->Spin());
    screen->freeGame->NewGameReadyToStart(screen->baseGame->CurrentSpinBetMultiplier());
    ASSERT_TRUE(screen->Spin(*screen->freeGame) && screen->Spin(*screen->freeGame));
    const int total = screen->freeGame->TotalNumberOfFreeSpins();

    Restart();
    ASSERT_TRUE(SlotsState::Get().HasUnfinishedGame());
    HeadlessMachine::Install(GameOf("SavannaHunt"));
    Play("resume");
    screen = HeadlessMachine::Screen();
    EXPECT_FALSE(SlotsState::Get().HasUnfinishedGame());
    screen->freeGame->SetResumeSTO(screen->resumeReply->CurrentGameSTO);
    EXPECT_EQ(screen->freeGame->CurrentNumberOfSpins(), 2);
    EXPECT_EQ(screen->freeGame->TotalNumberOfFreeSpins(), total);
    while (!screen->freeGame->IsLastSpin()) ASSERT_TRUE(screen->Spin(*screen->freeGame));
    EXPECT_EQ(CasinoGameModule::TotalSpent, 0);
    ExpectAUsableMachine();
}

TEST_F(HeadlessSpinTest, AReplyForAMachineThatWasLeftIsIgnored) {
    backend.Command("next lose");
    backend.Command("delay 2000");
    screen->baseGame->RequestSpin();
    Step(10);
    Enter();
    EXPECT_EQ(screen->paidSpins, 0);
    ExpectAUsableMachine();
}

}
}
