#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Pelmont {

// Keeps the one loading screen. Its bar is fed by `BaseLoadingScreenEvent::LoadProgress` events.
class ILoadingScreenManager : public virtual IGameService {
public:
    virtual bool IsLoadingScreenVisible() const = 0;
    // Shows a loading screen, unless there is one already.
    virtual void ShowLoadingScreen(const std::string& assetId) = 0;
    // Shows `asset` even if a loading screen is already there.
    virtual void ShowLoadingScreen(const std::string& assetId, Ref<SceneObject> asset) = 0;
    // Unless `immediately`, the bar fills first.
    virtual void HideLoadingScreen(bool immediately = false) = 0;
};

}
