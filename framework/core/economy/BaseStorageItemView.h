/*
 * Defines what a view of a storage item offers, the options for showing it, and a component that
 * does so with a label, a button and an image. The click callback receives the view itself, from
 * which it can read the item's id and amount. Both are copies taken in Populate, so a later change
 * of the item shows after the next Populate.
 */
#pragma once
#include "framework/core/economy/IStorageItem.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {

class IStorageItemView;
using StorageItemViewDelegate = Delegate<void(Ref<IStorageItemView>)>;

struct StorageItemViewOptions {
    // Has no effect while shortNumbers is set.
    bool addCommas = true;
    // Put in front of the item's sprite id: "big_" and "coin" load "big_coin".
    std::string spriteIdPrefix;
    bool iconOnly = false;
    bool shortNumbers = false;
    // The id of a localized format: {0} is the amount, {1} the item's title.
    std::string amountTextKey;
    float imageAlpha = 1;
};

class IStorageItemView {
public:
    virtual ~IStorageItemView() = default;
    virtual const std::string& ItemId() const = 0;
    virtual std::int64_t Amount() const = 0;
    virtual void Populate(const Ptr<IStorageItem>& item, StorageItemViewDelegate onClick = {},
                          const StorageItemViewOptions& options = {}) = 0;
};

// A reward or a cost as an icon and an amount.
class BaseStorageItemView : public BaseViewComponent, public virtual IStorageItemView {
public:
    const std::string& ItemId() const override { return itemId; }
    std::int64_t Amount() const override { return amount; }
    void Populate(const Ptr<IStorageItem>& item, StorageItemViewDelegate onClick = {}, const StorageItemViewOptions& options = {}) override;

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;
    virtual void OnItemClicked();

    Ref<Label> itemAmountText;
    Ref<Button> itemButton;
    Ref<Image> itemImage;

private:
    std::string AmountText(const StorageItemViewOptions& options) const;

    // Replaced by each Populate. A call without `onClick` thus drops the earlier callback.
    StorageItemViewDelegate onClickCallback;
    std::string itemId;
    std::int64_t amount = 0;

    OPTIONAL(itemButton, itemImage)
    FIELDS(BaseStorageItemView, BaseViewComponent, itemAmountText, itemButton, itemImage)
};

}
