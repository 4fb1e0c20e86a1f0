#include "framework/ui/wheel/Wheel.h"

#include "engine/animation/Animator.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct WheelTest : FrameworkTest {
    static constexpr int WedgeCount = 9;

    void SetUp() override { UseCookedContent(); }

    // Makes a wheel with the wedges "w0" to "w8", 40 degrees apart.
    void Make(std::string_view fields = "") {
        wheel = Instantiate(std::string(R"({ "base": "wheel", )").append(fields) + "}")->Get<Wheel>();
        List<Wheel::Place> places;
        for (int i = 0; i < WedgeCount; ++i) places.Add({Format("w{0}", i), float(i * 40)});
        wheel->Lay(places);
    }

    Delegate<void()> CountEnd() {
        return {this, [this] { ++ends; }};
    }

    // The wedge whose label is nearest to the pointer on the screen.
    int NearestToPointer() const {
        const Vec2 tip = wheel->OwnerSceneObject().Find("pointer")->WorldPosition();
        const List<float> away = wheel->Wedges().Select([&](const Ref<WheelWedge>& wedge) {
            const Vec2 between = wedge->OwnerSceneObject().Find("label")->WorldPosition() - tip;
            return std::hypot(between.x, between.y);
        });
        return away.IndexOf(std::ranges::min(away));
    }

    int Lit() const {
        return wheel->Wedges().FindIndex(
            [](const auto& wedge) { return wedge->OwnerSceneObject().template Get<Animator>()->GetBool("IsWinning"); });
    }

    Ref<Wheel> wheel;
    int ends = 0;
};

TEST_F(WheelTest, EveryWedgeStopsUnderThePointerWhicheverWayTheWheelCounts) {
    const std::pair<const char*, float> endsOfThreeTurnsOnto40[] = {{R"("isRotationThePlace": true, "extraTurns": -1)", -760},
                                                                    {R"("extraTurns": 1, "pointerAt": 0)", -1400},
                                                                    {R"("extraTurns": -1)", -680},
                                                                    {R"("isClockwise": false, "extraTurns": 1)", 1480},
                                                                    {R"("isClockwise": false)", 1120}};
    for (const auto& [fields, end] : endsOfThreeTurnsOnto40) {
        SCOPED_TRACE(fields);
        Make(fields);
        for (int wedge = 0; wedge < WedgeCount; ++wedge) {
            ends = 0;
            wheel->Turn(Format("w{0}", wedge), {3, 0.5f}, CountEnd());
            EXPECT_EQ(Lit(), -1);
            StepSeconds(0.6);
            EXPECT_THAT((List<int>{NearestToPointer(), wheel->UnderPointer(), Lit()}), testing::Each(wedge));
            EXPECT_EQ(ends, 1);
            EXPECT_TRUE(wedge != 1 || wheel->Angle() == end) << wheel->Angle();
        }
    }
}

TEST_F(WheelTest, ItPassesEveryWedgeOfEveryTurnAndSlowsDownWithoutTurningBack) {
    Make(R"("isClockwise": false)");
    List<int> passed;
    wheel->onWedgePassed.Add({this, [&](int wedge) { passed.Add(wedge); }});
    wheel->Turn("w2", {2, 6}, CountEnd());
    List<float> steps;
    for (float before = 0; ends == 0; before = wheel->Angle()) {
        Step();
        steps.Add(wheel->Angle() - before);
    }
    EXPECT_EQ(passed.Count(), 2 * WedgeCount + 2);
    EXPECT_EQ(passed.Last(), 2);
    EXPECT_GE(std::ranges::min(steps), 0);
    EXPECT_LT(steps[steps.Count() - 30], steps[30] / 10);
}

TEST_F(WheelTest, ADriftGoesOnUntilATurnOrASet) {
    Make();
    wheel->Drift(-20);
    StepSeconds(19);
    EXPECT_NEAR(std::remainder(wheel->Angle(), 360.f), -20, 1);
    wheel->Set("w4");
    StepSeconds(1);
    EXPECT_THAT((List<int>{NearestToPointer(), Lit()}), testing::Each(4));
}

TEST_F(WheelTest, AnUnknownWedgeIsLoggedAndEndsAtOnce) {
    Make();
    wheel->Turn("w9", {3, 5}, CountEnd());
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(wheel->IsMoving());
    ExpectError("has no wedge [w9]");
}

}
}
