/*
 * Drives the loading bar from two sources and hides the screen at the end. `OnLoadProgress` stores
 * the progress that loaders report, while `FollowDownloads` moves just the bar, so downloads alone
 * can never end the loading screen. Each sign of progress restarts the patience timer through
 * `AwaitProgress`. At progress 1 the screen hides, either at once or when `HideOnceFilled` sees
 * that the bar has come to rest.
 */
#include "framework/ui/loading/BaseLoadingScreenView.h"

#include "engine/net/Http.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseLoadingScreenView)

constexpr double PatienceSeconds = 10;
// How much of the bar's empty part downloads may fill. The rest is for the steps after them.
constexpr float DownloadsShare = 0.6f;

void BaseLoadingScreenView::Show() {
    SetProgress(0);
    GameEngine::AddEventListener(BaseLoadingScreenEvent::LoadProgress, {this, &BaseLoadingScreenView::OnLoadProgress});
    AwaitProgress();
    following = Start(FollowDownloads());
    Base::Show();
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::OnShown, Progress(), this);
}

void BaseLoadingScreenView::Hide(bool destroy) {
    // Comes before the event, whose listeners may destroy this view.
    StopListening();
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::OnHidden, Progress(), this);
    Base::Hide(destroy);
}

void BaseLoadingScreenView::OnLoadProgress(const Ptr<BaseLoadingScreenEvent>& event) {
    if (event && event->Progress() >= 0) {
        // A lower value means that another load has begun, so the bar may fall, say from 0.8 to
        // 0.1. Otherwise it keeps its lead: with the bar at 0.5 from downloads, an event of 0.3
        // leaves it there.
        const bool isNewLoad = event->Progress() < Progress();
        SetProgress(event->Progress());
        customProgressBar->SetProgress(isNewLoad ? Progress() : std::max(Progress(), customProgressBar->Progress()));
        AwaitProgress();
    }
    if (Progress() < 1) return;
    if (waitForPregressBar) GameEngine::AddOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    else Hide(true);
}

void BaseLoadingScreenView::AwaitProgress() {
    if (!message) return;
    message->SetText(GetLocalizedString("Loading"));
    // Without this, the timer of an earlier step could still announce a slow load.
    patience.Stop();
    patience = CallAfter(PatienceSeconds, {this, [this] { message->SetText(GetLocalizedString("LoadingSlowly")); }});
}

// Moves the bar on during downloads, such as that of a machine's pictures, when no progress events come.
Routine BaseLoadingScreenView::FollowDownloads() {
    for (float before = 0;;) {
        co_await Seconds{0.5};
        const float now = Http::DownloadProgress();
        // `before` follows falls as well, so a new batch of downloads that starts again from 0 is
        // noticed. With progress 0.5 and downloads half done, the bar goes to 0.5 + 0.5 * 0.6 *
        // 0.5 = 0.65.
        if (now > std::exchange(before, now) && Progress() < 1) {
            AwaitProgress();
            customProgressBar->SetProgress(std::max(customProgressBar->Progress(), Progress() + (1 - Progress()) * DownloadsShare * now));
        }
    }
}

void BaseLoadingScreenView::HideOnceFilled(float) {
    // If another load begins while the bar fills up, the screen stays.
    if (Progress() < 1) return GameEngine::RemoveOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    if (!customProgressBar->IsAnimating()) Hide(true);
}

void BaseLoadingScreenView::StopListening() {
    GameEngine::RemoveOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    GameEngine::RemoveEventListener(BaseLoadingScreenEvent::LoadProgress, {this, &BaseLoadingScreenView::OnLoadProgress});
}

}
