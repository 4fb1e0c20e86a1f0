#include "framework/services/audio/BaseAudioManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/UIEvents.h"
#include "tests/support/StaticHost.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

// Two built-in assets that are screens.
constexpr const char *Popup = "ModalPopup1", *Loading = "LoadingDefault";

struct OverheardAudio : BaseAudioManager {
    using BaseAudioManager::Play;
    bool Play(const std::string& audioId, float) override { return played += audioId + " ", true; }
    std::string played;
};

struct UIManagerTest : UITest {
    static Ref<IUIManager> UI() { return GameEngine::UIManager(); }
    static Ref<ILoadingScreenManager> Loader() { return GameEngine::GetService<ILoadingScreenManager>(); }
    static void Progress(float progress) { GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, progress); }

    UIReadyDelegate Shown() {
        return {this, [this](Ref<IUIScreen> screen) { screens.Add(screen), heard += screen->AssetID() + " "; }};
    }
    UIFailureDelegate Failed() {
        return {this, [this](const std::string& path) { heard += "failed:" + path + " "; }};
    }
    ModalPopupOptions Question() {
        return {.title = "Sure?",
                .content = "It costs 5 gems.",
                .confirmText = "Yes",
                .cancelText = "No",
                .resultCallback = {this,
                                   [this](int result, const JsonValue& given) { AppendFormat(heard, "{0}{1} ", result, given.ToText()); }},
                .showCloseButton = true,
                .optionalParams = 5};
    }
    List<int> Orders() const {
        return screens.Select([](const Ref<IUIScreen>& screen) { return screen ? screen->SortOrder() : 0; });
    }

    std::string heard;
    List<Ref<IUIScreen>> screens;
    const int objectsAtRest = Scene::Root().ChildCount();
};

TEST_F(UIManagerTest, ScreensAreNumberedWhenOneIsShown) {
    for (const bool isOnTop : {false, true, false}) UI()->ShowUIScreen(Popup, Shown(), Failed(), isOnTop);
    EXPECT_THAT(Orders(), testing::ElementsAre(1000, 30000, 1002));

    UI()->HideUIScreen(screens[0], true);
    screens[1]->Destroy();
    Step();
    EXPECT_THAT(Orders(), testing::ElementsAre(0, 0, 1002));
    UI()->ShowUIScreen(Popup, Shown(), Failed(), true);
    EXPECT_THAT(Orders(), testing::ElementsAre(0, 0, 1000, 30000));
    EXPECT_THAT(
        UI()->ServiceReport(),
        testing::HasSubstr("--- Current On Top Screens: 1 \n"
                           "-------- Screen Name: [ModalPopup] | Asset ID: [ModalPopup1] | Sort Order: [30000] | Visible: [True]\n"));
}

TEST_F(UIManagerTest, WhatIsNoScreenFailsItsRequest) {
    for (const char* id : {"Nowhere", "", "CommonBlockerSpinner1"}) UI()->ShowUIScreen(id, Shown(), Failed());
    EXPECT_EQ(heard, "failed:Nowhere failed: failed:CommonBlockerSpinner1 ");
    EXPECT_TRUE(WasLogged("Failed to load UI with asset ID [Nowhere]"));
    EXPECT_TRUE(WasLogged("Invalid UIScreen with asset ID [CommonBlockerSpinner1]"));
    EXPECT_FALSE(UI()->ShowModalPopup("Nowhere", Question()));
    EXPECT_THAT(UI()->ServiceReport(), testing::HasSubstr("Current Loading UI Screens: 0"));
    ForgetErrors();
}

TEST_F(UIManagerTest, EachScreenAppearsAsSoonAsItIsLoaded) {
    assets->holdsLoads = true;
    for (const char* id : {Loading, Popup, Popup}) UI()->QueueUIScreen(id, Shown(), Failed());
    assets->LetArrive(Popup);
    EXPECT_EQ(heard, "ModalPopup1 ModalPopup1 ");
    assets->LetArrive(Loading);
    EXPECT_THAT(Orders(), testing::ElementsAre(1000, 1001, 1002));
}

TEST_F(UIManagerTest, AScreenClosedWhileItLoadsAgainLeavesNoTrace) {
    UI()->ShowUIScreen(Popup, Shown(), Failed());
    assets->holdsLoads = true;
    UI()->ShowUIScreen(Popup, Shown(), Failed());
    UI()->HideUIScreen(screens[0], true);
    assets->LetArrive(Popup);
    Step();
    EXPECT_EQ(heard, "ModalPopup1 failed:ModalPopup1 ");
    EXPECT_EQ(Scene::Root().ChildCount(), objectsAtRest);
}

TEST_F(UIManagerTest, APopupAnswersWithTheButtonThatWasTapped) {
    for (const char* button : {"closeButton", "primaryButton", "secondaryButton"}) {
        const auto popup = UI()->ShowModalPopup("ModalPopups/ModalCanvas", Question());
        Play(Format("wait 1s \n expect title Sure? \n expect secondaryButton No \n tap {0}", button));
        EXPECT_FALSE(popup) << button;
    }
    EXPECT_EQ(heard, "05 15 25 ");
}

