#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/screens/BaseUIScreen.h"

namespace Com::Velquor::Pelmont {

// Covers the game while something loads. Its bar follows the events `LoadProgress` and, while none come, the progress of downloads. Once it
// is full, the screen removes itself. If nothing goes on for a while, a message says that the game is still loading.
class BaseLoadingScreenView : public BaseUIScreen, public ILoadingScreenView {
public:
    std::string ScreenName() const override { return "BaseLoadingScreen"; }
    void Show() override;
    void Hide(bool destroy = true) override;
    float Progress() const override { return progress; }
    void SetProgress(float value) override { progress = value; }

protected:
    void OnComponentReady() override { SetProgress(0); }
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
