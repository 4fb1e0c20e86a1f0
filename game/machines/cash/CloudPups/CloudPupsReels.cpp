#include "game/machines/cash/CloudPups/CloudPupsReels.h"

#include "framework/core/extensions/IntegerExtensions.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"
#include "game/machines/cash/CloudPups/CloudPupsSlotDataSTO.h"

namespace Com::Velquor::Corvane::CloudPups {

// A symbol of this machine. On slow devices its wilds aren't animated, to spare these devices.
class CloudPupsReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleAnimation(bool animating) override {
        if (!animating || !StandsStill()) Base::ToggleAnimation(animating);
    }

private:
    bool StandsStill() const {
        const auto logic = OwnerReelView()->ActiveController();
        if (GameEngine::IsSdPerformance() && logic->IsWildSymbol(SymbolVO(), OwnerReelView()->ReelNumber(), ResultIndex())) return true;
        const auto data = logic->Data<CloudPupsSlotDataSTO>();
        return data && data->IsHyperBonus && data->ProgressivesWins > 0 && !IsScatterSymbol();
    }

    FIELDS(CloudPupsReelSymbolView, BaseReelSymbolComponent)
};

COMPONENT(CloudPupsHouseView)
COMPONENT(CloudPupsReelView)
COMPONENT(CloudPupsReelSymbolView)

bool CloudPupsHouseView::IsValidComponent() {
    return frames.Count() == CloudPupsTransferSymbol::NUM_OF_LEVELS && houses.Count() == CloudPupsTransferSymbol::NUM_OF_LEVELS &&
           Base::IsValidComponent();
}

void CloudPupsHouseView::SetLevel(int newLevel) {
    level = std::clamp(newLevel, std::max(level, 0), frames.Count() - 1);
    OwnerSceneObject().SetActive(true);
    HideReward();
}

void CloudPupsHouseView::BuildFrame(int newLevel) {
    ShowFrame(newLevel);
    animator->SetTrigger("Build");
}

void CloudPupsHouseView::ShowFrame(int newLevel) {
    SetLevel(newLevel);
    look->SetSprite(frames[level]);
}

void CloudPupsHouseView::BuildHouse() {
    SetLevel(level);
    look->SetSprite(houses[level]);
    animator->SetTrigger("Build");
}

void CloudPupsHouseView::Fall(std::int64_t value) {
    animator->SetTrigger("Fall");
    ShowReward(value);
}

void CloudPupsHouseView::Clear() {
    level = -1;
    OwnerSceneObject().SetActive(false);
}

void CloudPupsHouseView::ShowReward(std::int64_t value) {
    rewardText->SetText(IntegerExtensions::FormatWithCommas(value, true));
    rewardText->OwnerSceneObject().SetActive(true);
}

bool CloudPupsReelView::ShouldAnimateHardHatSymbols() const {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    const bool startsWithHats = machine.Data<CloudPupsSlotDataSTO>()->FreeGameMode == CloudPupsSlotDataSTO::FG_MODE_RESPIN;
    return machine.IsInFreeGame() || (machine.IsFreeGameTriggered() && startsWithHats);
}

void CloudPupsReelView::OnBounceSequenceDone() {
    Base::OnBounceSequenceDone();
    if (!ShouldAnimateHardHatSymbols()) return;
    for (const auto& symbol : CurrentResultSymbols())
        if (symbol->SymbolId() == GameSettings().CloudPupsHardHatSymbolId()) symbol->ToggleAnimation(true);
}

}
