#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

struct StoreManagerEvent;

// The backend's answer to where the player stands in his chain.
struct ChainSalesEvents : BaseGameEvent {
    static constexpr const char* OnGetCurrentChainSalesInfoSuccess = "ChainSalesEvents.OnGetCurrentChainSalesInfoSuccess";
    static constexpr const char* OnGetCurrentChainSalesInfoFailure = "ChainSalesEvents.OnGetCurrentChainSalesInfoFailure";

    explicit ChainSalesEvents(std::string_view eventType, Ptr<ChainSalesPlayerInfoTO> info = {})
        : BaseGameEvent(eventType), ChainSalesPlayerInfoTo(std::move(info)) {}

    Ptr<ChainSalesPlayerInfoTO> ChainSalesPlayerInfoTo;
};

// The player's chain sale. The backend knows his place in it, and is asked after every purchase of a level.
class ChainSalesManager : public Object, public virtual IChainSales {
public:
    static constexpr const char* LastDisplayDateKey = "ChainSalesManager.CSLDDK";

    // Each of these is empty without a record, or if the record names no row.
    Ptr<ChainSalesPlayerInfoTO> ActiveChainSalesInfoTO() const;
    Ptr<ChainSalesVO> ActiveChainSalesVO() const;
    Ptr<ChainSalesLevelVO> ActiveChainSalesLevelVO() const;
    // The levels that he has yet to buy.
    ChainLevels ActiveChainSalesLevelVOS() const;

    std::optional<DateTime> EndTime() const override;
    // Ends in one of the `ChainSalesEvents`, and says whether it has come.
    void GetCurrentChainSalesInfo(Delegate<void(bool)> onEnded = {}) { Start(AskForPosition(std::move(onEnded))); }
    // Until the position has come, the level that is known as the next one may be one that the player has bought already.
    bool IsPositionAwaited() const { return positionsAwaited > 0; }

    // The popup that announces the sale keeps its distance by the device's clock.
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

// Throws before the start-up has made it.
ChainSalesManager& ChainSales();

}
