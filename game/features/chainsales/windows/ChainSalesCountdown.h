#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// The time that is left of the player's sale. The sale is over as well when a fetch has brought another in its place.
class ChainSalesCountdown : public BaseViewComponent {
public:
    // Stands still when no sale is active.
    void Populate(Delegate<void()> onExpired);
    bool IsExpired() const { return isExpired; }

private:
    void OnFrameUpdate();

    Delegate<void()> onExpired;
    std::int64_t endEpochSecond = 0;
    bool isExpired = false;

    Ref<Label> countdownTimerText;

    FIELDS(ChainSalesCountdown, BaseViewComponent, countdownTimerText)
};

}
