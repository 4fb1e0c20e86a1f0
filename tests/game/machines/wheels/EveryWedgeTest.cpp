// On every machine with a wheel, each wedge must stop under the pointer and say what the backend pays for it.
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Files.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailWheelView.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinWheels.h"
#include "game/machines/wheels/potWheel/PotWheelView.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/MachineKitchen.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

using Server::WedgePlan;

// The part of a machine's plan that is read to list the cases. It must be quick, as every run of the test program lists them.
struct WedgeId {
    std::string id;
    FIELDS(WedgeId, void, id)
};
struct WedgeIds {
    List<WedgeId> wedges;
    FIELDS(WedgeIds, void, wedges)
};

List<std::string> TitlesWithWheels() {
    return Server::Machine::Titles(CookedContent::Folder()).Where([](const std::string& title) {
        if (!std::filesystem::exists(Format("{0}/game/machines/wheels/{1}", ProjectFolder(), title))) return false;
        WedgeIds plan;
        ReadJson(Files::Read(Format("{0}/{1}/{2}.json", CookedContent::Folder(), Server::MachinePlanFolder, title)).value(), &plan,
                 TypeOf<WedgeIds>());
        return !plan.wedges.IsEmpty();
    });
}

class EveryWedgeTest : public MachineFixture, public testing::WithParamInterface<std::string> {
protected:
    template <class View> static Ref<View> ViewOf() { return Machine()->OwnerSceneObject().GetInChildren<View>(Search::IncludeInactive); }

    // Turns the wheel to this wedge, and returns the object under the pointer.
    Ref<SceneObject> StopOn(const WedgePlan& wedge) {
        if (const auto band = ViewOf<ChimeraTrail::ChimeraTrailWheelView>()) return StopBandOn(*band, wedge);
        const Ref<Wheel> wheel = Reach(wedge);
        if (!wheel) throw ScriptFailure("no wheel has this wedge");
        List<Ref<SceneObject>> hidden;
        for (Ref<SceneObject> object = &wheel->OwnerSceneObject(); object; object = object->Parent())
            if (!object->IsActive()) hidden.Add(object)->SetActive(true);
        wheel->Turn(wedge.id, {2, 0.1f}, {});
        EXPECT_TRUE(StepUntil([&] { return !wheel->IsMoving(); }));
        const Ref<WheelWedge> nearest = NearestToPointer(*wheel);
        const List<WedgePlan> ofWheel = Plan().wedges.Where([&](const WedgePlan& each) { return each.names[0] == wedge.names[0]; });
        EXPECT_EQ(wheel->Wedges().Count(), ofWheel.Count());
        EXPECT_EQ(wheel->Wedges().IndexOf(nearest), ofWheel.FindIndex([&](const WedgePlan& each) { return each.id == wedge.id; }));
        for (const auto& object : hidden) object->SetActive(false);
        return &nearest->OwnerSceneObject();
    }

    // All texts on this wedge, and the names of its parts, as some prizes are pictures.
    static List<std::string> ShownOn(const SceneObject& part) {
        List<std::string> shown{part.Name()};
        if (const auto label = part.Get<Label>()) shown.Add(label->Text());
        for (const auto& child : part.Children())
            if (child->IsActive()) shown.AddRange(ShownOn(*child));
        return shown;
    }

    // The texts or pictures with which a wedge may name its prize.
    List<std::string> WordsFor(const WedgePlan& wedge) const {
        const Server::Step& prize = wedge.prize;
        const auto times = std::int64_t(prize.pay);
        const std::int64_t coins = times * Machine()->ActiveController()->PlayerBet();
        if (ViewOf<ZanyCoin::ZanyCoinWheels>()) {
            if (times > 0) return {Format("BET\n×{0}", times)};
            if (prize.free > 0) return {Format("WINS\n×{0}", RowOf(wedge)["Value"].AsInt())};
            return {
                GameEngine::GetLocalizedString("ZanyCoinWedge" + (prize.jackpot.empty() ? RowOf(wedge)["Type"].AsText() : prize.jackpot))};
        }
        if (!prize.jackpot.empty()) return {GameEngine::GetLocalizedString(Plan().jackpots[prize.jackpot].id + "Title")};
        // The wedges of this machine say only FREE SPINS. The machine's meters show how many.
        if (prize.free > 0 && Plan().title == "NeonBayDial") return {GameEngine::GetLocalizedString("WheelFreeSpins")};
        if (prize.free > 0) return {ToText(prize.free), Format("{0} SPINS", prize.free)};
        if (prize.multiplier > 1) return {Format("×{0}", prize.multiplier)};
        if (times > 0)
            return {ToText(times), Format("×{0}", times), Format("{0}X", times), Format("{0} X", times),
                    FormatCount(coins, {CountForm::Short})};
        const JsonValue& row = RowOf(wedge);
        if (row.Contains("FreeSpinsLevel")) return {Format("{0} SPINS", 10 * row["FreeSpinsLevel"].AsInt())};
        if (row.Contains("Value")) return {ToText(row["Value"].AsInt())};
        const Dictionary<std::string, const char*> pictures = {
            {"Cash", "cashImage"}, {"SwiftPot", "swiftPotImage"}, {"WildX", "wildImage"}, {"SuperWheel", "maxWheelImage"}};
        return {pictures[prize.wheel]};
    }

private:
    const JsonValue& RowOf(const WedgePlan& wedge) const { return Plan().tables[Plan().title + "WedgesInfo"][wedge.id]; }

