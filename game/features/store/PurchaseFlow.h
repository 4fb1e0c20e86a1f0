#pragma once
#include "engine/core/Routine.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Corvane {

// Sells a product: shows the spinner, lets the player pay at the app store, and gets the goods from the backend. If the backend fails,
// popups let him try again, contact support or give up. Every screen must sell through this class:
//
//     PurchaseFlow::Hooks PondView::Selling() { return {.onSuccess = {this, &PondView::OnBought}, .onEnded = {this, &PondView::Refresh}}; }
//
//     PurchaseFlow::Buy(product, Selling());      // on the buy button
//     PurchaseFlow::AwaitPending(Selling());      // once filled, in a window that the lobby opens for an interrupted purchase
//
// Either `onSuccess` or `onEnded` is called, exactly once. The purchase continues even if the window that has started it is closed.
class PurchaseFlow : public Object {
public:
    // How a purchase has ended if not with `onSuccess`.
    enum class End {
        Refused,        // the product is inactive, or another purchase is running; `onEnded` is called during `Buy`
        NotDue,         // `askIfDue` has found that the player can't buy this now; the app store wasn't opened
        Declined,       // the player has cancelled at the app store, or the payment failed
        Ordered,        // the payment has yet to be approved, which may take days; the goods come after that
        AlreadyGranted, // the backend had granted the purchase before; the player has the goods, or gets them in the lobby
        GivenUp         // the backend failed, and the player didn't want to try again
    };

    struct Hooks {
        // Called before the app store opens. Asks the backend whether the player can still buy the product on the terms that he sees, as he
        // may have bought it on another device. Isn't called for free products, which the backend checks itself.
        Delegate<void(Delegate<void(bool)>)> askIfDue;
        // Called after a successful purchase, to show the goods, which the player already has. The event's reply lists them. Its other
        // members, such as `PlayerTO`, can be null.
        Delegate<void(const Ptr<StoreManagerEvent>&)> onSuccess;
        Delegate<void(End)> onEnded;
        // Gets true when the spinner appears, and false when it disappears, which is before `onSuccess` or `onEnded`.
        Delegate<void(bool)> onBusy;
        // The text on the spinner while the game completes a purchase that was interrupted when the game was closed.
        const char* pendingTextKey = "StorePendingProcessMsg";
    };

    static void Buy(const Ptr<StoreProductVO>& product, Hooks hooks, std::string_view email = {});
    // Waits for a purchase that was interrupted when the game ended, and that the app store now reports again. Calls `hooks` for it, unless
    // the owner of `onSuccess` has been destroyed by then.
    static void AwaitPending(Hooks hooks);
    // Returns an `askIfDue` for windows in the lobby. It fetches the player's latest data, and then calls `isDue`, which says whether he
    // can still buy the product. If fetching fails, he can't.
    static Delegate<void(Delegate<void(bool)>)> OnceFetched(Delegate<bool()> isDue);

    // How many products the player has ordered since the game was started. A purchase counts as soon as the app store has accepted it, even
    // if the payment or the goods come later.
    int Orders() const { return orders; }

    // Whether a window is waiting for an interrupted purchase with `AwaitPending`.
    bool IsPendingAwaited() const { return bool(awaiting.onSuccess); }

protected:
    void OnCreated() override;

private:
    void Begin(Hooks seller, std::string_view spinnerKey);
    Routine Ordering(Ptr<StoreProductVO> product, std::string email);
    Routine Fetching(Delegate<bool()> isDue, Delegate<void(bool)> onAnswer);
    void Listen(bool isOn);
    Hooks Finish();
    void EndAs(End end);

    void OnPendingPurchaseFound();
    void OnPurchaseSuccess(const Ptr<StoreManagerEvent>& event);
    void OnPurchaseCanceled(const Ptr<StoreManagerEvent>& event);
    void OnPurchaseFailed(const StoreManagerEvent& event);

    void ShowFailurePopup();
    void OnFailurePopupAnswered(int result);
    void OnGivingUpAnswered(int result);

    Hooks hooks, awaiting;
    int orders = 0;
};

}
