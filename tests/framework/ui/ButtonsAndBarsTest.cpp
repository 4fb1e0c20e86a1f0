/*
 * Builds buttons, tabs, progress bars and level meters from the cooked templates and checks what
 * they show after taps, new values and events. Bars are judged by the anchor of their fill, which
 * is what gets drawn, as well as by the value they report. The meters take their numbers from a
 * registered source and read them when an event tells them to, so the source has to be set before
 * the event is sent.
 */
#include "engine/animation/Animator.h"
#include "engine/core/files/Files.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "framework/ui/buttons/BaseButtonsGroup.h"
#include "framework/ui/progress/BaseLevelProgressBars.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Pelmont {
namespace {

struct FixedVipStanding : Object, IVipStandingSource {
    LevelStanding VipStanding() const override { return standing; }
    void Destroy() override {}
    LevelStanding standing;
};

struct ButtonsAndBarsTest : FrameworkTest {
    void SetUp() override { UseCookedContent(); }

    Ref<BaseProgressBar> Bar(const std::string& fields = "") {
        // The fields are pasted in as further members. Without any, a comma is left before the
        // closing brace, which the reader of these texts has to accept.
        const auto object = Instantiate(R"({ "base": "progressBar", "size": [506, 50], )" + fields + "}");
        fill = object->Find("fill");
        return object->Get<BaseProgressBar>();
    }
    // The right anchor of the fill is the share of the width that it covers, from 0 to 1.
    float Filled() const { return fill->AnchorMax().x; }

