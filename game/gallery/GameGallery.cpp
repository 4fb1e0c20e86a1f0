/*
 * Opens a page of widgets and lets each be tried with a button. The script command loads the page
 * and creates an instance of it, and the component connects the buttons once it is ready. Each
 * handler then feeds its widget with sample data. The handlers don't depend on each other; only
 * the wins carry over from one click to the next.
 */
#include "engine/script/ScriptPlayer.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/animation/TweenedNumber.h"
#include "framework/ui/debugging/BaseDebugConsoleView.h"
#include "framework/ui/layout/UICurvedTransformLayout.h"
#include "framework/ui/text/TextFillers.h"
#include "game/CorvaneEngine.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/EconomyItemNotificationView.h"

namespace Com::Velquor::Corvane {

// Shows widgets that otherwise need a running game, and does what their owners would do. Scripts open it with the step "gallery".
class GameGallery : public BaseViewComponent {
    void OnComponentReady() override {
        toastButton->SetOnClick({this, &GameGallery::ShowToast});
        hintButton->SetOnClick({this, [this] { hint->ToggleTooltip(true); }});
        termsButton->SetOnClick({this, &GameGallery::ShowTerms});
        logButton->SetOnClick({this, &GameGallery::ShowLog});
        consoleButton->SetOnClick({this, &GameGallery::ShowConsole});
        winButton->SetOnClick({this, &GameGallery::Win});
        turnButton->SetOnClick({this, &GameGallery::Turn});
    }

    // The roll-up is made in code at the first win and isn't part of the template, so it is
    // destroyed here. If nothing was won, there is none.
    void OnComponentDestroyed() override {
        if (rollUp) rollUp->Destroy();
    }

    void ShowToast() {
        const EconomyItemNotificationEvent prizes(
            {Create<BaseStorageItem>("Coins", 5000, "coin"), Create<BaseStorageItem>("Gems", 3, "gem")});
        EconomyItemNotificationView::CreateView(prizes, {})->OwnerSceneObject().SetParentAndResetTransform(toastParent);
    }

    // Shows the popup without `Populate`, which would let its buttons send an answer to the backend.
    void ShowTerms() {
        terms->SetActive(true);
        std::string text;
        // Eight numbered copies of the sample, from "1." to "8.", make up a long text.
        for (int number = 1; number <= 8; ++number) AppendFormat(text, "{0}. {1}\n\n", number, sampleText);
        terms->GetInChildren<LongTextMesh>()->SetText(text);
        // All buttons of the popup get the same handler, so whichever is clicked just hides it.
        for (const Ref<Button>& button : terms->GetAllInChildren<Button>()) button->SetOnClick({this, [this] { terms->SetActive(false); }});
    }

    void ShowLog() {
        logViewer->Show();
        const DateTime now = DateTime::Now();
        // Only the second entry has details, so the viewer can be seen with both kinds.
        logViewer->OpenLog("ERRORS", {{.Timestamp = now, .Content = "The first entry"},
                                      {.Timestamp = now, .Content = "The second entry", .DetailedContent = sampleText}});
    }

    void ShowConsole() {
        console->Show();
        // The console's labels are written directly. The frame rate is a fixed text and isn't
        // measured.
        console->outputText->SetText(sampleText);
        console->fpsText->SetText("30 FPS");
        console->versionText->SetText(GameEngine::GameVersion());
        console->miniFpsButton->SetOnClick({this, [this] { console->Hide(); }});
    }

    void Win() {
        const TweenedNumber::Formatter withCommas(this, [](std::int64_t value) { return IntegerExtensions::FormatWithCommas(value); });
        // Made at the first win, starting from 0, and then reused, so that later wins go on
        // counting with the same object.
        if (!rollUp) rollUp = Create<TweenedNumber>(score, withCommas, 0);
        // `won` is raised before the roll-up starts: the first click counts to 1,250,000, and the
        // second to 2,500,000.
        rollUp->TweenTo(won += 1'250'000, 2);
        // The callback returns the mascot to "Idle" after "Win".
        mascot->Play("Win", {}, {this, [this] { mascot->Play("Idle", {}, {}, true); }});
        carousel->StartScrolling();
        // The stop is requested right after the start, with a fixed index, so each win asks for
        // the same item.
        carousel->StopScrollingAtIndex(0, {});
    }

    void Turn() {
        using enum GameEngine::GameOrientation;
        // Switches to the other orientation, so a second click turns the screen back.
        GameEngine::ChangeOrientation(GameEngine::IsPortrait() ? Horizontal : Vertical);
    }

    // Null until the first win.
    Ptr<TweenedNumber> rollUp;
    // The sum of all wins since the page was opened.
    std::int64_t won = 0;

    // Comes from the template, and serves as filler for the terms, the log details and the
    // console.
    std::string sampleText;
    Ref<Button> toastButton, hintButton, termsButton, logButton, consoleButton, winButton, turnButton;
    Ref<SceneObject> toastParent, terms;
    Ref<BaseTooltip> hint;
    Ref<BaseDebugLogViewer> logViewer;
    Ref<BaseDebugConsoleView> console;
    Ref<Label> score;
    Ref<BaseSkeletonAnimationControllerComponent> mascot;
    Ref<UICurvedTransformScroller> carousel;

    FIELDS(GameGallery, BaseViewComponent, sampleText, toastButton, hintButton, termsButton, logButton, consoleButton, winButton,
           turnButton, toastParent, terms, hint, logViewer, console, score, mascot, carousel)
};

COMPONENT(GameGallery)

namespace {

const ScriptCommand gallery("gallery", [](ScriptPlayer&, std::string_view) {
    const auto assets = GameEngine::AssetsManager();
    // No instance of the gallery exists yet that could own the callback, so the asset manager
    // does. The cast is needed because the owner must be an Object.
    assets->LoadAsset("GameGallery", {dynamic_cast<Object*>(assets.Get()), [](Ptr<IGameAsset> asset) { asset->GetSceneObjectInstance(); }},
                      {}, false, true);
});

}

}
