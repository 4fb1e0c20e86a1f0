#include "game/slots/blocks/Windows.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/RawImage.h"
#include "game/casino/logic/SlotEvents.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct WindowsTest : MachineFixture {
    static Ref<WindowsMachineView> View() { return Cast<WindowsMachineView>(Machine()); }

    static SymbolViews SymbolsIn(int window) {
        SymbolViews views;
        for (const auto& reel : View()->ReelsOf(window)) views.AddRange(reel->CurrentResultSymbols());
        return views;
    }
    static List<int> WindowsWithWinners() {
        return View()->SpunWindows().Where(
            [](int window) { return SymbolsIn(window).Any([](const auto& view) { return view->IsWinning(); }); });
    }
    static int TurningReels() {
        return Scene::Root().GetAllInChildren<BaseReelView>().Count([](const auto& reel) { return reel->IsSpinning(); });
    }

    // The symbols on the backend's reels at the positions of the last reply.
    List<std::string> ServerFace(int window) const {
        const JsonValue& record = replies.Last().record;
        const Server::ModePlan& mode = Plan().modes.First();
        const auto& strips = Plan().reelSets[mode.windows.reelSets.At(window, mode.reelSet)];
        List<std::string> ids;
        for (int col = 0; col < strips.Count(); ++col)
            for (const JsonValue& index :
                 record["AdditionalSpinInfoList"][window]["AdditionalSpinResults"][col]["AdditionalReelSpinResults"].Items()) {
                const std::string& id = mode.pays.symbols[strips[col][index.AsInt()]].id;
                ids.Add(record.Contains("SevenSymbolId") && id.ends_with("Seven") ? record["SevenSymbolId"].AsText() : id);
            }
        return ids;
    }
};

struct WindowsOfEachMachine : WindowsTest, testing::WithParamInterface<const char*> {};

TEST_P(WindowsOfEachMachine, EveryWindowEndsOnTheServersFace) {
    Enter(GetParam());
    for (int spin = 0; spin < 10; ++spin) {
        SetTurbo(spin % 2 == 0);
        PlayOutcome(spin % 3 == 0 ? "lose" : "smallWin");
        ASSERT_EQ(View()->ExtraWindows().Count(), Plan().modes.First().windows.count);
        for (int window = 0; window < View()->ExtraWindows().Count(); ++window)
            ASSERT_EQ(SymbolsIn(window).Select([](const auto& view) { return view->SymbolId(); }), ServerFace(window)) << "spin " << spin;
    }
}

INSTANTIATE_TEST_SUITE_P(, WindowsOfEachMachine,
                         testing::Values("ScorchPepperStack", "ScorchPepperStackMax", "TripleIngotMax", "EmberTripleMax"),
                         [](const auto& tested) { return tested.param; });

