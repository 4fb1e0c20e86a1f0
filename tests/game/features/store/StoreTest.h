#pragma once
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/purchases/StandInAppStore.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/store/StoreManager.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {

// The real game, with functions to buy something in it.
class StoreTest : public LobbyScreenTest {
public:
    static Ptr<StoreProductVO> Product(std::string_view id) { return GameEngine::GetVO<StoreProductVO>(id); }
    static void OpenStore() { Play("wait for storeButton \n tap storeButton \n wait for StoreTile_CoinsHandful/buyButton \n wait 500ms"); }
    // Opens the app store's dialog for a product.
    static void Choose(std::string_view productId) { Press(Format("StoreTile_{0}/buyButton", productId)); }
    static void Pay() { Press("StandInPurchaseDialog/payButton"); }
    static void Confirm() { Press("StorePurchasePopupView/confirmButton"); }
    static bool IsAnyPurchaseUnfinished() {
        return Text::Contains(Files::Read(StandInAppStore::PathOf(CorvaneEngine::PlayerId())).value_or(""), "Receipt");
    }

    // Runs commands on the backend, and lets the client fetch what they have changed.
    void Arrange(const List<std::string>& commands) {
        for (const std::string& command : commands) backend.Command(command);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
    }
    // The backend grants the purchase, but its reply is lost. When the client asks again, the backend says that the receipt was used
    // before.
    void PayAndLoseTheReply() {
        Play("wait for StandInPurchaseDialog/payButton");
        backend.Command("fail damage buyProduct");
        backend.ForgetRequests();
        Press("StandInPurchaseDialog/payButton");
        ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("buyProduct") == 1; }));
        backend.Command(R"(set LastBatch.entries ["another"])");
        ASSERT_TRUE(StepUntil([] { return !Store().HasTransaction(); }));
        ForgetErrors();
    }
    // The backend's reply to a payment that arrives now, for an order from `orderTime`.
    static Ptr<PurchaseStoreProductServiceResponse> RedeemOrder(const std::string& productId, DateTime orderTime) {
        constexpr BackendService<PurchaseStoreProductServiceResponse, std::string, std::string, std::string, SecretField, std::string> buy{
            "StoreService", "buyProduct"};
        const StandInReceipt order{ApplicationIdentifier, Product(productId)->ProductId, Digest::NewGuid(), CorvaneEngine::PlayerId(),
                                   orderTime.UnixMilliseconds()};
        auto bought = buy("1", "Android", productId, order.Signed(), order.TransactionId);
        StepSeconds(1);
        return bought ? bought.Reply() : Create<PurchaseStoreProductServiceResponse>();
    }
    // A player who has bought before, on a day without a sale.
    void StartAsPayer() {
        Start();
        Arrange({"paid 100", "sale none"});
    }
};

}
