// On the screens of the machines, every wedge that a machine file has stops under the pointer and says what the backend pays for it.
#include "engine/ui/graphics/Label.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

#include <map>

namespace Com::Velquor::Corvane {
namespace {

using Server::WedgePlan;

class EveryWedgeTest : public MachineFixture, public testing::WithParamInterface<const char*> {
protected:
    static List<std::string> TextsOf(const WheelWedge& wedge) {
        return wedge.OwnerSceneObject().GetAllInChildren<Label>().Select([](const Ref<Label>& label) { return label->Text(); });
    }

    static Ref<Wheel> WheelWith(const WedgePlan& wedge, Search search) {
        return Machine()->OwnerSceneObject().GetAllInChildren<Wheel>(search).Find([&](const auto& wheel) { return wheel->Has(wedge.id); });
    }

    // A wheel that is hidden at rest gets its wedges or their texts from its feature, which is played first.
    Ref<Wheel> Reach(const WedgePlan& wedge) {
        if (const Ref<Wheel> wheel = WheelWith(wedge, {})) return wheel;
        const int at = Plan().outcomes.FindIndex([&](const Server::Outcome& outcome) { return outcome.steps[0].wheel == wedge.names[0]; });
        const Server::Outcome& outcome = Plan().outcomes[at];
        // No further free spin may lay another wheel over it.
        const int freeSpins = outcome.in.empty() ? 0 : 20;
        Ask(outcome.after + " " + Text::Join(List<std::string>::Filled(1 + freeSpins, outcome.name), " "));
        Spin();
        WaitIdle();
        LiveSession().asked.Clear();
        StepSeconds(1);
        return WheelWith(wedge, Search::IncludeInactive);
    }

    // By where their labels are in the world.
    static const WheelWedge& NearestToPointer(const Wheel& wheel) {
        const Vec2 tip = wheel.OwnerSceneObject().Find("pointer")->WorldPosition();
        return *std::ranges::min(wheel.Wedges(), {}, [&](const Ref<WheelWedge>& wedge) {
            const Vec2 between = wedge->OwnerSceneObject().Find("label")->WorldPosition() - tip;
            return std::hypot(between.x, between.y);
        });
    }

    // The ways in which wedges say a prize.
    List<std::string> WordsFor(const Server::Step& prize) const {
        if (!prize.jackpot.empty()) return {GameEngine::GetLocalizedString(Plan().jackpots[prize.jackpot].id + "Title")};
        // A meter has the number of such a wedge's spins.
        if (prize.free > 0 && Plan().state.IsKept()) return {GameEngine::GetLocalizedString("WheelFreeSpins")};
        if (prize.free > 0) return {ToText(prize.free)};
        if (prize.multiplier > 1) return {Format("×{0}", prize.multiplier)};
        const auto times = std::int64_t(prize.pay);
        return {ToText(times), Format("{0}X", times), FormatCount(times * Machine()->ActiveController()->PlayerBet(), {CountForm::Short})};
    }

    void TurnEach(const List<WedgePlan>& wedges) {
        const Ref<Wheel> wheel = Reach(wedges.First());
        ASSERT_TRUE(wheel);
        List<Ref<SceneObject>> hidden;
        for (Ref<SceneObject> object = &wheel->OwnerSceneObject(); object; object = object->Parent())
            if (!object->IsActive()) hidden.Add(object)->SetActive(true);
        ASSERT_EQ(wheel->Wedges().Count(), wedges.Count());
        for (int place = 0; place < wedges.Count(); ++place) {
            SCOPED_TRACE(wedges[place].id);
            wheel->Turn(wedges[place].id, {2, 0.1f}, {});
            ASSERT_TRUE(StepUntil([&] { return !wheel->IsMoving(); }));
            EXPECT_EQ(&NearestToPointer(*wheel), wheel->Wedges()[place].Get());
            EXPECT_THAT(TextsOf(NearestToPointer(*wheel)), testing::Contains(testing::AnyOfArray(WordsFor(wedges[place].prize))));
        }
        for (const auto& object : hidden) object->SetActive(false);
    }
};

TEST_P(EveryWedgeTest, StopsUnderThePointerAndSaysItsPrize) {
    Enter(GetParam());
    std::map<std::string, List<WedgePlan>> wheels;
    for (const WedgePlan& wedge : Plan().wedges) wheels[wedge.names[0]].Add(wedge);
    ASSERT_FALSE(wheels.empty());
    for (const auto& [name, wedges] : wheels) TurnEach(wedges);
}

// The machines whose wheels are rings that stand alone. Nested rings and strips are turned in their machines' own tests.
INSTANTIATE_TEST_SUITE_P(, EveryWedgeTest,
                         testing::Values("SnapBlaze", "LuckDial", "HarlequinDial", "CorvaneWheel", "EmberHawk", "KnightCrest",
                                         "NeonBayDial"),
                         [](const auto& info) { return std::string(info.param); });

}
}
