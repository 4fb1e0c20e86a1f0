// Disturbs battles at different stages, for example by a cut connection or a killed client. Afterwards each battle goes on or is settled,
// and stake and prize count once.
#include "engine/core/text/Parse.h"
#include "engine/platform/Device.h"
#include "tests/game/features/battles/BattleFixture.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

ENUM(BattleStage, Ready, Found, Loading, Spinning, Feature, Waiting, Result)
// LongCut and LongKilled last until the backend has ended the battle. With Dead, neither side is told that the sockets have broken.
// BrokenAgain cuts the connection once more while the game returns to the battle.
ENUM(BattleMishap, Cut, LongCut, Dead, Killed, LongKilled, BrokenAgain, BackendKilled, Backgrounded)

using BrokenBattle = std::pair<BattleStage, BattleMishap>;

class BrokenBattlesTest : public BattleFixture, public testing::WithParamInterface<BrokenBattle> {
protected:
    BrokenBattlesTest() {
        if (GetParam().second == BattleMishap::Dead) line.StepIn();
    }

    static void Await(const std::function<bool()>& holds) { ScriptPlayer().WaitUntil(holds, "the stage", 60); }

    void Reach(BattleStage stage) {
        using enum BattleStage;
        if (stage <= Loading) {
            Search();
            if (stage == Ready) return Await([&] { return !Hall().Battles.IsEmpty(); });
            Await([] { return bool(Battles().OpponentInfo()); });
            if (stage == Loading) Await([] { return !BattleMatchView::Current(); });
            return;
        }
        Begin();
        Ask(stage == Feature ? "freeGames" : "bigWin lose");
        if (stage == Result) return PlayToTheEnd();
        Spin();
        if (stage == Spinning) return Await([&] { return !replies.IsEmpty(); });
        if (stage == Feature) return PlayUntil([&] { return replies.Count() == 3; });
        WaitIdle();
        Spin();
        WaitIdle();
    }

    void Suffer(BattleMishap mishap) {
        using enum BattleMishap;
        if (mishap == Backgrounded) {
            const Ref<BaseSlotsMachineView> machine = Machine();
            for (const bool isPaused : {true, false}) Device::SetPaused(isPaused), StepSeconds(1);
            EXPECT_FALSE(machine) << "the game starts anew";
            return;
        }
        if (mishap == BackendKilled) {
            backend.Kill();
            StepSeconds(1);
            return backend.Start();
        }
        if (mishap == Dead) {
            line.KillSockets();
            return StepSeconds(25);
        }
        if (mishap == BrokenAgain) {
            Kill();
            Launch();
            Await([] { return Home() && Home()->OwnerSceneObject().FindChild("battleReturn"); });
            Step(2);
            return void(backend.Command("kill socket"));
        }
        if (mishap == Killed || mishap == LongKilled) Kill();
        else Play("backend refuse socket \n backend kill socket \n wait 4s");
        if (mishap == LongCut || mishap == LongKilled) {
            backend.Command("clock +4m");
            LetItEnd();
        }
        backend.Command("heal");
        if (mishap == Killed || mishap == LongKilled) Launch();
    }

    // Plays until the result is shown, whatever restarts, reloads or features come before it.
    void CarryOn() {
        for (int moves = 0; !IsShown("tapToContinueButton"); ++moves) {
            if (moves > 1000) throw ScriptFailure("No result.\n" + Text::Join(Errors(), "\n") + Text::Join(FrameLoop::Report(), "\n"));
            if (const auto machine = Machine(); machine && machine->ActiveController() && !BattleMatchView::Current())
                if (machine->IsNextButtonMode() || machine->IsAtRest()) TryTap(*machine->SpinButton());
            StepSeconds(0.25);
        }
    }

    Meddler line{backend};
};

TEST_P(BrokenBattlesTest, EndsWithTheRightBalance) {
    const auto [stage, mishap] = GetParam();
    backend.Command(stage == BattleStage::Waiting ? "battle bot stall" : "battle bot usual");
    if (mishap == BattleMishap::Dead && stage == BattleStage::Ready)
        GameEngine::AddEventListener(CompetitiveSlotsManagerEvent::OnPlayerReadyRequest, {&line, [this] { line.KillSockets(false); }});
    Reach(stage);
    backend.Command("battle bot usual");
    Suffer(mishap);
    CarryOn();

    const auto shown = [](const char* banner) { return Parse::Count(TextOf(Format("{0}/amount/label", banner))); };
    const bool isTie = IsShown("tieTransform");
    const std::int64_t payout = ServerStats().TotalBattleWins;
    if (!isTie) {
        EXPECT_EQ(shown("playerBattleBanner"), payout);
    }
    EXPECT_GE(isTie ? payout : shown("playerBattleBanner") + shown("opponentBattleBanner"), Winnings());
    LeaveResult();
    EXPECT_EQ(Coins(), StartCoins - Stake + payout);
    EXPECT_EQ(ServerStats().BattlesPlayed, 1);
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(CanTap("settingsButton") && Home()->GamesListView()->IsVisible());
    EXPECT_EQ(CorvaneEngine::GameMode(), GameMode::Battle) << "every result leads back to the battles' room";
    EXPECT_THAT(Errors(), testing::Not(testing::Contains(testing::HasSubstr("out of sync"))));
    ForgetErrors();

    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
    EXPECT_TRUE(IsInSync()) << "the next machine is an ordinary one";
}

List<BrokenBattle> BrokenBattles() {
    using enum BattleStage;
    using enum BattleMishap;
    List<BrokenBattle> cases;
    for (const BattleStage stage : {Ready, Found, Loading, Spinning, Feature, Waiting, Result})
        for (const BattleMishap mishap : {Cut, Killed}) cases.Add({stage, mishap});
    cases.AddRange({{Found, LongCut},
                    {Feature, LongCut},
                    {Waiting, LongCut},
                    {Ready, Dead},
                    {Spinning, Dead},
                    {Feature, LongKilled},
                    {Feature, BrokenAgain},
                    {Spinning, BackendKilled},
                    {Feature, Backgrounded}});
    return cases;
}

INSTANTIATE_TEST_SUITE_P(, BrokenBattlesTest, testing::ValuesIn(BrokenBattles()),
                         [](const auto& tested) { return Format("{0}_{1}", tested.param.first, tested.param.second); });

}
}
