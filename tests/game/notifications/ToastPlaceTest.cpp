/*
 * Checks in the lobby and on each machine of the cooked content that a toast lies where it hides
 * nothing that matters. The game itself creates the toast in answer to an event; the test then
 * compares its rectangle with those of the reels, buttons and labels in the whole scene. Pictures
 * marked with GivesWayToToasts are held to a rule of their own. On machines the small level-up
 * popup is measured first, in the same way.
 */
#include "engine/assets/CookedContent.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "game/notifications/GivesWayToToasts.h"
#include "game/slots/machine/ReelWindow.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

// Intersects the toast's place with that of each part and reports the path of a part that it
// covers. Parts inside the toast itself are skipped, and so are those with GivesWayToToasts on
// them or above them, as they disappear under a toast.
void ExpectNothingBelow(const SceneObject& toast) {
    const Rect place = PlaceOf(toast);
    const auto expectClear = [&](const auto& parts) {
        for (const auto& part : parts) {
            const SceneObject& object = part->OwnerSceneObject();
            if (object.IsInside(toast) || object.template GetInParent<GivesWayToToasts>()) continue;
            const Rect covered = PlaceOf(object).Intersection(place);
            // A strip thinner than 0.05 in one direction is tolerated: an overlap of 3 by 0.04
            // passes, one of 0.06 by 0.06 fails.
            EXPECT_TRUE(covered.IsEmpty() || covered.Width() < 0.05f || covered.Height() < 0.05f) << object.Path();
        }
    };
    expectClear(Scene::Root().GetAllInChildren<ReelWindow>());
    expectClear(Scene::Root().GetAllInChildren<Button>());
    // A label without text shows nothing that could be hidden.
    expectClear(Scene::Root().GetAllInChildren<Label>().Where([](const Ref<Label>& label) { return !label->Text().empty(); }));
}

// Some pictures disappear while a toast lies over them. The toast must cover a good part of such a picture's place, as the rest of this
// place stays empty.
void ExpectTakenPlaces(const NotificationView& toast) {
    for (const auto& picture : Scene::Root().GetAllInChildren<GivesWayToToasts>()) {
        const Rect place = PlaceOf(picture->OwnerSceneObject()), covered = place.Intersection(PlaceOf(toast.OwnerSceneObject()));
        if (covered.IsEmpty()) continue;
        // For a picture of 2 by 1, the toast must cover more than 0.8 of its area of 2.
        EXPECT_GT(covered.Width() * covered.Height(), 0.4f * place.Width() * place.Height()) << picture->OwnerSceneObject().Path();
    }
}

struct ToastTest : MachineFixture {
    static Ref<NotificationView> ShowToast() {
        // Goes through the event rather than CreateView, so that the game chooses the toast's
        // parent and place, which are under test.
        GameEngine::Dispatch<EconomyItemNotificationEvent>(List<Ptr<BaseStorageItem>>{Create<BaseStorageItem>("Gems", 1, "gem")});
        StepSeconds(0.5);
        return NotificationView::Latest();
    }
    static Ref<SceneObject> ShowLevelUp() {
        ReachLevel(99);
        StepSeconds(0.5);
        return ScriptPlayer::FindShown("miniLevelUpPopupView");
    }
};
struct ToastPlaceTest : ToastTest, testing::WithParamInterface<std::string> {};

TEST_P(ToastPlaceTest, HidesNoReelNoButtonAndNoWord) {
    const bool isInLobby = GetParam() == "Lobby";
    if (!isInLobby) Enter(GetParam());
    StepSeconds(1);
    if (!isInLobby) {
        ExpectNothingBelow(*ShowLevelUp());
        StepSeconds(2);
    }
    const Ref<NotificationView> toast = ShowToast();
    ASSERT_TRUE(toast);
    EXPECT_GT(PlaceOf(toast->OwnerSceneObject()).Width(), 2) << "it would be too small to read";
    ExpectNothingBelow(toast->OwnerSceneObject());
    const float barEdge = PlaceOf(*ScriptPlayer::FindShown("standardBarTransform")).min.y;
    // A toast may touch the bar's lower edge but not reach above it. The lobby is exempt from this
    // rule.
    EXPECT_TRUE(isInLobby || PlaceOf(toast->OwnerSceneObject()).max.y <= barEdge) << "the bar hides its upper edge";
    // On an upright machine, a toast has no room beside the logo.
    if (isInLobby || !Machine()->ActiveSlotsConfigVO()->IsVertical) ExpectTakenPlaces(*toast);
    // The store must still open by its button right after the toast was measured.
    Play("tap storeButton \n wait for MainStoreView/closeButton");
}

// Runs while the tests are registered, before any fixture exists. A machine added to the cooked
// content is thus tested without a change here.
List<std::string> LobbyAndMachines() {
    List<std::string> places{"Lobby"};
    places.AddRange(Server::Machine::Titles(CookedContent::Folder()));
    return places;
}

// Each title becomes a part of a test's name, so it must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(, ToastPlaceTest, testing::ValuesIn(LobbyAndMachines()), [](const auto& title) { return title.param; });

TEST_F(ToastTest, LeavesBeforeAFeaturesLargerGridTurnsBelowIt) {
    Enter("TaikoStack");
    const Ref<NotificationView> toast = ShowToast();
    Buy(2);
    // The toast must still live after the purchase, or its absence during the free game would
    // prove nothing.
    ASSERT_TRUE(toast);
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    EXPECT_FALSE(toast);
}

}
}
