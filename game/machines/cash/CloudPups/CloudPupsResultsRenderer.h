#pragma once
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"

namespace Com::Velquor::Corvane::CloudPups {

// Turns the wheel before it shows the wins, and leaves the free game's last count to the wolf.
class CloudPupsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::int64_t AccumulatedWinnings() const override { return Base::AccumulatedWinnings() - Machine().UncollectedWinnings(); }
    bool IsManualRacking() const override { return Machine().IsLastFreeSpin(); }
    void SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) override;
    // For the wins of the last free spin's lines.
    void PlayCustomWinTune();

protected:
    void ExecutePlayFeatureSound() override;
    void ExecutePreHighlightAll() override;
    void RackWinnings() override;

private:
    CloudPupsMachineView& Machine() const { return *Cast<CloudPupsMachineView>(parentMachineView); }

    FIELDS(CloudPupsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
