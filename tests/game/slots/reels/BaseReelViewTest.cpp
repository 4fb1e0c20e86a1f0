#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/reels/BaseReelAnticipationView.h"
#include "tests/support/FrameworkTest.h"

extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t), void (*)(const volatile void*))
    __attribute__((weak));

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::Le;
using testing::Pointwise;

constexpr int ReelCount = 3, Rows = 3;
// Each letter is a symbol. S is the scatter. W is on no reel, and only covers other symbols.
constexpr const char* Strip = "ABCDABSCDDBACABDCCAB";

struct ReplacingLogic : BaseGameLogicController {
    using BaseGameLogicController::BaseGameLogicController;
    void Replace(Shown& shown) const override {
        if (rules) rules(shown);
    }
    std::function<void(Shown&)> rules;
};

// A machine with only the functions that reels call.
class BareReelsMachine : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return true; }
    bool IsPossibleToHitFreeGame(int, int) const override { return true; }
    void PlayReelStopSound(Ref<BaseReelView>, const std::string& soundId) override { sounds.Add(soundId); }
    void OnReelStopped(Ref<BaseReelView> reel) override {
        stops.Add(reel->ReelNumber());
        stopFrames.Add(Clock::Frame());
        if (const auto next = Reels().At(reel->ReelNumber() + 1)) next->OnPreviousReelStopped();
    }

    using BaseSlotsMachineView::ForceStop;

    List<int> stops;
    List<std::int64_t> stopFrames;
    List<std::string> sounds;

protected:
    void OnComponentReady() override {}
    void OnComponentDestroyed() override {}
};

struct BaseReelViewTest : FrameworkTest {
    BaseReelViewTest() { UseCookedContent(); }