TEST_F(UIManagerTest, EachButtonHasItsSound) {
    const auto audio = Create<OverheardAudio>();
    GameEngine::RegisterService<IAudioManager>(audio);
    SetSettings({{"ButtonSoundId", "yes"}, {"SadButtonSoundId", "no"}, {"ClosePopupSoundId", "bye"}, {"ToggleSoundId", "flip"}});
    for (const char* button : {"primaryButton", "secondaryButton", "closeButton"}) {
        UI()->ShowModalPopup(Popup, Question());
        Play(Format("wait 1s \n tap {0}", button));
    }
    Tap(*Instantiate(R"({ "base": "toggleButton" })"));
    EXPECT_EQ(audio->played, "yes no bye flip ");
}

TEST_F(UIManagerTest, APopupMayHaveOnlyAButtonThatLeavesItOpen) {
    int closings = 0;
    GameEngine::AddEventListener(BaseUIElementEvent::OnClosed, {this, [&] { ++closings; }});
    GameEngine::ChangeOrientation(GameEngine::GameOrientation::Vertical);
    Step(2);
    ModalPopupOptions options = Question();
    options.confirmText = "";
    options.showCloseButton = options.secondaryButtonClosePopup = false;
    const auto popup = UI()->ShowModalPopup(Popup, options);
    Play("wait 1s \n tap secondaryButton \n tap secondaryButton");

    EXPECT_EQ(heard, "25 25 ");
    EXPECT_EQ(closings, 2);
    EXPECT_TRUE(popup->IsVisible());
    EXPECT_FALSE(CanTap("primaryButton") || CanTap("closeButton"));
    EXPECT_FALSE(GameEngine::IsPortrait());
}

TEST_F(UIManagerTest, APopupMayBeDestroyedOrReplacedInItsOwnCallback) {
    Ref<IModalPopupView> popup;
    popup = UI()->ShowModalPopup(Popup, {.confirmText = "Next", .resultCallback = {this, [&] {
                                                                                       popup->Destroy();
                                                                                       UI()->ShowModalPopup(Popup, Question());
                                                                                   }}});
    Play("wait 1s \n tap primaryButton \n wait 1s \n tap primaryButton");
    EXPECT_EQ(heard, "15 ");
    EXPECT_EQ(Scene::Root().ChildCount(), objectsAtRest);
}

TEST_F(UIManagerTest, APopupWhoseLabelIsNotDynamicIsInvalid) {
    Instantiate(R"({ "base": "modalPopup", "children": { "title": { "BaseLocalizedText": null } } })");
    ExpectError("Invalid component [BaseModalPopupView]", 1);
}

TEST_F(UIManagerTest, ASpinnerThatLoadsForLongTellsOfTheLine) {
    for (const char* text : {"Loading", "Yes"}) {
        const Latch::Hold spinner = UI()->HoldBlockerSpinner(text);
        StepSeconds(5);
        EXPECT_EQ(TextOf("spinnerText"), GameEngine::GetLocalizedString(text));
        StepSeconds(2);
        EXPECT_EQ(TextOf("spinnerText") == GameEngine::GetLocalizedString("LoadingSlowly"), text == std::string("Loading"));
    }
}

// `HideBlockerSpinner` also ends holds that are never given back. Otherwise they would keep the next spinner on the screen for ever.
TEST_F(UIManagerTest, WhoeverHeldAHiddenSpinnerDoesNotKeepTheNextOne) {
    const Latch::Hold overruled = UI()->HoldBlockerSpinner();
    Step(2);
    UI()->HideBlockerSpinner();
    Latch::Hold next = UI()->HoldBlockerSpinner();
    Step(2);
    EXPECT_TRUE(UI()->HasBlockerSpinner());
    next = nullptr;
    Step(2);
    EXPECT_FALSE(UI()->HasBlockerSpinner());
}

TEST_F(UIManagerTest, TheOneSpinnerBlocksScreensButNotAPopupOnTop) {
    UI()->ShowModalPopup(Popup, {.confirmText = "Below", .placeOnTop = false});
    EXPECT_TRUE(UI()->ShowBlockerSpinner("CommonBlockerSpinner1", "One"));
    EXPECT_TRUE(UI()->ShowBlockerSpinner("Ignored", "Two"));
    Play("wait 1s \n expect spinnerText Two");
    EXPECT_FALSE(CanTap("primaryButton"));

    UI()->ShowModalPopup(Popup, Question());
    Play("wait 1s \n tap closeButton");
    UI()->HideBlockerSpinner();
    EXPECT_FALSE(UI()->HasBlockerSpinner());
    EXPECT_TRUE(CanTap("primaryButton"));

    EXPECT_FALSE(UI()->ShowBlockerSpinner(Popup, ""));
    ExpectError("Could not find [BaseBlockerSpinnerView] component on [ModalPopup1]", 1);
}

