#pragma once
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"

namespace Com::Velquor::Corvane::CloudPups {

// Shows the wins of a spin. If the spin has won a free game, first turns the wheel that chooses one of the four free games.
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