    void Build(const char* mode = "Autonomous", std::string_view strip = Strip, int disappearBuffer = 40) {
        JsonValue rows = JsonValue::Parse(Format(R"({{
            "SlotsConfig": [{{"Id": "Bare", "MinBet": 1, "Reels": "bare0&bare1&bare2", "Rows": "3&3&3", "ReelSets": "bareSet", "DynamicReels": true,
                             "ScatterSymbols": "S", "PayTableId": "barePays", "ReelsSpinMode": "{0}", "ReelsStopIntervalMS": 500}}],
            "SlotReelSets": [{{"Id": "bareSet"}}], "SlotsPayTables": [{{"Id": "barePays"}}] }})",
                                                 mode));
        for (const char* id : {"A", "B", "C", "D", "S", "W"})
            rows.Ensure("SlotsSymbol").Add(JsonValue::Object({{"Id", id}, {"ReelSymbolAssetId", "symbol"}, {"SpriteAssetId", "coin"}}));
        for (int i = 0; i < int(strip.size()); ++i) {
            const std::string_view id = strip.substr(i, 1);
            rows.Ensure("SlotReelsPositions")
                .Add(JsonValue::Object({{"Id", "bare" + ToText(i)}, {"SetId", "bareSet"}, {"Reels", JsonValue::Array({id, id, id})}}));
        }
        for (int i = 0; i < ReelCount; ++i)
            rows.Ensure("SlotReel")
                .Add(JsonValue::Parse(Format(R"({{"Id": "bare{0}", "Symbols": "A&B&C&D&S&W", "ConstantSpinTimeMS": {1},
                "AccelerationTimeMS": 200, "StartingSpeedPercent": 0.1, "ConstantSpeedPercent": 0.62, "ReelMinSpinSpeed": 131, "ReelMaxSpinSpeed": 131,
                "BouncePercent": 0.1, "BounceDownTimeMS": 70, "BounceUpTimeMS": 170, "SymbolDisappearBuffer": {2}}})",
                                             i, 180 * (i + 1), disappearBuffer)));
        AddRows(rows.ToText());

        logic = Create<ReplacingLogic>("Bare", false, false, 1, 1);
        logic->Init();
        machine = SceneObject::Create("machine")->Add<BareReelsMachine>();
        machine->SetActiveController(logic);
        for (int i = 0; i < ReelCount; ++i) reels.Add(Template::Load("reel")->Instantiate<BaseReelView>(&machine->OwnerSceneObject()));
        machine->SetReels(reels);
        for (int i = 0; i < ReelCount; ++i) reels[i]->Populate(i, logic->SlotsConfigVO()->ReelsVOs()[i], machine, 0);
        reels[0]->IncrementPoolInstances(GameEngine::GetVO<SlotSymbolVO>("W"), 9); // all that a test needs, so that it can count them
    }

    void Spin() {
        machine->stops.Clear(), machine->stopFrames.Clear();
        for (const auto& reel : reels) reel->Spin();
    }
    void Answer(const List<int>& stops, std::string_view soundId = {}) {
        const auto reply = Create<BaseSlotDataSTO>();
        reply->ReelsSetId = "bareSet";
        reply->ResultIndices = stops;
        logic->OnSpinResultReceived(reply);
        for (int i = 0; i < ReelCount; ++i) reels[i]->SetSpinResult(stops[i], logic->CurrentReelsSymbols()[i], 0, soundId);
    }
    bool Lands() {
        return StepUntil([&] { return machine->stops.Count() == ReelCount; }, 5);
    }

    static std::string Face(const Ref<BaseReelView>& reel) {
        std::string face;
        for (int row = 0; row < Rows; ++row) face += reel->GetSymbolView(row)->SymbolId();
        return face;
    }
    void ExpectRestOn(const List<int>& stops, std::string_view strip = Strip) {
        for (int i = 0; i < ReelCount; ++i) {
            const SymbolViews& views = reels[i]->CurrentDisplayedSymbolsList();
            ASSERT_EQ(views.Count(), Rows + 2);
            for (int row = 0; row < Rows; ++row) {
                const auto view = reels[i]->GetSymbolView(row);
                EXPECT_EQ(view, views[row + 1]);
                EXPECT_EQ(view->SymbolId(), strip.substr((stops[i] + row) % strip.size(), 1));
                EXPECT_EQ(view->ResultIndex(), row);
                EXPECT_EQ(view->RectTransform()->AnchoredPosition().y, 315 - 210 * row);
            }
        }
    }
    static int Idle(const char* id) { return GameEngine::ObjectPoolManager()->NumberOfAvailableObjectsInPool(id); }

    Ptr<ReplacingLogic> logic;
    Ref<BareReelsMachine> machine;
    ReelViews reels;
};

TEST_F(BaseReelViewTest, RestsOnItsStartWithTheStripsEndAbove) {
    Build();
    ExpectRestOn({0, 0, 0});
    EXPECT_EQ(reels[0]->CurrentDisplayedSymbolsList()[0]->Index(), 19);
    EXPECT_EQ(reels[0]->GetImageWorldRect(0).Center(), Vec2(0, 2.1f));
}

struct Landing {
    const char *name, *mode, *strip;
    int disappearBuffer;
};
struct ReelLandingTest : BaseReelViewTest, testing::WithParamInterface<Landing> {};

TEST_P(ReelLandingTest, IsExactAndFromLeftToRightWheneverTheResultComes) {
    const auto [name, mode, strip, disappearBuffer] = GetParam();
    const int length = int(std::string_view(strip).size());
    Build(mode, strip, disappearBuffer);
    for (int wait = 0; wait < 40; ++wait) {
        SCOPED_TRACE(wait);
        const List<int> stops{wait % length, (wait * 7 + 3) % length, (length * 40 - 1 - wait) % length};
        Spin();
        Step(wait);
        ASSERT_TRUE(machine->stops.IsEmpty());
        Answer(stops);
        ASSERT_TRUE(Lands());
        if (length > 8) {
            EXPECT_THAT(machine->stops, ElementsAre(0, 1, 2));
        }
        ExpectRestOn(stops, strip);
    }
}