    Ref<SceneObject> fill;
};

TEST_F(ButtonsAndBarsTest, AButtonViewWritesItsLabelsAndNeedsAButton) {
    const auto view = Instantiate(R"({ "base": "button", "component": "BaseButtonComponent" })")->Get<BaseButtonComponent>();
    view->SetButtonText("Buy");
    Play("expect label Buy");
    EXPECT_EQ(view->Button()->OnClick().Count(), 0) << "it has no sound";

    // Without a Button beside it the view is reported twice, once for the missing button and once
    // as invalid.
    Instantiate(R"({ "component": "BaseButtonComponent" })");
    ExpectError("must be added on a game object with Button component", 1);
    ExpectError("Invalid component", 1);
}

TEST_F(ButtonsAndBarsTest, AToggleButtonShowsOneOfItsLooks) {
    const auto view = Instantiate(R"({ "base": "toggleButton" })")->Get<ToggleButton>();
    for (const bool on : {true, false}) {
        view->Toggle(on);
        EXPECT_EQ(bool(ScriptPlayer::FindShown("activeGraphics0")), on);
        EXPECT_NE(bool(ScriptPlayer::FindShown("inactiveGraphics0")), on);
    }
}

TEST_F(ButtonsAndBarsTest, TabsSwitchAfterTheirListenerHasHeard) {
    const auto tabs = Instantiate(R"({ "base": "tabs" })");
    // The button of the current tab is the one that is interactable here.
    const auto current = [&] { return tabs->GetAllInChildren<Button>().Select([](const auto& tab) { return tab->Interactable(); }); };
    Tap("groupButtons1");
    // The tap on the second tab changes nothing, because a switch needs a listener.
    EXPECT_THAT(current(), testing::ElementsAre(true, false, false)) << "nobody listens";

    std::string heard;
    tabs->Get<BaseButtonsGroup>()->SetToggleRequestListener(
        {this, [&](Ref<Button> tab) { AppendFormat(heard, "{0}:{1} ", tab->OwnerSceneObject().Name(), tab->Interactable()); }});
    // The first tap hits the current tab, the drag is no click, and the last tap comes when its
    // tab is already current. So just one of these four is heard.
    Play("tap groupButtons0 \n drag groupButtons1 0 300 \n tap groupButtons2 \n tap groupButtons2");
    // False means that the tab was not yet current when its listener was called.
    EXPECT_EQ(heard, "groupButtons2:False ");
    EXPECT_THAT(current(), testing::ElementsAre(false, false, true));
}

TEST_F(ButtonsAndBarsTest, TheGalleryPlaysItsScript) {
    Template::Load("WidgetGallery")->Instantiate();
    Play(Files::Read("framework/ui/gallery/gallery.play").value());
    EXPECT_TRUE(IsOn("tabs/groupButtons1"));
    // The script has moved the slider, and the bar has to have followed it to the same value.
    EXPECT_EQ(ScriptPlayer::FindShown("progress")->Get<BaseProgressBar>()->Progress(),
              ScriptPlayer::FindShown("volume")->Get<Slider>()->Value());
}

TEST_F(ButtonsAndBarsTest, ABarTakesItsTimeAndIgnoresTinyChanges) {
    // The animator sits on the bar's own object, which the dot refers to, and has a flag that is
    // on while the bar moves.
    const auto bar = Bar(R"("Animator": { "on": { "isChanging": ["", ""] } }, "tweenAnimator": ".")");
    const auto animator = bar->OwnerSceneObject().Get<Animator>();
    bar->SetProgress(0.5f);
    StepSeconds(0.9);
    EXPECT_TRUE(bar->IsAnimating() && animator->GetBool("isChanging"));
    EXPECT_LT(Filled(), 0.5f);

    // The same value, one that differs by 0.0004 and one that is no number. If any of them
    // restarted the animation, it would still be running 0.2 seconds later.
    for (const float value : {0.5f, 0.5004f, std::nanf("")}) bar->SetProgress(value);
    StepSeconds(0.2);
    EXPECT_FALSE(bar->IsAnimating() || animator->GetBool("isChanging"));
    EXPECT_EQ(Filled(), 0.5f);

    bar->SetProgressWithoutAnimation(7);
    Step();
    EXPECT_EQ(Filled(), 1);
    // 7 is cut to the highest value, 1.
    EXPECT_EQ(bar->Progress(), 1);
}

TEST_F(ButtonsAndBarsTest, ALowerValueRefillsFromEmptyUnlessTheBarMayFall) {
    for (const bool onlyAnimateUp : {true, false}) {
        const auto bar = Bar(onlyAnimateUp ? "" : R"("onlyAnimateUp": false)");
        bar->SetProgress(0.8f);
        Step(5);
        bar->SetProgress(0.2f);
        // Read straight after the call. A bar that may only rise starts again from 0, while the
        // other begins its fall at 0.8. It stands there although five frames are too few to fill
        // it, so a new value first brings the running animation to its end.
        EXPECT_FLOAT_EQ(Filled(), onlyAnimateUp ? 0 : 0.8f);
        StepSeconds(1.1);
        EXPECT_FLOAT_EQ(Filled(), 0.2f);
    }
}

TEST_F(ButtonsAndBarsTest, ABarHidesWhileItsFillIsTooSmallToDraw) {
    // The bar is 506 wide and a fill below 100 counts as empty. At 0.1 the fill is 50.6 and the
    // bar hides; at 0.3 it is 151.8 and the bar shows.
    const auto bar = Bar(R"("hideOnEmpty": true, "emptySizePixels": [100, 0], "onlyAnimateUp": false)");
    const auto isVisibleAt = [&](float value) { return bar->SetProgressWithoutAnimation(value), Step(), bar->IsVisible(); };
    EXPECT_FALSE(bar->IsVisible());
    EXPECT_FALSE(isVisibleAt(0.1f));
    EXPECT_TRUE(isVisibleAt(0.3f));
    EXPECT_FALSE(isVisibleAt(0));

    bar->SetProgress(1);
    StepSeconds(0.5);
    // The bar must show during the animation, not just once it has ended.
    EXPECT_TRUE(bar->IsVisible() && bar->IsAnimating());
}

TEST_F(ButtonsAndBarsTest, TheVipMeterFollowsTheStanding) {
    const auto vip = Create<FixedVipStanding>();
    GameEngine::RegisterService<IVipStandingSource>(vip);
    const auto meter = Instantiate(R"({ "base": "vipMeter" })");
    const auto announce = [&](const char* event, LevelStanding standing) {
        vip->standing = standing;
        GameEngine::DispatchEvent(event);
    };

    announce(BasePlayerStateEvent::OnVipStatsToUpdate, {2500, {2, 1000}, LevelStanding::Level{3, 10000}});
    // The source is emptied before this event, so a VIP meter that wrongly followed the clan's
    // event would lose the numbers expected below.
    announce(BasePlayerStateEvent::OnClanToUpdate, {});
    // 2500 points are beyond the 1000 of level 2, so its bar is full and shows no more than 1,000.
    // Level 3 needs 10000, which makes 2500 / 10000 = 0.25.
    Play("expect currentLevelProgressBar 1,000 / 1,000 \n expect nextLevelProgressBar 2,500/10,000 \n expect nextLevel 3");
    EXPECT_EQ(meter->Find("nextLevelProgressBar")->Get<BaseProgressBar>()->Progress(), 0.25f);

    // Without a next level, the bar for it disappears.
    announce(BasePlayerStateEvent::OnVipStatsToUpdate, {20000, {3, 10000}});
    Play("expect currentLevel 3 \n wait gone nextLevelProgressBar within 0s");
    // At level 0 there is no current level to show, so the other bar disappears instead.
    announce(BasePlayerStateEvent::OnVipStatsToUpdate, {0, {0, 0}, LevelStanding::Level{1, 100}});
    Play("expect nextLevelProgressBar 0/100 \n wait gone currentLevelProgressBar within 0s");
}

TEST_F(ButtonsAndBarsTest, TheClanMeterIsEmptyOutsideAClan) {
    // The same template serves the clan, with its images wired to the objects that show the
    // levels. No source of standings is registered.
    const auto meter = Instantiate(R"({ "base": "vipMeter", "meterType": "Clan",
                                        "wire": { "currentLevelImage": "currentLevel", "nextLevelImage": "nextLevel" } })");
    GameEngine::DispatchEvent(BasePlayerStateEvent::OnClanToUpdate);
    Play("expect nextLevelProgressBar 0/0 \n wait gone currentLevelProgressBar within 0s");
    // 0 of 0 has to count as empty, as a plain division would give no number. The hidden bar is
    // checked too, which is why inactive objects are included.
    for (const auto& bar : meter->GetAllInChildren<BaseProgressBar>(Search::IncludeInactive)) EXPECT_EQ(bar->Progress(), 0);
}

}
}
