#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/screens/BaseUIScreen.h"

namespace Com::Velquor::Pelmont {

// Covers the picture while something loads. It follows the progress events, between them also the downloads, and removes itself once its
// bar is full. When neither goes on for a while, its message says that the game is still at it.
class BaseLoadingScreenView : public BaseUIScreen, public ILoadingScreenView {
public:
    std::string ScreenName() const override { return "BaseLoadingScreen"; }
    void Show() override;
    void Hide(bool destroy = true) override;
    float Progress() const override { return progress; }
    void SetProgress(float value) override { progress = value; }

protected:
    void OnComponentReady() override { SetProgress(0); }
    void OnComponentDestroyed() override { StopListening(); }
    virtual void OnLoadProgress(const Ptr<BaseLoadingScreenEvent>& event);

private:
    void AwaitProgress();
    Routine FollowDownloads();
    void HideOnceFilled(float);
    void StopListening();

    float progress = 0;
    Running patience, following;

    Ref<BaseProgressBar> customProgressBar;
    bool waitForPregressBar = true;
    Ref<Label> message;

    OPTIONAL(message)
    FIELDS(BaseLoadingScreenView, BaseUIScreen, customProgressBar, waitForPregressBar, message)
};

}