INSTANTIATE_TEST_SUITE_P(, ReelLandingTest,
                         testing::Values(Landing{"Autonomous", "Autonomous", Strip, 40}, Landing{"Sequential", "Sequential", Strip, 0},
                                         Landing{"DeepBuffer", "Autonomous", Strip, 215}, Landing{"ShortStrip", "Autonomous", "AB", 40}),
                         [](const auto& info) { return info.param.name; });

TEST_F(BaseReelViewTest, OnlyALateResultChangesTheBudget) {
    Build("Sequential"); // the second reel is to turn for 15 frames, and the third for 30
    Spin();
    Step(2);
    Answer({1, 2, 3});
    EXPECT_EQ(reels[2]->RemainingSpinFrames(), 28);
    ASSERT_TRUE(Lands());

    Spin();
    Step(27);
    Answer({1, 2, 3});
    EXPECT_EQ(reels[1]->RemainingSpinFrames(), 13);
    EXPECT_EQ(reels[2]->RemainingSpinFrames(), 16);
}

TEST_F(BaseReelViewTest, AForcedStopCutsExtraTimeAndItsSound) {
    Build();
    Spin();
    Step(3);
    Answer({4, 19, 11}, "bell");
    reels[2]->SetSpinResult(11, {}, 20'000, "bell");
    reels[2]->SetIsDramaticAnticipation(true);
    for (int i = 0; i < ReelCount; ++i) reels[i]->ForceStop(2 * i, i > 0);
    EXPECT_EQ(reels[2]->RemainingSpinFrames(), 22);
    EXPECT_FALSE(reels[2]->IsDramaticAnticipation());
    ASSERT_TRUE(Lands());
    EXPECT_THAT(machine->stops, ElementsAre(0, 1, 2));
    EXPECT_THAT(machine->sounds, ElementsAre("bell", "", ""));
    ExpectRestOn({4, 19, 11});
}

TEST_F(BaseReelViewTest, AStopKeepsNoReelTurningLonger) {
    Build();
    const auto landings = [&](bool isTurbo, int press) {
        Spin();
        const std::int64_t start = Clock::Frame();
        Answer({4, 19, 11});
        if (isTurbo) machine->ForceStop(reels);
        Step(press);
        machine->ForceStop(reels);
        EXPECT_TRUE(Lands());
        ExpectRestOn({4, 19, 11});
        return machine->stopFrames.Select([&](std::int64_t frame) { return int(frame - start); });
    };
    for (const bool isTurbo : {false, true}) {
        const List<int> unpressed = landings(isTurbo, 100);
        for (int press = 1; press < unpressed.Last(); ++press)
            EXPECT_THAT(landings(isTurbo, press), Pointwise(Le(), unpressed)) << press << (isTurbo ? " in turbo" : "");
    }
}

TEST_F(BaseReelViewTest, NewSymbolsOnASpinningReelDoNotSpoilItsLanding) {
    Build();
    Spin();
    Answer({5, 6, 7});
    Step(25);
    for (const auto& reel : reels) reel->SetReelDisplayedSymbols(12);
    ASSERT_TRUE(Lands());
    ExpectRestOn({5, 6, 7});
}

TEST_F(BaseReelViewTest, AReelOfAnotherHeightTakesOverInMidSpinWithoutAJerk) {
    Build();
    for (const int rows : {2, 5}) {
        SCOPED_TRACE(rows);
        const std::string text = Format(R"({{"base": "reel", "size": [222, {0}], "numberOfDisplayedSymbols": {1}}})", 210 * rows, rows);
        const auto heir = Template::Parse("heir", text)->Instantiate<BaseReelView>(&machine->OwnerSceneObject());
        heir->Populate(0, reels[0]->ReelVO(), machine, 12);
        Spin();
        Step(4);
        heir->TakeOver(*reels[0]);
        EXPECT_EQ(heir->RemainingSpinFrames(), reels[0]->RemainingSpinFrames());
        int shared = 0;
        for (const auto& old : reels[0]->CurrentDisplayedSymbolsList())
            for (const auto& view : heir->CurrentDisplayedSymbolsList()) {
                const float distance = view->OwnerSceneObject().WorldPosition().y - old->OwnerSceneObject().WorldPosition().y;
                if (std::abs(distance) > 0.01f) continue;
                EXPECT_EQ(view->SymbolId(), old->SymbolId());
                ++shared;
            }
        EXPECT_GE(shared, std::min(rows, Rows));

        Answer({5, 6, 7});
        heir->SetSpinResult(8, {});
        ASSERT_TRUE(StepUntil([&] { return heir->IsStopped(); }, 5));
        for (int row = 0; row < rows; ++row) EXPECT_EQ(heir->GetSymbolView(row)->SymbolId(), std::string(1, Strip[8 + row]));
        ASSERT_TRUE(StepUntil([&] { return reels.All([](const auto& reel) { return reel->IsStopped(); }); }, 5));
    }
}

TEST_F(BaseReelViewTest, PauseHoldsAReelAndCancelRestsItWithoutAReport) {
    Build();
    Spin();
    Answer({5, 6, 7});
    reels[0]->SetIsPaused(true);
    Step(12);
    reels[1]->SetIsDramaticAnticipation(true);
    reels[1]->CancelSpin();
    EXPECT_FALSE(reels[1]->IsDramaticAnticipation()) << "it would play the drama in the next spin";
    StepSeconds(4);
    EXPECT_THAT(machine->stops, ElementsAre(2));
    EXPECT_EQ(reels[1]->GetSymbolView(0)->RectTransform()->AnchoredPosition().y, 315);
    reels[0]->SetIsPaused(false);
    StepSeconds(3);
    EXPECT_THAT(machine->stops, ElementsAre(2, 0));
}

TEST_F(BaseReelViewTest, SymbolsMeltIntoASmearAndAreSharpHoweverTheirReelComesToRest) {
    Build();
    const auto sharpness = [&] { return reels[0]->Transform()->Find("maskedSymbolsContainer")->Get<CanvasGroup>()->Alpha(); };
    const std::function<void()> ends[] = {[&] { reels[0]->SetIsPaused(true); }, [&] { reels[0]->CancelSpin(); },
                                          [&] {
                                              Answer({0, 0, 0});
                                              Lands();
                                          }};
    for (const auto& end : ends) {
        for (const auto& reel : reels) reel->CancelSpin();
        Spin();
        Step(10);
        EXPECT_EQ(sharpness(), 0);
        end();
        EXPECT_EQ(sharpness(), 1);
    }
}

TEST_F(BaseReelViewTest, TheNeighboursOfTheWindowShowOnlyWhileTheirReelTurns) {
    Build();
    const auto shown = [&] {
        std::string places;
        for (const auto& view : reels[0]->CurrentDisplayedSymbolsList())
            places += view->OwnerSceneObject().GetInParent<CanvasGroup>()->Alpha() > 0 ? view->SymbolId() : "-";
        return places;
    };
    EXPECT_EQ(shown(), "-ABC-");
    reels[0]->SwapSymbol(0, "W");
    EXPECT_EQ(shown(), "-ABC-");
    Spin();
    Step();
    EXPECT_EQ(shown().find('-'), std::string::npos);
    reels[0]->CancelSpin();
    EXPECT_EQ(std::ranges::count(shown(), '-'), 2);
    Spin();
    Answer({4, 4, 4});
    ASSERT_TRUE(Lands());
    EXPECT_EQ(shown(), "-ABS-");
}

TEST_F(BaseReelViewTest, ReplacedSymbolsRollInAndSwapsCountTheBuffer) {
    Build();
    logic->rules = [](Shown& shown) { shown.At({1, 2}, "W"); };
    Spin();
    Answer({0, 0, 0});
    ASSERT_TRUE(Lands());
    EXPECT_EQ(Face(reels[0]) + Face(reels[1]), "ABCABW");

    const auto swapped = reels[0]->SwapSymbol(1, "W", true);
    EXPECT_EQ(swapped, reels[0]->GetSymbolView(0));
    reels[0]->SwapSymbol(0, "S", true);
    EXPECT_EQ(Face(reels[0]), "WBC");
    EXPECT_EQ(reels[0]->GetFirstResultSymbolIndex("B"), 2);
    EXPECT_FALSE(reels[0]->SwapSymbol(5, "W"));
}

TEST_F(BaseReelViewTest, ARuleByIdHoldsForPassingSymbolsAndForSwapsButOneByPlaceNotForSwaps) {
    Build();
    logic->rules = [](Shown& shown) {
        shown.Symbol("A", "W");
        shown.Reel(2, "D");
    };
    Spin();
    Answer({0, 0, 0});
    std::string entered;
    ASSERT_TRUE(StepUntil([&] {
        entered += reels[1]->CurrentDisplayedSymbolsList().First()->SymbolId();
        return machine->stops.Count() == ReelCount;
    }));
    EXPECT_THAT(entered, testing::AllOf(testing::HasSubstr("W"), testing::Not(testing::HasSubstr("A"))));
    EXPECT_EQ(Face(reels[0]) + Face(reels[2]), "WBCDDD");
    reels[2]->SwapSymbol(1, "B", true);
    reels[2]->SwapSymbol(2, "A", true);
    EXPECT_EQ(Face(reels[2]), "BWD");
}

TEST_F(BaseReelViewTest, AStickyMapAnswersItsNewCoversInOrderAndMatchingReleasesTheOthers) {
    Build();
    const int idle = Idle("W");
    const StickyMap map(reels);
    const auto first = map.Stick("2~0&0~1&7~0&1~9&x", "W");
    EXPECT_THAT(first, ElementsAre(map.At({0, 1}), map.At({2, 0})));
    const auto second = map.Stick("0@1,1@2,", "W");
    EXPECT_THAT(second, ElementsAre(map.At({1, 2})));

    const auto third = map.Match({{{0, 1}, "W"}, {{1, 2}, "S"}});
    EXPECT_THAT(third, ElementsAre(map.At({1, 2})));
    EXPECT_EQ(map.At({0, 1}), first[0]);
    EXPECT_EQ(Face(reels[0]) + Face(reels[1]) + Face(reels[2]), "AWCABSABC");

    int arrivals = 0;
    map.Walk(1, {machine.Get(), [&] { ++arrivals; }});
    StepSeconds(1);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Rules::CellText::Write(map.Cells()), "0~2");
    map.Release();
    EXPECT_EQ(Idle("W"), idle);
}

