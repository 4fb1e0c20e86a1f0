#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Corvane {

class MultiplierWheel;

// Shows the bonus wheel after a first purchase. The coins that the player sees before the spin are `BasePart`, and the wheel adds
// `WheelPart`. Keep this object until one of `Run`'s delegates is called.
class FirstPurchaseBonus : public Object {
public:
    // The wedge at which the bonus wheel stops. Null if the purchase has no bonus; `BasePart` is then all of its coins.
    static Ptr<FPBWheelVO> WedgeOf(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t BasePart(const PurchaseStoreProductServiceResponse& reply);
    static std::int64_t WheelPart(const PurchaseStoreProductServiceResponse& reply);

    // The popups open inside `parent`, and are destroyed together with it.
    FirstPurchaseBonus(Ptr<PurchaseStoreProductServiceResponse> reply, Ref<SceneObject> parent) : reply(std::move(reply)), parent(parent) {}

    // Congratulates the player in a popup, and then spins the wheel in another. Calls `whenCollected` once he has collected the coins, or
    // `whenClosed` if he closes a popup before that. Also calls `whenClosed` if the purchase has no bonus, or if the first popup can't be
    // loaded.
    void Run(Delegate<void()> whenCollected, Delegate<void()> whenClosed);

private:
    template <class View> Ref<View> Show(const std::string& assetId);
    void Congratulate();
    void ShowWheel();

    Ptr<PurchaseStoreProductServiceResponse> reply;
    Ref<SceneObject> parent;
    Delegate<void()> onCollected, onClosed;
};

// The popup before the first purchase, which promises the bonus, and the popup after it, which congratulates the player.
class FirstPurchasePopupView : public BaseWindowView {
public:
    void Populate(Delegate<void()> onProceed, Delegate<void()> whenClosed);

private:
    Ref<Button> proceedButton;

    OPTIONAL(closeButton)
    FIELDS(FirstPurchasePopupView, BaseWindowView, proceedButton)
};

// The popup with the bonus wheel of a first purchase. The wheel spins at once.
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
