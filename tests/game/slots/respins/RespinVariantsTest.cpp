// Options of `BaseRespinMachineView` that MaskedRider doesn't use, tested on MaskedRider with another view.
#include "engine/core/files/Files.h"
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/ProjectFolder.h"

namespace Com::Velquor::Corvane {
namespace {

// MaskedRider with two more things that the base class of all respin machines allows: a second set of reels, which stops with the same
// symbols as the first, and two more cells above each reel for the respins. The first of these cells holds a coin.
class VariantRespinView : public MaskedRider::MaskedRiderMachineView {
public:
    void StartRespinGame() override {
        if (start) start(*this);
        else Base::StartRespinGame();
    }
    GridResult ExtraGridResult(int) const override {
        return {{13, 0, 1, 2, 3, 4, 5, 6, 7, 8}, "0@0,", {Create<BaseRespinSymbolInfo>(BaseRespinSymbolInfo{.Value = 7000})}};
    }
    using BaseRespinMachineView::grid, BaseRespinMachineView::PreStartRespinGame;

    std::function<void(VariantRespinView&)> start;
    Ref<SceneObject> spareCells;

protected:
    void PopulateIndependentReels() override {
        if (!grid.IsBuilt()) AddGrid(List<int>::Filled(5, 2), spareCells, "Spare");
        Base::PopulateIndependentReels();
    }
    WindowResult ResultOf(int) const override { return {ActiveController()->CurrentSpinIndices()}; }

    FIELDS(VariantRespinView, MaskedRider::MaskedRiderMachineView, spareCells)
};

COMPONENT(VariantRespinView)

struct RespinVariantsTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        const std::string file = ProjectFolder() + "/game/machines/respins/MaskedRider/MaskedRiderScreen.template.jsonc";
        AddTemplate("riderScreen", Files::Read(file).value());
        AddTemplate("MaskedRiderScreen", R"({"base": "riderScreen", "view": "VariantRespinView", "children": {"safeArea/machineView": {
            "children": {"spareCells": {}, "additionalReelParents0": {}}}}})");
        Enter("MaskedRider");
        view = Cast<VariantRespinView>(Machine());
    }

    void SpinToGrid() {
        Ask("noNewCoin");
        Spin();
        PlayUntil([&] { return view->IsRespinSequenceIntroCompleted() && view->IsAtRest(); });
    }

    Ref<VariantRespinView> view;
};

TEST_F(RespinVariantsTest, AChoiceCanStandBetweenTheSetUpAndTheFirstRespin) {
    Delegate<void()> choose;
    view->start = [&](VariantRespinView& machine) {
        choose = machine.Hold("the picks", {}, Waits::ForPlayer);
        machine.PreStartRespinGame();
    };
    Ask("noNewCoin lose lose");
    StartAutoSpins(3);
    PlayUntil([&] { return bool(choose); });
    StepSeconds(5);
    EXPECT_EQ(view->WaitsFor(), "the picks");
    EXPECT_EQ(replies.Count(), 1);

    choose();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 4; })) << "the respins play by themselves";
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 3);
}

TEST_F(RespinVariantsTest, GrownCellsSpinStopAndAreCollectedUntilTheRespinsEnd) {
    SpinToGrid();
    const auto held = view->ExtraGrid(0).At({0, 0}), turning = view->ExtraGrid(0).At({1, 1}), spare = view->ExtraGrid(0).At({0, 1});
    view->spareCells->SetActive(true);
    view->grid.Grow({turning, held});
    EXPECT_EQ(held->DisplayedSymbol()->GetDisplayedRespinSymbolValue(), "7K");

    Spin();
    EXPECT_TRUE(turning->IsSpinning() && !held->IsSpinning() && !spare->IsSpinning());
    turning->SetIsPaused(true);
    StepSeconds(5);
    EXPECT_EQ(view->WaitsFor(), "the reels");
    turning->SetIsPaused(false);
    ASSERT_TRUE(StepUntil([&] { return !view->IsSpinning(); }));
    EXPECT_EQ(turning->DisplayedSymbol()->Index(), 2);

    PlayUntil([] { return bool(ScriptPlayer::FindShown("respinCompleteSequence/message")); });
    EXPECT_EQ(view->CollectionTotalText()->Text(), FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64() + 7000));
    WaitIdle();
    EXPECT_EQ(view->IndependentReelsList().Count(), 15);
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
}

TEST_F(RespinVariantsTest, AnExtraWindowRestsInTheRespinsAndTheLightsFollowThem) {
    const auto isWindowTurning = [&] { return view->ReelsOf(0).All([](const auto& reel) { return reel->IsSpinning(); }); };
    SpinToGrid();
    EXPECT_EQ(view->SpunWindows().Count(), 2);
    EXPECT_EQ(view->LightsState(), MachineStates::Win);
    Spin();
    EXPECT_FALSE(isWindowTurning());
    EXPECT_EQ(view->LightsState(), MachineStates::Spin);
    WaitIdle();
    Spin();
    EXPECT_TRUE(isWindowTurning());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

}
}
