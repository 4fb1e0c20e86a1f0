#include "game/machines/kit/sidebet/BoughtWindows.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SwiftPotMaxStackTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SwiftPotMaxStack");
    }

    // For each window, the cells of its symbols that pass the test.
    template <class Test> static List<List<Cell>> Cells(Test test) {
        List<List<Cell>> windows;
        for (int window = Windows::Main; window < 2; ++window) {
            List<Cell>& cells = windows.Add();
            for (const auto& reel : Cast<WindowsMachineView>(Machine())->ReelsOf(window))
                for (int row = 0; row < 3; ++row)
                    if (test(*reel, row)) cells.Add({reel->ReelNumber(), row});
        }
        return windows;
    }
    static List<List<Cell>> Stuck() {
        return Cells([](BaseReelView& reel, int row) { return bool(reel.Covers().At(row)); });
    }
    static List<List<Cell>> Pale() {
        return Cells([](BaseReelView& reel, int row) { return reel.GetSymbolView(row)->SymbolImage()->GetColor() != Color::White(); });
    }

    // The numbers of pots, from 3 to 9, for which a prize is lit.
    static List<int> Lit() {
        const List<std::string> rungs = {"three", "four", "five", "six", "seven", "eight", "nine"};
        List<int> lit;
        for (int rung = 0; rung < rungs.Count(); ++rung)
            if (Child("rungs/" + rungs[rung])->Get<Animator>()->GetBool("IsReached")) lit.Add(3 + rung);
        return lit;
    }

    List<List<Cell>> StuckOnServer(int reply) const {
        List<List<Cell>> windows = replies[reply].record["StickyMap"].Items().Select([](const JsonValue& text) {
            List<Cell> cells = Rules::CellText::Read(text.AsText());
            std::ranges::sort(cells);
            return cells;
        });
        windows.Resize(3);
        return windows;
    }

    void PlayToResultOf(int reply) {
        PlayUntil([&] { return replies.Count() == reply + 1 && Machine()->IsResultReceived() && !Machine()->IsSpinning(); });
    }
};

TEST_F(SwiftPotMaxStackTest, PotsStickInTheWindowsInPlayUntilTheFreeGameEnds) {
    SetSideBet(1);
    Ask("freeGames2");
    Spin();
    for (int reply = 1; reply <= 7; ++reply) {
        PlayToResultOf(reply);
        EXPECT_EQ(Stuck(), StuckOnServer(reply)) << "free spin " << reply;
        EXPECT_EQ(Pale().Select([](const auto& cells) { return cells.Count(); }),
                  (List<int>{9 - Stuck()[0].Count(), 9 - Stuck()[1].Count(), 0}));
    }
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("Pots:{0}", Stuck()[0].Count() + Stuck()[1].Count()));
    WaitIdle();
    EXPECT_EQ(Stuck(), List<List<Cell>>::Filled(3, {}));
    EXPECT_EQ(Pale(), List<List<Cell>>::Filled(3, {}));
}

TEST_F(SwiftPotMaxStackTest, AResumedGameHasItsLevelAndAllItsPotsAndAFullWindowWinsTheGrand) {
    SetSideBet(2);
    Ask("fullWindow");
    Spin();
    PlayToResultOf(2);
    RestartAndResume();
    PlayUntil([&] { return Machine()->IsSpinning(); });
    EXPECT_EQ(Stuck(), StuckOnServer(2));
    EXPECT_THAT(Lit(), testing::Contains(Stuck()[1].Count()));
    const auto selector = Machine()->OwnerSceneObject().GetInChildren<SideBetLadder>();
    EXPECT_EQ(selector->CurrentBetIndex(), 2);
    EXPECT_FALSE(selector->Buttons().First()->BetButton()->Interactable());

    PlayToResultOf(7);
    const std::string wonBefore = Machine()->WinNumberText()->Text();
    StepSeconds(1);
    EXPECT_EQ(Machine()->WinNumberText()->Text(), wonBefore) << "the full window is looked at first";
    EXPECT_EQ(Cells([](BaseReelView& reel, int row) { return reel.IsSymbolHighlighted(row); }), StuckOnServer(7));
    EXPECT_EQ(Stuck()[1].Count(), 9);
    EXPECT_THAT(Lit(), testing::Contains(9));
    EXPECT_EQ(replies.Last().record["ProgressiveVoId"], "SwiftPotMaxStackGrand");
    WaitIdle();
    EXPECT_TRUE(Lit().IsEmpty());
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), 3000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotMaxStackTest, AFreeSpinWithoutAPayLeavesTheLightsIdleWhateverWasWonBefore) {
    Ask("noMorePots");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsResultReceived(); });
    Forge(Machine()->Data()).AccumulatedWinnings = 1000;
    PlayToResultOf(1);
    EXPECT_EQ(Cast<LitMachineView>(Machine())->LightsState(), MachineStates::Idle);
}

TEST_F(SwiftPotMaxStackTest, ALightThatIsSwitchedOffCanBeLeftOut) {
    for (const auto reach : {Lights::Reach::All, Lights::Reach::OnlyActive}) {
        const auto lamp = Instantiate(R"({"active": false, "Animator": {"on": {"Idle": "pulse", "Spin": "pulse", "Win": "pulse"}}})");
        Lights lights;
        lights.Add({lamp->Get<Animator>()}, Lights::StateNames, reach);
        lights.Show(MachineStates::Win);
        EXPECT_EQ(lamp->Get<Animator>()->GetBool("Win"), reach == Lights::Reach::All);
    }
}

}
}
