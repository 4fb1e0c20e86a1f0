#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/screens/IUIScreen.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Pelmont {

// Shows screens, modal popups and the blocker spinner, and keeps their drawing order.
class IUIManager : public virtual IGameService {
public:
    virtual void HideUIScreen(Ref<IUIScreen> screen, bool destroy = false) = 0;
    virtual void ShowUIScreen(const std::string& assetId, UIReadyDelegate onSuccess = {}, UIFailureDelegate onFail = {},
                              bool displayOnTop = false) = 0;
    // Does the same as ShowUIScreen. There is no queue that `overrideQueue` could override: each screen appears as soon as it is loaded.
    void QueueUIScreen(const std::string& assetId, UIReadyDelegate onSuccess = {}, UIFailureDelegate onFail = {},
                       bool /*overrideQueue*/ = false, bool displayOnTop = false) {
        ShowUIScreen(assetId, std::move(onSuccess), std::move(onFail), displayOnTop);
    }
    // Shows an object that exists already. The callback runs before the call returns.
    virtual void ShowUIScreen(const std::string& assetId, Ref<SceneObject> screenAsset, UIReadyDelegate onSuccess, UIFailureDelegate onFail,
                              bool displayOnTop = false) = 0;
    // Shows the popup with this asset id, or of the built-in template at this path. If that is no popup, logs an error and returns nothing.
    virtual Ref<IModalPopupView> ShowModalPopup(const std::string& popupAssetIdOrPath, const ModalPopupOptions& options) = 0;
    // Shows the spinner. If it is already shown, only changes its text.
    virtual bool ShowBlockerSpinner(const std::string& assetId, const std::string& text) = 0;
    virtual void HideBlockerSpinner() = 0;
    // Shows the common spinner with that localized text for as long as the caller keeps the result. `HideBlockerSpinner` ends it earlier.
    [[nodiscard]] virtual Latch::Hold HoldBlockerSpinner(const std::string& textKey = "Loading") = 0;
    virtual bool HasBlockerSpinner() const = 0;
};

}
