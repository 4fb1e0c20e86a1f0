#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Corvane {

class MultiplierWheel;

// The free spin that a first purchase brings: congratulations, then the wheel. Its seller shows the base part before and the wheel's part
// afterwards, and keeps this object meanwhile.
class FirstPurchaseBonus : public Object {
public:
    // Empty when the reply names none. The whole amount is the base part then.
    static Ptr<FPBWheelVO> WedgeOf(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t BasePart(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t WheelPart(const PurchaseStoreProductServiceResponse& reply);

    // The popups fill `parent`, and go with it.
    FirstPurchaseBonus(Ptr<PurchaseStoreProductServiceResponse> reply, Ref<SceneObject> parent) : reply(std::move(reply)), parent(parent) {}

    // Calls one of the two. Without a wedge, or without its assets, it is closed at once.
    void Run(Delegate<void()> whenCollected, Delegate<void()> whenClosed);

private:
    template <class View> Ref<View> Show(const std::string& assetId);
    void Congratulate();
    void ShowWheel();

    Ptr<PurchaseStoreProductServiceResponse> reply;
    Ref<SceneObject> parent;
    Delegate<void()> onCollected, onClosed;
};

// A word about the first purchase: the lobby's reminder before it, or the congratulations after it.
class FirstPurchasePopupView : public BaseWindowView {
public:
    void Populate(Delegate<void()> onProceed, Delegate<void()> whenClosed);

private:
    Ref<Button> proceedButton;

    OPTIONAL(closeButton)
    FIELDS(FirstPurchasePopupView, BaseWindowView, proceedButton)
};

// The first purchase's wheel, which spins at once.
class FPBFreeSpinPopupViewWithWheel : public BaseWindowView {
public:
    void Populate(const PurchaseStoreProductServiceResponse& reply, Delegate<void()> onCollect, Delegate<void()> whenClosed);

private:
    Ref<MultiplierWheel> multiplierWheel;
    Ref<Label> amountText;

    OPTIONAL(closeButton)
    FIELDS(FPBFreeSpinPopupViewWithWheel, BaseWindowView, multiplierWheel, amountText)
};

}
