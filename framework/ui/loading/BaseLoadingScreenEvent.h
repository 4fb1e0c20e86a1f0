#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/screens/IUIScreen.h"

namespace Com::Velquor::Pelmont {

class ILoadingScreenView : public virtual IUIScreen {
public:
    virtual float Progress() const = 0;
    virtual void SetProgress(float progress) = 0;
};

class ILoadingScreenEvent : public virtual IGameEvent {
public:
    virtual Ref<ILoadingScreenView> LoadingScreen() const = 0;
    virtual float Progress() const = 0;
};

// `LoadProgress` tells how far a load has come, from 0 to 1; any loader may raise it. The others tell that the loading screen was hidden or
// shown.
class BaseLoadingScreenEvent : public BaseGameEvent, public virtual ILoadingScreenEvent {
public:
    static constexpr const char* LoadProgress = "LoadingScreenEvent.LoadProgress";
    static constexpr const char* OnHidden = "LoadingScreenEvent.OnHidden";
    static constexpr const char* OnShown = "LoadingScreenEvent.OnShown";

    explicit BaseLoadingScreenEvent(std::string_view eventType, float progress = -1, Ref<ILoadingScreenView> loadingScreen = {})
        : BaseGameEvent(eventType), progress(progress), loadingScreen(std::move(loadingScreen)) {}

    Ref<ILoadingScreenView> LoadingScreen() const override { return loadingScreen; }
    float Progress() const override { return progress; }

private:
    float progress;
    Ref<ILoadingScreenView> loadingScreen;
};

}
