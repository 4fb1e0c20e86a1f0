#include "framework/ui/loading/BaseLoadingScreenView.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseLoadingScreenView)

constexpr double PatienceSeconds = 10;

void BaseLoadingScreenView::Show() {
    SetProgress(0);
    GameEngine::AddEventListener(BaseLoadingScreenEvent::LoadProgress, {this, &BaseLoadingScreenView::OnLoadProgress});
    AwaitProgress();
    Base::Show();
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::OnShown, Progress(), this);
}

void BaseLoadingScreenView::Hide(bool destroy) {
    StopListening();
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::OnHidden, Progress(), this);
    Base::Hide(destroy);
}

void BaseLoadingScreenView::OnLoadProgress(const Ptr<BaseLoadingScreenEvent>& event) {
    if (event && event->Progress() >= 0) {
        SetProgress(event->Progress());
        customProgressBar->SetProgress(event->Progress());
        AwaitProgress();
    }
    if (Progress() < 1) return;
    if (waitForPregressBar) GameEngine::AddOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    else Hide(true);
}

void BaseLoadingScreenView::AwaitProgress() {
    if (!message) return;
    message->SetText(GetLocalizedString("Loading"));
    patience.Stop();
    patience = CallAfter(PatienceSeconds, {this, [this] { message->SetText(GetLocalizedString("LoadingSlowly")); }});
}

void BaseLoadingScreenView::HideOnceFilled(float) {
    // Another load may have begun under it.
    if (Progress() < 1) return GameEngine::RemoveOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    if (!customProgressBar->IsAnimating()) Hide(true);
}

void BaseLoadingScreenView::StopListening() {
    GameEngine::RemoveOnUpdateListener({this, &BaseLoadingScreenView::HideOnceFilled});
    GameEngine::RemoveEventListener(BaseLoadingScreenEvent::LoadProgress, {this, &BaseLoadingScreenView::OnLoadProgress});
}

}