TEST_F(BaseReelViewTest, CoversOutlastSpinsWalkAndGoBackToTheirPool) {
    Build();
    const int idle = Idle("W");
    Layer& covers = reels[1]->Covers();
    covers.Stick({{0, 1}, {1, 0}, {1, 2}}, "W");
    Spin();
    Answer({0, 0, 0});
    ASSERT_TRUE(Lands());
    EXPECT_EQ(Face(reels[1]), "WBW");
    reels[1]->HighlightSymbol(0);
    EXPECT_TRUE(covers.At(0)->IsHighlighted());

    int walks = 0;
    covers.Walk(1, {this, [&] { ++walks; }});
    StepSeconds(1);
    EXPECT_EQ(Face(reels[1]), "AWC");
    EXPECT_EQ(covers.At(1)->RectTransform()->AnchoredPosition().y, 105);
    covers.Walk(1, {this, [&] { ++walks; }});
    covers.Release();
    EXPECT_EQ(walks, 2);
    EXPECT_EQ(Idle("W"), idle);
    EXPECT_FALSE(reels[0]->GetViewFromThePool("W")->IsHighlighted());
}

TEST_F(BaseReelViewTest, CoversThatTurnAwayStayInSightUntilTheirReelTurns) {
    Build();
    const int idle = Idle("W");
    const StickyMap map(reels);
    const auto wild = map.Stick("1@2,", "W").First();
    map.TurnAway();
    EXPECT_TRUE(map.Cells().IsEmpty());
    EXPECT_EQ(Face(reels[1]), "ABW");
    EXPECT_EQ(reels[1]->GetSymbolView(2), wild); // not a new view, which would lack the text on the old one
    Spin();
    Answer({0, 0, 0});
    ASSERT_TRUE(Lands());
    EXPECT_EQ(Face(reels[1]), "ABC");
    EXPECT_EQ(Idle("W"), idle);
}