    // The feature's wheel is the last one. Another may be part of the scenery.
    static Ref<Wheel> WheelWith(const WedgePlan& wedge) {
        const auto wheels = Machine()->OwnerSceneObject().GetAllInChildren<Wheel>(Search::IncludeInactive).Where([&](const auto& wheel) {
            return wheel->Has(wedge.id);
        });
        return wheels.IsEmpty() ? nullptr : wheels.Last();
    }

    Ref<Wheel> Reach(const WedgePlan& wedge) {
        if (std::exchange(laidWheel, wedge.names[0]) != wedge.names[0]) Lay(wedge);
        return WheelWith(wedge);
    }

    // Makes sure that a wheel shows this wedge, as most wheels get their wedges or texts only when their feature starts.
    void Lay(const WedgePlan& wedge) {
        const std::string& name = wedge.names[0];
        if (name == "Feature") return;
        if (const auto rings = ViewOf<PotWheelView>()) {
            PotWheelSlotDataSTO data;
            data.FeatureWheelWedgeVoId = Plan().title + "Feature0";
            data.InnerWheelWedgeVoId = wedge.id;
            // The inner ring has multipliers only in free games.
            if (name.ends_with("Multiplier"))
                return rings->StartFeatureSpecificInnerWheel(
                    MiscUtils::TryParseEnum<PotWheelFeatureType>(Text::Replace(name, "Multiplier", "")), {});
            data.FeatureType = name;
            bool isUncovered = false;
            rings->StartFeatureWheel(data, {this, [&] { isUncovered = true; }}, {});
            EXPECT_TRUE(StepUntil([&] { return isUncovered; }));
        } else if (const auto pair = ViewOf<ZanyCoin::ZanyCoinWheels>()) {
            pair->ShowStops(
                {*GameEngine::GetVO<ZanyCoinWedgesInfoVO>("ZanyCoinWedge0"), *GameEngine::GetVO<ZanyCoinWedgesInfoVO>(wedge.id), name});
        } else if (const Ref<Wheel> wheel = WheelWith(wedge); !wheel || !wheel->OwnerSceneObject().IsActiveInHierarchy()) {
            PlayFeatureOf(name);
        }
    }

    void PlayFeatureOf(const std::string& wheel) {
        const int at = Plan().outcomes.FindIndex([&](const Server::Outcome& outcome) { return outcome.steps[0].wheel == wheel; });
        const Server::Outcome& outcome = Plan().outcomes[at];
        // If the wheel belongs to a free game, all its free spins bring this outcome. Another one could change the wheel before the test
        // looks at it.
        const int freeSpins = outcome.in.empty() ? 0 : 20;
        Ask(outcome.after + " " + Text::Join(List<std::string>::Filled(1 + freeSpins, outcome.name), " "));
        Spin();
        WaitIdle();
        LiveSession().asked.Clear();
        StepSeconds(1);
    }

    // The wedge whose label is nearest to the pointer on the screen.
    static Ref<WheelWedge> NearestToPointer(const Wheel& wheel) {
        const Vec2 tip = wheel.OwnerSceneObject().Find("pointer")->WorldPosition();
        return std::ranges::min(wheel.Wedges(), {}, [&](const Ref<WheelWedge>& wedge) {
            const Vec2 between = wedge->OwnerSceneObject().Find("label")->WorldPosition() - tip;
            return std::hypot(between.x, between.y);
        });
    }

    // This wheel is seen from its edge. The wedge in its centre wins, as there is no pointer.
    Ref<SceneObject> StopBandOn(ChimeraTrail::ChimeraTrailWheelView& band, const WedgePlan& wedge) {
        const int index = RowOf(wedge)["Index"].AsInt();
        band.StartSequence(index, {.FreeSpinsCountWild1 = 10, .FreeSpinsCountWild2 = 20, .FreeSpinsCountWild3 = 30}, {});
        EXPECT_TRUE(StepUntil([&] { return !band.IsVisible(); }));
        EXPECT_EQ(band.CentreWedge()->Index(), index);
        EXPECT_EQ(band.CentreWedge()->OwnerSceneObject().AnchoredPosition().y, 0);
        return &band.CentreWedge()->OwnerSceneObject();
    }

    std::string laidWheel;
};

TEST_P(EveryWedgeTest, StopsUnderThePointerAndSaysItsPrize) {
    Enter(GetParam());
    for (const WedgePlan& wedge : Plan().wedges) {
        SCOPED_TRACE(wedge.id);
        const Ref<SceneObject> underPointer = StopOn(wedge);
        EXPECT_THAT(ShownOn(*underPointer), testing::Contains(testing::AnyOfArray(WordsFor(wedge))));
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryWedgeTest, testing::ValuesIn(TitlesWithWheels()), [](const auto& info) { return info.param; });

}
}
