#include "game/machines/respins/SacredBells/SacredBellsViews.h"

namespace Com::Velquor::Corvane::SacredBells {

COMPONENT(SacredBellsReelSymbolView)
COMPONENT(SacredBellsIndependentReelView)

using Constants = SacredBellsConstants;

void SacredBellsReelSymbolView::OnReturnedToPool() {
    Base::OnReturnedToPool();
    ToggleValueText(false);
    for (const char* feature : {Constants::EXTRA_SPIN_FEATURE_NAME, Constants::ULTRA_FEATURE_NAME, Constants::DOUBLE_FEATURE_NAME})
        ToggleFeatureSymbol(false, feature);
}

void SacredBellsReelSymbolView::SetDisplayedRespinSymbolValue(const std::string& text) {
    Base::SetDisplayedRespinSymbolValue(text);
    if (const auto machine = Cast<SacredBellsMachineView>(Machine()); machine && machine->IsRespin()) ToggleValueText(true);
}

void SacredBellsReelSymbolView::ToggleValueText(bool isShown) {
    if (isRespinSymbol) ValueTextTransform().SetActive(isShown);
}

void SacredBellsReelSymbolView::ToggleFeatureSymbol(bool isShown, std::string_view feature) {
    if (!isRespinSymbol) return;
    if (feature == Constants::EXTRA_SPIN_FEATURE_NAME) extraSpinSymbol->SetActive(isShown);
    if (feature == Constants::ULTRA_FEATURE_NAME) ultraSymbol->SetActive(isShown);
    if (feature == Constants::DOUBLE_FEATURE_NAME) doubleSymbol->SetActive(isShown);
}

bool SacredBellsIndependentReelView::ShouldSpin() const {
    const auto data = Record();
    return data->RespinsLeft(Grid()) > 0 && data->BellsHeld(Grid()) < RespinMachineView->MaximumNumberOfRespinSymbols();
}

void SacredBellsIndependentReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (ShouldSpin()) Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    else OnBounceSequenceDone();
}

// Writes its coins on a bell that lands. The machine's booster may raise a bell later, while the player looks on. The reply's value already
// includes that, so it is subtracted here.
Ref<BaseReelSymbolComponent> SacredBellsIndependentReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex,
                                                                                bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto bell = Cast<SacredBellsReelSymbolView>(view);
    if (!bell || !bell->IsRespinSymbol()) return view;
    bell->ToggleValueText(true);
    const auto info = GetCurrentSymbolInfo();
    if (!info) return view;
    const std::int64_t added = Record()->GetAdditionalSymbolValue(Grid(), {IndependentCol(), IndependentRow()});
    if (info->Value < 1) GameEngine::LogError("Could not find value for symbol{0} and index {1}", symbolId, symbolIndex);
    else if (added > 0) bell->SetDisplayedRespinSymbolValue(ToText(info->Value - added));
    return view;
}

}
