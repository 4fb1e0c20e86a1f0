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
    // How a purchase can end without `onSuccess`.
    enum class End {
        Refused,        // the product is inactive, or another purchase is running; `onEnded` is called during `Buy`
        NotDue,         // `askIfDue` has answered no, so that the app store wasn't opened
        Declined,       // the player has cancelled at the app store, or the payment failed
        Ordered,        // the payment has yet to be approved, which may take days; the goods come after that
        AlreadyGranted, // the backend had granted the purchase before; the player has the goods, or gets them in the lobby
        GivenUp         // the backend failed, and the player didn't want to try again
    };

    struct Hooks {
        // Asks the backend whether it still sells what the player sees, before the app store opens: he may have bought it on another
        // device. It isn't called for free products, which the backend gives only if they are due.
        Delegate<void(Delegate<void(bool)>)> askIfDue;
        // The goods are on the player's account, and only need to be shown. If the backend's first reply was lost, the event has a second
        // one, which only says what the purchase has brought.
        Delegate<void(const Ptr<StoreManagerEvent>&)> onSuccess;
        Delegate<void(End)> onEnded;
        // Gets true when the spinner appears, and false when it disappears, which is before `onSuccess` or `onEnded`.
        Delegate<void(bool)> onBusy;
        // Called each time that the backend has failed, before the popup opens.
        Delegate<void()> onFailure;
        // Whether the player is asked again if he really wants to give up.
        bool confirmsGivingUp = true;
        // The text of the spinner while a purchase from an earlier start of the game is completed.
        const char* pendingTextKey = "StorePendingProcessMsg";
    };

    static void Buy(const Ptr<StoreProductVO>& product, Hooks hooks, std::string_view email = {});
    // Gives these hooks the purchase that was interrupted and that the app store has sent again, unless the owner of `onSuccess` is
    // destroyed before.
    static void AwaitPending(Hooks hooks);
    // Makes an `askIfDue` for windows in the lobby. It fetches the player's latest state, and then calls `isDue`.
    static Delegate<void(Delegate<void(bool)>)> OnceFetched(Delegate<bool()> isDue);

    // How many purchases the player has paid for or ordered since the game was started.
    int Orders() const { return orders; }

    // Whether a window has called `AwaitPending`. Used by `StoreManager`.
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
