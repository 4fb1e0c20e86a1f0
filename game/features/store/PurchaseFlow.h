#pragma once
#include "engine/core/Routine.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Corvane {

// The one way to sell: spinner, app store, backend, and after a failure the popups that retry, call support or give up.
//
//     PurchaseFlow::Hooks PondView::Selling() { return {.onSuccess = {this, &PondView::OnBought}, .onEnded = {this, &PondView::Refresh}}; }
//
//     PurchaseFlow::Buy(product, Selling());      // on the buy button
//     PurchaseFlow::AwaitPending(Selling());      // once filled, in a window that the lobby opens for an interrupted purchase
//
// Exactly one of `onSuccess` and `onEnded` comes. The flow belongs to the store: it goes on to its end when the seller is gone.
class PurchaseFlow : public Object {
public:
    // The ways to end without a grant.
    enum class End {
        Refused,        // it never began: the product is inactive, or another purchase is open. This comes inside `Buy`
        NotDue,         // it never began: the backend sells him something else by now, or has not answered
        Declined,       // cancelled or failed at the app store
        Ordered,        // the app store delivers it once the payment is approved, perhaps days later
        AlreadyGranted, // the backend knew the receipt. The player has the goods from before, or gets them in the lobby
        GivenUp         // the backend failed, and the player would not try again
    };

    struct Hooks {
        // Called before the app store opens, as his other device may have bought meanwhile: asks the backend, and answers whether it still
        // sells what he is shown. It is not called for a free product, which the backend gives only when it is due.
        Delegate<void(Delegate<void(bool)>)> askIfDue;
        // Coins and items are stored, and the shares have taken the reply: only the show is left. It also comes for a purchase whose first
        // reply was lost; the second says only what it has brought.
        Delegate<void(const Ptr<StoreManagerEvent>&)> onSuccess;
        Delegate<void(End)> onEnded;
        // True as the spinner comes; false as it goes, before either of the two above.
        Delegate<void(bool)> onBusy;
        // Called each time that the backend has failed, before the popup.
        Delegate<void()> onFailure;
        // Whether giving up asks "are you sure?" first.
        bool confirmsGivingUp = true;
        // What the spinner says while an interrupted purchase is finished.
        const char* pendingTextKey = "StorePendingProcessMsg";
    };

    static void Buy(const Ptr<StoreProductVO>& product, Hooks hooks, std::string_view email = {});
    // These hooks get the purchase that the app store has delivered again, for as long as the owner of `onSuccess` lives.
    static void AwaitPending(Hooks hooks);
    // An `askIfDue` for the lobby's windows: `isDue` is called once the game knows what his other device has done.
    static Delegate<void(Delegate<void(bool)>)> OnceFetched(Delegate<bool()> isDue);

    // How many purchases he has paid for or ordered since the game has started.
    int Orders() const { return orders; }

    // The store's manager asks whether a window waits for an interrupted purchase.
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
