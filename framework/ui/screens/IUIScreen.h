#pragma once
#include "engine/core/Delegate.h"

#include <string>

namespace Com::Velquor::Pelmont {

// A view with its own canvas, drawn in the order that the UI manager gives it.
class IUIScreen {
public:
    virtual ~IUIScreen() = default;

    virtual std::string ScreenName() const = 0;
    virtual bool IsVisible() const = 0;
    virtual const std::string& AssetID() const = 0;
    virtual void SetAssetID(const std::string& assetId) = 0;
    virtual int SortOrder() const = 0;
    virtual void SetSortOrder(int order) = 0;
    virtual bool StaysOnTop() const { return false; }
    virtual void Hide(bool destroy = true) = 0;
    virtual void Show() = 0;
    virtual void Destroy() = 0;
};

using UIReadyDelegate = Delegate<void(Ref<IUIScreen>)>;
using UIFailureDelegate = Delegate<void(const std::string& path)>;

}
