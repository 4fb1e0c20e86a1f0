/*
 * Plays toasts and tooltips on a canvas of their own and counts in `gone` how often their
 * callbacks run. Toasts are created directly from an event, while tooltips come from JSON that
 * names their button by a relative path and must be populated before the script taps it. The tests
 * then compare the count with what is still visible, so that a callback that runs twice fails just
 * as one that never runs.
 */
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/modules/IGameModule.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "tests/support/GameTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct NotificationsTest : GameTest {
    // The step counts 99 and 97 in the tests below depend on this time of 3.3 seconds, so they
    // must change together with it.
    NotificationsTest() { SetSetting("GenericAutoDismissPopupTimeMS", 3300); }

    static Ref<SceneObject> TopCanvas() { return Instantiate(R"({ "Canvas": { "sortingOrder": 31000 }, "CanvasScaler": {} })"); }

    Ref<BaseViewComponent> ShowToast(List<std::string> itemIds) {
        const auto items = itemIds.Select([](const std::string& id) { return Create<BaseStorageItem>(id, 5, "gem"); });
        const auto toast = EconomyItemNotificationView::CreateView(EconomyItemNotificationEvent(items), {this, [this] { ++gone; }});
        toast->OwnerSceneObject().SetParent(TopCanvas(), false);
        return toast;
    }

    int gone = 0;
};

TEST_F(NotificationsTest, AToastLeftAloneLeavesAfterItsTime) {
    const auto toast = ShowToast({"Gems"});
    Play("expect EconomyItemNotification/title Gems collected!");
    // After 99 steps the callback must not have run yet. One second later it has, and the
    // reference has become empty because the toast was destroyed.
    Step(99);
    EXPECT_EQ(gone, 0);
    StepSeconds(1);
    EXPECT_EQ(gone, 1);
    EXPECT_FALSE(toast);
}

TEST_F(NotificationsTest, ATapOrAChangeOfModuleEndsAToastEarlyAndOnce) {
    const auto toast = ShowToast({"Gems", "Coins"});
    EXPECT_EQ(toast->OwnerSceneObject().GetAllInChildren<BaseStorageItemView>().Count(), 2);
    // Two different items get the common title with "Prizes", where a single one is called by its
    // name.
    Play("wait 1s \n expect EconomyItemNotification/title Prizes collected! \n tap EconomyItemNotification/dismissButton \n wait 1s");
    EXPECT_EQ(gone, 1);

    ShowToast({"Gems"});
    GameEngine::DispatchEvent(BaseGameModuleEvent::PreTransitionOut);
    Step();
    EXPECT_EQ(gone, 2);
    // Five seconds are more than the 3.3 of the setting, so a dismissal timer that outlived its
    // toast would raise the count to 3 here.
    StepSeconds(5);
    EXPECT_EQ(gone, 2);
}

TEST_F(NotificationsTest, AToastThatIsHiddenWhileItLeavesIsGone) {
    const auto toast = ShowToast({"Gems"});
    const auto bar = toast->OwnerSceneObject().Parent();
    // The first round hides the toast while it is fully shown, and it must survive. The second
    // waits 97 steps more, so that the toast is hidden while it leaves; it must then be gone at
    // once and report it. `gone` is compared with the flag itself, 0 and then 1.
    for (const bool isLeaving : {false, true}) {
        if (isLeaving) Step(97);
        bar->SetActive(false);
        Step();
        bar->SetActive(true);
        StepSeconds(0.1);
        EXPECT_EQ(gone, isLeaving);
        EXPECT_EQ(bool(toast), !isLeaving);
    }
}

TEST_F(NotificationsTest, ATooltipOpensOnItsButtonAndClosesOnATapOnlyWhenItMay) {
    const auto panel = Instantiate(R"({ "children": { "info": { "base": "button" }, "elsewhere": { "base": "button", "at": [500, 0] },
        "hint": { "base": "hintTooltip", "button": "../info", "at": [0, 80] } } })",
                                   TopCanvas());
    const auto tooltip = panel->Find("hint")->Get<BaseTooltip>();
    // Both rounds use the same tooltip and the same count. Only the second may end with it closed,
    // so the callback is expected once in all.
    for (const bool closesOnTap : {false, true}) {
        tooltip->Populate("Gems buy prizes", {this, [this] { ++gone; }}, closesOnTap);
        Play("tap info \n wait 1s \n expect hint/message Gems buy prizes \n tap elsewhere \n wait 1s");
        EXPECT_EQ(tooltip->IsVisible(), !closesOnTap);
    }
    EXPECT_EQ(gone, 1);

    // Opening a tooltip under an inactive parent must not take effect later, when the parent
    // returns.
    panel->SetActive(false);
    tooltip->ToggleTooltip(true);
    panel->SetActive(true);
    EXPECT_FALSE(tooltip->IsVisible());
}

TEST_F(NotificationsTest, ASecondTapOnItsButtonClosesATooltipUnlessItIsADoubleTap) {
    const auto panel = Instantiate(
        R"({ "children": { "info": { "base": "button" }, "hint": { "base": "hudTooltip", "button": "../info", "at": [0, -80] } } })",
        TopCanvas());
    const auto tooltip = panel->Find("hint")->Get<BaseTooltip>();
    tooltip->Populate({});
    // The second tap comes 100 ms after the first and counts as part of a double tap, so the
    // tooltip stays open. The next one comes a second later and closes it.
    Play("tap info \n wait 100ms \n tap info \n wait 1s");
    EXPECT_TRUE(tooltip->IsVisible());
    Play("tap info \n wait 1s");
    EXPECT_FALSE(tooltip->IsVisible());
}

TEST_F(NotificationsTest, WhoTapsATooltipAwayPressesNothingBelowIt) {
    const auto panel = Instantiate(R"({ "children": { "info": { "base": "button" }, "covered": { "base": "button", "at": [500, 0] },
        "hint": { "base": "hudTooltip", "button": "../info", "at": [500, 80] } } })",
                                   TopCanvas());
    // The tooltip gets an empty callback, so only a press of the covered button can raise `gone`.
    panel->Find("hint")->Get<BaseTooltip>()->Populate({});
    panel->Find("covered")->Get<Button>()->SetOnClick({this, [this] { ++gone; }});
    Play("tap info \n wait 1s \n tap hint/window/plate \n wait 1s");
    EXPECT_FALSE(panel->Find("hint")->IsActive());
    EXPECT_EQ(gone, 0);
}

}
}
