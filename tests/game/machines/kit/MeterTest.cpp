/*
 * Checks three kinds of meter: a bar that is set at once, lamps that light as a rise passes them,
 * and a ring that can run past full. Make() has to come first, since the other helpers use the
 * meter it creates.
 */
#include "game/machines/kit/meter/Meter.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct MeterTest : FrameworkTest {
    MeterTest() { UseCookedContent(); }

    void Make(const char* id) { meter = Template::Load(id)->Instantiate<Meter>(SceneObject::Create("host")); }
    Ref<SceneObject> Child(std::string_view name) const { return meter->OwnerSceneObject().Find(name); }
    Delegate<void()> Arrival() {
        return {meter.Get(), [this] { ++arrivals; }};
    }

    Ref<Meter> meter;
    int arrivals = 0;
};

TEST_F(MeterTest, ABarStaysBetweenEmptyAndFull) {
    Make("barMeter");
    // 5 of 20 fills a quarter, 30 of 20 stops at full and -1 at empty. A maximum of 0 gives an
    // empty bar instead of a division by zero.
    for (const auto& [value, maximum, fill] : {std::tuple{5.f, 20.f, 0.25f}, {30, 20, 1}, {-1, 20, 0}, {5, 0, 0}}) {
        meter->SetScale(maximum);
        meter->Show(value);
        EXPECT_EQ(Child("fill")->AnchorMax().x, fill);
        EXPECT_EQ(Child("fill")->IsActive(), fill > 0);
    }
}

TEST_F(MeterTest, LampsLightAsARiseReachesThemAndACutRiseStillReports) {
    Make("lampMeter");
    List<int> lit;
    meter->onLampLit.Add({meter.Get(), [&](int lamp) { lit.Add(lamp); }});
    meter->SetScale(9, {3, 6, 9});
    meter->Show(3);
    // The rise from 3 to 7 passes the mark at 6, so lamp 1 is reported; lamp 0 was lit by Show()
    // without a report.
    meter->Raise(7, Arrival());
    StepSeconds(0.5);
    EXPECT_THAT(lit, testing::ElementsAre(1));
    EXPECT_EQ(arrivals, 1);
    EXPECT_TRUE(Child("lamps1")->IsActive());
    EXPECT_FALSE(Child("lamps2")->IsActive());

    meter->Raise(20, Arrival());
    // Show() cuts the rise short, yet its arrival must be reported, or whoever waits for it would
    // wait forever.
    meter->Show(0);
    StepSeconds(0.5);
    EXPECT_EQ(arrivals, 2);
    EXPECT_EQ(meter->LitLamps(), 0);
}

TEST_F(MeterTest, ALapFillsTheRingBeforeItStartsAgain) {
    Make("ringMeter");
    const auto ring = Child("fill")->Get<Image>();
    meter->Show(0.8f);
    meter->Lap(0.3f, Arrival());
    StepSeconds(0.4);
    EXPECT_GT(ring->FillAmount(), 0.9f);
    StepSeconds(0.3);
    EXPECT_LT(ring->FillAmount(), 0.3f);
    EXPECT_EQ(arrivals, 0);
    StepSeconds(0.5);
    EXPECT_EQ(ring->FillAmount(), 0.3f);
    EXPECT_EQ(arrivals, 1);
}

}
}
