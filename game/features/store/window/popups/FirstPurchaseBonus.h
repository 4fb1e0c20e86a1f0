#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Corvane {

class MultiplierWheel;

// The free spin of a wheel after a first purchase. Its owner must keep this object until one of the delegates is called. It shows
// `BasePart` of the coins before, and `WheelPart` after the spin.
class FirstPurchaseBonus : public Object {
public:
    // The wedge that the wheel will show. Null if the reply has none; then all coins are the base part.
    static Ptr<FPBWheelVO> WedgeOf(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t BasePart(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t WheelPart(const PurchaseStoreProductServiceResponse& reply);

    // The popups open inside `parent`, and are destroyed with it.
    FirstPurchaseBonus(Ptr<PurchaseStoreProductServiceResponse> reply, Ref<SceneObject> parent) : reply(std::move(reply)), parent(parent) {}

    // Calls one of the delegates: `whenClosed` if the player closes a popup, or at once if there is no wedge or its assets can't be loaded.
    void Run(Delegate<void()> whenCollected, Delegate<void()> whenClosed);

private:
    template <class View> Ref<View> Show(const std::string& assetId);
    void Congratulate();
    void ShowWheel();

    Ptr<PurchaseStoreProductServiceResponse> reply;
    Ref<SceneObject> parent;
    Delegate<void()> onCollected, onClosed;
};

// A popup about the first purchase: before it, the lobby's reminder, and after it, the congratulations.
class FirstPurchasePopupView : public BaseWindowView {
public:
    void Populate(Delegate<void()> onProceed, Delegate<void()> whenClosed);

private:
    Ref<Button> proceedButton;

    OPTIONAL(closeButton)
    FIELDS(FirstPurchasePopupView, BaseWindowView, proceedButton)
};

// The popup with the first purchase's wheel, which spins at once.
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
