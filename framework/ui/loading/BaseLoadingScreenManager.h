#pragma once
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"

namespace Com::Velquor::Pelmont {

// Shows the loading screen on top of all other screens, and destroys it after it has hidden itself.
class BaseLoadingScreenManager : public Object, public ILoadingScreenManager {
public:
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    void Destroy() override;

    bool IsLoadingScreenVisible() const override { return currentScreen && currentScreen->IsVisible(); }
    void ShowLoadingScreen(const std::string& assetId) override;
    void ShowLoadingScreen(const std::string& assetId, Ref<SceneObject> asset) override;
    void HideLoadingScreen(bool immediately = false) override;

protected:
    void OnCreated() override;
    virtual void OnLoadingScreenFailed(const std::string& path);
    virtual void OnLoadingScreenShown(Ref<IUIScreen> screen);
    virtual void OnLoadingScreenHidden(const Ptr<BaseLoadingScreenEvent>& event);

private:
    Ref<ILoadingScreenView> currentScreen;
    Ptr<Object> awaited;   // keeps a picture of the last screen visible until the loading screen comes, for 0.3 seconds at most
    bool isWanted = false; // true from a request to show the screen until one to hide it
};

}