TEST_F(UIManagerTest, NothingThatComesLaterCoversTheQuestionOnWhichAllWaits) {
    ModalPopupOptions restart = Question();
    restart.staysOnTop = true;
    UI()->ShowModalPopup(Popup, restart);
    UI()->ShowModalPopup(Popup, {.confirmText = "Later"});
    Loader()->ShowLoadingScreen(Loading);
    Play("wait 1s \n tap closeButton");
    EXPECT_EQ(heard, "05 ");
    EXPECT_FALSE(CanTap("primaryButton")) << "the other one lies below the loading screen";
}

TEST_F(UIManagerTest, TheLoadingScreenLeavesWhenItsBarIsFull) {
    int hidings = 0;
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, [&] { ++hidings; }});
    Loader()->ShowLoadingScreen(Loading);
    Loader()->ShowLoadingScreen(Loading);
    for (const float progress : {0.1f, 0.95f, -1.0f}) Progress(progress);
    StepSeconds(2);
    const auto fill = ScriptPlayer::FindShown("LoadingDefault/fill");
    EXPECT_FLOAT_EQ(fill->AnchorMax().x, 0.95f);

    Loader()->HideLoadingScreen();
    float lastSeen = 0;
    ASSERT_TRUE(StepUntil([&] { return !fill || (lastSeen = fill->AnchorMax().x, false); }, 2));
    EXPECT_EQ(lastSeen, 1);
    EXPECT_EQ(hidings, 1);
    EXPECT_EQ(Scene::Root().ChildCount(), objectsAtRest);
}

TEST_F(UIManagerTest, TheLoadingScreensBarGoesOnWithALongDownload) {
    const auto host = Create<StaticHost>("slow.test");
    host->delaySeconds = 20;
    const auto fill = [] { return ScriptPlayer::FindShown("LoadingDefault/fill")->AnchorMax().x; };
    Loader()->ShowLoadingScreen(Loading);
    Progress(0.3f);
    Http::Get("http://slow.test/", {this, [] {}});
    float before = 0;
    for (int i = 0; i < 4; ++i) {
        StepSeconds(4);
        EXPECT_GT(fill(), std::exchange(before, fill()) + 0.02f);
    }
    EXPECT_EQ(TextOf("LoadingDefault/message"), GameEngine::GetLocalizedString("Loading"));
    Progress(0.4f);
    StepSeconds(1);
    EXPECT_GE(fill(), before) << "it never goes back";
    StepSeconds(15);
    EXPECT_EQ(TextOf("LoadingDefault/message"), GameEngine::GetLocalizedString("LoadingSlowly"));
}

TEST_F(UIManagerTest, TheLoadingScreenStaysForALoadThatBeginsWhileItsBarFills) {
    Loader()->ShowLoadingScreen(Loading);
    Progress(1);
    Step();
    Progress(0);
    StepSeconds(2);
    EXPECT_TRUE(Loader()->IsLoadingScreenVisible());
    Progress(1);
    StepSeconds(2);
    EXPECT_FALSE(Loader()->IsLoadingScreenVisible());
}

TEST_F(UIManagerTest, TheLoadingScreenNeverOutstaysItsLoad) {
    Loader()->ShowLoadingScreen(Loading);
    Loader()->HideLoadingScreen(true);
    EXPECT_FALSE(Loader()->IsLoadingScreenVisible());

    Loader()->ShowLoadingScreen("Quick", Instantiate(R"({ "base": "loadingScreen", "waitForPregressBar": false })"));
    Progress(1);
    EXPECT_FALSE(Loader()->IsLoadingScreenVisible());

    assets->holdsLoads = true;
    Loader()->ShowLoadingScreen(Loading);
    Loader()->HideLoadingScreen();
    assets->LetArrive(Loading);
    EXPECT_FALSE(Loader()->IsLoadingScreenVisible());
    EXPECT_EQ(Scene::Root().ChildCount(), objectsAtRest);
}

TEST_F(UIManagerTest, AReloadInTheMiddleOfEverythingLeavesNoTrace) {
    Loader()->ShowLoadingScreen(Loading);
    Progress(0.5f);
    UI()->ShowBlockerSpinner("CommonBlockerSpinner1", "");
    assets->holdsLoads = true;
    UI()->ShowUIScreen(Popup, Shown(), Failed());
    UI()->ShowModalPopup(Popup, {.confirmText = "Restart", .resultCallback = {this, [] { GameEngine::Reload(); }}});
    Play("wait for primaryButton \n tap primaryButton \n wait 1s");

    EXPECT_EQ(Reloads(), 1);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Scene::Root().ChildCount(), objectsAtRest);
    EXPECT_THAT(FrameLoop::Report(), testing::ElementsAre());
}

}
}
