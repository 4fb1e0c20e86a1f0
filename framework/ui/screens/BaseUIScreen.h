#pragma once
#include "framework/ui/screens/IUIScreen.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// The base of every screen and popup. It has a canvas on its own object, and tells the UI manager when it is shown and closed.
class BaseUIScreen : public BaseViewComponent, public virtual IUIScreen {
public:
    bool IsVisible() const override { return BaseViewComponent::IsVisible(); }
    void Show() override;
    void Hide(bool destroy = true) override;
    void Destroy() override { BaseViewComponent::Destroy(); }

    const std::string& AssetID() const override { return assetId; }
    void SetAssetID(const std::string& id) override { assetId = id; }
    int SortOrder() const override;
    void SetSortOrder(int order) override;

private:
    std::string assetId;

    FIELDS(BaseUIScreen, BaseViewComponent)
};

}
