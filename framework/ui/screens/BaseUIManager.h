#pragma once
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

class BaseBlockerSpinnerView;
class IGameAsset;

// One request to show a screen.
struct BaseUIScreenEntry {
    void InvokeUILoadCallbacks(const Ref<IUIScreen>& screen) const;

    std::string Path;
    UIReadyDelegate onSuccess;
    UIFailureDelegate onFail;
    bool IsOnTop = false;
};

// Loads and shows screens, and decides which one covers which. Those that are shown with `displayOnTop` cover all others.
class BaseUIManager : public Object, public IUIManager {
public:
    static constexpr int QueueSortIndex = 1000;
    static constexpr int OnTopSortOrder = 30000;

    std::string ServiceReport() const override;
    void Destroy() override;

    void HideUIScreen(Ref<IUIScreen> screen, bool destroy = false) override;
    void ShowUIScreen(const std::string& assetId, UIReadyDelegate onSuccess = {}, UIFailureDelegate onFail = {},
                      bool displayOnTop = false) override;
    void ShowUIScreen(const std::string& assetId, Ref<SceneObject> screenAsset, UIReadyDelegate onSuccess, UIFailureDelegate onFail,
                      bool displayOnTop = false) override;
    Ref<IModalPopupView> ShowModalPopup(const std::string& popupAssetIdOrPath, const ModalPopupOptions& options) override;
    bool ShowBlockerSpinner(const std::string& assetId, const std::string& text) override;
    void HideBlockerSpinner() override;
    Latch::Hold HoldBlockerSpinner(const std::string& textKey) override;
    bool HasBlockerSpinner() const override { return bool(blockerSpinnerView); }

protected:
    void OnCreated() override;

private:
    List<BaseUIScreenEntry> TakeEntries(const std::string& path);
    void FailEntries(const std::string& path);
    void FailLoad(const std::string& assetId);
    void OnUILoadSuccess(Ptr<IGameAsset> asset);
    void OnUILoadFail(Ptr<IGameAsset> asset);
    void PrepareScreenAsset(const BaseUIScreenEntry& entry, Ref<SceneObject> object);
    void ResortDisplayedScreens();
    void OnSpinnerReleased();
    void OnScreenShownEvent(const Ptr<IUIScreenEvent>& event);
    void OnScreenClosedEvent(const Ptr<IUIScreenEvent>& event);

    List<BaseUIScreenEntry> uiScreensList; // the requests whose assets are still loading
    List<Ref<IUIScreen>> currentDisplayedScreensList;
    List<Ref<IUIScreen>> currentOnTopScreensList;
    Ref<BaseBlockerSpinnerView> blockerSpinnerView;
    Ptr<Latch> spinnerHolds;      // gives out the holds of HoldBlockerSpinner, and goes with HideBlockerSpinner
    bool isSpinnerWanted = false; // from ShowBlockerSpinner until HideBlockerSpinner
};

}
