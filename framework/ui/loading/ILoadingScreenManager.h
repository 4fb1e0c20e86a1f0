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
    // Hides the loading screen once its bar has filled up, or at once if `immediately`.
    virtual void HideLoadingScreen(bool immediately = false) = 0;
};

}
