#include "game/machines/respins/SacredBells/SacredBellsSettings.h"
#include "game/machines/respins/SacredBells/SacredBellsViews.h"

namespace Com::Velquor::Corvane::SacredBells {

COMPONENT(SacredBellsAccumulatorView)
COMPONENT(SacredBellsGridView)

void SacredBellsAccumulatorView::Display(int percentage, int progress, int count) {
    currentPercentage = percentage;
    currentProgress = progress;
    percentageText->SetText(Format("{0}%", percentage));
    ring->SetScale(float(count));
    ring->Show(float(progress));
}

void SacredBellsAccumulatorView::RefreshAccumulator(const SacredBellsFeature& feature) {
    const auto& levels = GameSettings().SacredBellsRespinSymbolThresholdsList();
    const int level = levels.FindIndex([&](const List<int>& entry) { return entry[0] == feature.Percentage; });
    Display(feature.Percentage, feature.Progress, level < 0 ? 0 : levels[level][1]);
}

void SacredBellsAccumulatorView::IncrementAccumulatorVisual() {
    const auto& levels = GameSettings().SacredBellsRespinSymbolThresholdsList();
    const int highest = levels.Last()[0];
    if (currentPercentage > highest || (currentPercentage == highest && currentProgress >= levels.Last()[1] - 1))
        return Display(GameSettings().SacredBellsPercentageLimit(), 0, 1);
    const int level = levels.FindIndex([&](const List<int>& entry) { return entry[0] == currentPercentage; });
    if (level < 0) return Display(highest, 0, 0);
    const int count = levels[level][1];
    if (currentProgress + 1 == count) Display(levels[level + 1][0], 0, count);
    else Display(currentPercentage, currentProgress + 1, count);
}

void SacredBellsGridView::Open(const Ref<SceneObject>& cells, int percentage, std::int64_t fullGridPrize) {
    cells->SetParentAndResetTransform(cellsTarget);
    cells->SetActive(true);
    percentageText->SetText(Format("{0}%", percentage));
    share->SetActive(percentage > 0);
    cashBonusText->SetText(Values::Shown(ToText(fullGridPrize)));
    ToggleTotal(false);
}

void SacredBellsGridView::ShowRespinsLeft(int left) {
    respinCounterText->SetText(Format(GetLocalizedString("SacredBellsRespinsRemaining"), left));
}

}
