#include "engine/assets/CookedContent.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/notifications/FindsNotificationView.h"
#include "game/notifications/GivesWayToToasts.h"
#include "game/slots/machine/ReelWindow.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

Rect PlaceOf(const SceneObject& object) {
    const auto corners = object.WorldCorners();
    return Rect{corners[0], corners[0]}.Including(corners[1]).Including(corners[2]).Including(corners[3]);
}

class ToastPlaceTest : public MachineFixture, public testing::WithParamInterface<std::string> {};

TEST_P(ToastPlaceTest, HidesNoReelNoButtonAndNoWord) {
    Enter(GetParam());
    StepSeconds(1);
    GameEngine::Dispatch<FindsEvent>(List<Find>{{"star", 1, "CARDS"}, {"gem", 2, "HOLIDAY"}});
    StepSeconds(0.5);
    const Ref<NotificationView> toast = NotificationView::Latest();
    ASSERT_TRUE(toast);
    const Rect place = PlaceOf(toast->OwnerSceneObject());
    EXPECT_GT(place.Width(), 2) << "it would be too small to read";

    const auto expectClear = [&](const auto& parts) {
        for (const auto& part : parts) {
            const SceneObject& object = part->OwnerSceneObject();
            if (object.template GetInParent<NotificationView>() || object.template GetInParent<GivesWayToToasts>()) continue;
            const Rect covered = PlaceOf(object).Intersection(place);
            EXPECT_TRUE(covered.IsEmpty() || covered.Width() < 0.05f || covered.Height() < 0.05f) << object.Path();
        }
    };
    expectClear(Scene::Root().GetAllInChildren<ReelWindow>());
    expectClear(Scene::Root().GetAllInChildren<Button>());
    expectClear(Scene::Root().GetAllInChildren<Label>().Where([](const Ref<Label>& label) { return !label->Text().empty(); }));
    Play("tap storeButton \n wait for MainStoreView/closeButton");
}

INSTANTIATE_TEST_SUITE_P(, ToastPlaceTest, testing::ValuesIn(Server::Machine::Titles(CookedContent::Folder())),
                         [](const auto& title) { return title.param; });

}
}
