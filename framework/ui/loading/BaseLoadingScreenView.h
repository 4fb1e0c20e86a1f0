#pragma once
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/screens/BaseUIScreen.h"

namespace Com::Velquor::Pelmont {

// Covers the picture while something loads. It follows the progress events, and removes itself once its bar is full.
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
    void HideOnceFilled(float);
    void StopListening();

    float progress = 0;

    Ref<BaseProgressBar> customProgressBar;
    bool waitForPregressBar = true;

    FIELDS(BaseLoadingScreenView, BaseUIScreen, customProgressBar, waitForPregressBar)
};

}