TEST_F(WindowsTest, WinsAndLinesShowOnlyInTheWindowsThatHaveThem) {
    Enter("ScorchPepperStack");
    SetTurbo(false);
    Ask("otherWindows");
    Spin();
    const auto renderer = View()->ResultsRenderer();
    ASSERT_TRUE(StepUntil([&] { return renderer->CurrentResultStep() == ResultStepEnum::HighlightAll; }));
    EXPECT_THAT(WindowsWithWinners(), testing::ElementsAre(0, 2));
    for (const auto& view : SymbolsIn(0)) EXPECT_EQ(view->SymbolImage()->GetColor().r == 1, view->IsWinning()) << "only losers are dimmed";

    ASSERT_TRUE(StepUntil([&] { return renderer->CurrentResultStep() == ResultStepEnum::MatchesWin; }));
    EXPECT_THAT(WindowsWithWinners(), testing::ElementsAre(0));
    EXPECT_TRUE(View()->OwnerSceneObject().Find("window2/lineRenderer"));
    EXPECT_TRUE(StepUntil([&] { return WindowsWithWinners() == List<int>{2}; }));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(WindowsTest, OnlyTheReelsThatAloneDecideOnAJackpotTurnOn) {
    struct Case {
        const char *title, *outcome;
        List<int> windows;
        int sideBet = 0;
    };
    for (const Case& tested :
         {Case{"EmberTripleMax", "jackpot", {0}}, Case{"TripleIngotMax", "jackpot", {0}}, Case{"ScorchPepperStack", "jackpot3", {0}},
          Case{"ScorchPepperStack", "jackpot4", {Windows::Main, 2}}, Case{"ScorchPepperStackMax", "jackpot", {0}},
          Case{"GlintTowerMax", "jackpot2", {0}, 1}, Case{"TripleIngotMax", "lose", {}}}) {
        SCOPED_TRACE(std::string(tested.title) + " " + tested.outcome);
        Enter(tested.title);
        SetTurbo(false);
        if (tested.sideBet > 0) SetSideBet(tested.sideBet);
        Ask(tested.outcome);
        Spin();
        ASSERT_TRUE(StepUntil([&] { return TurningReels() == tested.windows.Count(); }));
        for (const int window : tested.windows) EXPECT_TRUE(View()->ReelsOf(window).Last()->IsSpinning());
        EXPECT_EQ(IsHeard("windUpSound"), !tested.windows.IsEmpty());
        StepSeconds(1);
        EXPECT_EQ(TurningReels(), tested.windows.Count());
        WaitIdle();
        EXPECT_FALSE(IsHeard("windUpSound"));
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(WindowsTest, TheSpinIsPaidOnlyWhenTheLastReelOfAllHasStopped) {
    Enter("TripleIngotMax");
    Ask("secondWindow");
    Spin();
    const std::int64_t before = Stats()->RegularCurrency();
    const auto slow = View()->ReelsOf(0).First();
    slow->SetIsPaused(true);
    StepSeconds(5);
    EXPECT_EQ(TurningReels(), 1);
    EXPECT_EQ(Stats()->RegularCurrency(), before);
    slow->SetIsPaused(false);
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), before + replies.Last().won);
}

TEST_F(WindowsTest, AWindowWithoutAResultDoesNotKeepTheSpinFromEnding) {
    Enter("ScorchPepperStack");
    GameEngine::AddEventListener(
        SlotsControllerEvent::OnSpinResultReady,
        {this, [](const Ptr<IGameEvent>&) { Forge(View()->Data<WindowsSlotDataSTO>()).AdditionalSpinInfoList.Resize(2); }}, Priority::High);
    PlayOutcome("lose");
    ExpectError("no result for the extra window 2", 1);
    EXPECT_EQ(TurningReels(), 0);
}

TEST_F(WindowsTest, ASwappingReelKeepsItsViewsAndEachLooksLikeItsSymbol) {
    Enter("ScorchPepperStackMax");
    const auto reel = View()->ReelsOf(1).Last();
    const auto pictures = [&] {
        Dictionary<std::string, std::pair<Ptr<Sprite>, Ptr<Texture>>> looks;
        for (const auto& view : Scene::Root().GetAllInChildren<BaseReelSymbolComponent>(Search::IncludeInactive)) {
            const std::pair look{view->SymbolImage()->ShownSprite(), view->RenderTarget()->GetTexture()};
            if (!looks.Contains(view->SymbolId())) looks.Set(view->SymbolId(), look);
            EXPECT_TRUE(looks[view->SymbolId()] == look) << view->SymbolId();
        }
        return looks;
    };
    const auto before = pictures();
    const SymbolViews views = reel->CurrentDisplayedSymbolsList();
    PlayOutcome("allWindows");
    Spin();
    Step(8);
    for (const auto& view : views) EXPECT_TRUE(reel->CurrentDisplayedSymbolsList().Contains(view) && !view->IsAnimating());
    for (const auto& [id, look] : pictures()) EXPECT_TRUE(before[id] == look) << id;
}

class ListeningReel : public BaseReelView {
public:
    void OnPreviousReelStopped() override { ++stopsHeard; }
    int stopsHeard = 0;

    FIELDS(ListeningReel, BaseReelView)
};

COMPONENT(ListeningReel)

TEST_F(WindowsTest, OnSomeMachinesTheNextReelOfAnExtraWindowHearsOfStopsAnywhere) {
    for (const auto& [title, stops] : {std::pair<std::string, int>{"TripleIngotMax", 3}, {"ScorchPepperStackMax", 0}}) {
        AddTemplate(title + "Reel", R"({"base": "reel", "component": "ListeningReel"})");
        Enter(title);
        Ask("lose");
        Spin();
        for (const auto& reel : View()->ExtraWindows().AllReels()) reel->SetIsPaused(true);
        ASSERT_TRUE(StepUntil([] { return View()->Reels().Last()->IsStopped(); }));
        EXPECT_EQ(Cast<ListeningReel>(View()->ReelsOf(0).First())->stopsHeard, stops) << title;
        for (const auto& reel : View()->ExtraWindows().AllReels()) reel->SetIsPaused(false);
        WaitIdle();
        EXPECT_TRUE(WasLogged("] | \n")) << "what the extra windows show";
    }
}

}
}
