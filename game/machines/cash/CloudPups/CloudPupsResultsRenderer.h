#pragma once
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"

namespace Com::Velquor::Corvane::CloudPups {

// If the spin has won a free game, turns the wheel before it shows the wins.
class CloudPupsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) override;

protected:
    void ExecutePlayFeatureSound() override;
    void ExecutePreHighlightAll() override;
    void RackWinnings() override;

private:
    CloudPupsMachineView& Machine() const { return *Cast<CloudPupsMachineView>(parentMachineView); }

    FIELDS(CloudPupsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
