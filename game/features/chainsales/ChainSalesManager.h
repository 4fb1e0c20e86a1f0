#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

struct StoreManagerEvent;

// Sent when the backend has answered which product of the chain sale the player can buy next, or when the request has failed.
struct ChainSalesEvents : BaseGameEvent {
    static constexpr const char* OnGetCurrentChainSalesInfoSuccess = "ChainSalesEvents.OnGetCurrentChainSalesInfoSuccess";
    static constexpr const char* OnGetCurrentChainSalesInfoFailure = "ChainSalesEvents.OnGetCurrentChainSalesInfoFailure";

    explicit ChainSalesEvents(std::string_view eventType, Ptr<ChainSalesPlayerInfoTO> info = {})
        : BaseGameEvent(eventType), ChainSalesPlayerInfoTo(std::move(info)) {}

    Ptr<ChainSalesPlayerInfoTO> ChainSalesPlayerInfoTo;
};

// The player's chain sale: a row of products (levels), which he can buy only one after the other. The backend decides which is next, and is
// asked again after every purchase.
class ChainSalesManager : public Object, public virtual IChainSales {
public:
    static constexpr const char* LastDisplayDateKey = "ChainSalesManager.CSLDDK";

    // Each of these is null if the player has no sale, or if his record names a row that doesn't exist.
    Ptr<ChainSalesPlayerInfoTO> ActiveChainSalesInfoTO() const;
    Ptr<ChainSalesVO> ActiveChainSalesVO() const;
    Ptr<ChainSalesLevelVO> ActiveChainSalesLevelVO() const;
    // The products ("levels") that the player has yet to buy in this sale, the next one first.
    ChainLevels ActiveChainSalesLevelVOS() const;

    std::optional<DateTime> EndTime() const override;
    // Asks the backend which product of the sale the player can buy next. Then sends one of the `ChainSalesEvents`, and tells `onEnded`
    // whether an answer has come.
    void GetCurrentChainSalesInfo(Delegate<void(bool)> onEnded = {}) { Start(AskForPosition(std::move(onEnded))); }
    // Whether the backend is being asked. Until it answers, `ActiveChainSalesLevelVO` may be a level that the player has already bought.
    bool IsPositionAwaited() const { return positionsAwaited > 0; }

    // Whether the popup that announces the sale may show again: some hours must have passed since the last time, by the device's clock.
    bool CanSeeChainSalesAgain() const;
    void OnChainSalesDisplayed();

    std::string ServiceReport() const override;
    void Destroy() override {}

protected:
    void OnCreated() override;

private:
    void OnPurchaseGranted(const StoreManagerEvent& event);
    Routine AskForPosition(Delegate<void(bool)> onEnded);

    int positionsAwaited = 0;
};

// Returns the service. Throws if the game's start hasn't registered it yet.
ChainSalesManager& ChainSales();

}