TEST_F(BaseReelViewTest, AnEmptyPoolGrowsAndOnlyAnUnknownSymbolFails) {
    Build();
    for (int left = Idle("W") + 2; left > 0; --left) ASSERT_TRUE(reels[0]->GetViewFromThePool("W"));
    EXPECT_FALSE(reels[0]->GetViewFromThePool("nothing"));
    ExpectError("Unknown slot symbol [nothing]");
}

TEST_F(BaseReelViewTest, ASharedAnimationRunsUntilItsLastViewStops) {
    Build();
    const auto animation = machine->GetOffScreenAnimationSceneObject("A");
    EXPECT_FALSE(animation->IsActive());
    reels[0]->GetSymbolView(0)->ToggleAnimation(true);
    reels[1]->ToggleAllSymbolsAnimations(false);
    EXPECT_TRUE(animation->IsActive());
    reels[0]->Spin();
    EXPECT_FALSE(animation->IsActive());
}

TEST_F(BaseReelViewTest, TheStockAnticipationTakesAnotherDrawingOrder) {
    Build();
    const auto anticipation = reels[0]->Transform()->GetInChildren<BaseReelAnticipationView>(Search::IncludeInactive);
    EXPECT_EQ(anticipation->CanvasSortingOrder(), DrawingOrder::Anticipation);
    anticipation->SetCanvasSortingOrder(DrawingOrder::AboveReels);
    EXPECT_EQ(reels[0]->Transform()->Find("vfxParent")->Get<Canvas>()->SortingOrder(), DrawingOrder::AboveReels);
}

TEST_F(BaseReelViewTest, AnticipationDimsTheOthersButForTheirLandedScatters) {
    Build();
    Spin();
    Answer({5, 0, 0});
    reels[1]->SetIsDramaticAnticipation(true);
    ASSERT_TRUE(StepUntil([&] { return reels[0]->IsStopped(); }));
    const auto isShown = [&](int reel, const char* look) { return reels[reel]->Transform()->Find(look)->IsActiveInHierarchy(); };
    const auto isLifted = [&](int row) {
        return bool(reels[0]->GetSymbolView(row)->RectTransform()->GetInParent<BaseReelAnticipationView>());
    };
    EXPECT_TRUE(isShown(1, "vfxParent") && isShown(0, "dimmer") && !isShown(1, "dimmer"));
    EXPECT_TRUE(isLifted(1) && !isLifted(0));

    ASSERT_TRUE(Lands());
    machine->UnDimAllReels();
    StepSeconds(0.5);
    EXPECT_FALSE(isShown(1, "vfxParent") || isShown(0, "dimmer") || isLifted(1));
    ExpectRestOn({5, 0, 0});
}

TEST_F(BaseReelViewTest, TurningTakesNoMemory) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "allocations are counted through the sanitizer";
    static thread_local int allocations = 0;
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
    Build();
    Spin();
    StepSeconds(3);
    allocations = 0;
    StepSeconds(3);
    EXPECT_EQ(allocations, 0);
}

}
}
