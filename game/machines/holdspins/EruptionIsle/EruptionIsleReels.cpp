#include "game/machines/holdspins/EruptionIsle/EruptionIsleReels.h"

#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane::EruptionIsle {

COMPONENT(EruptionIsleReelSymbolView)
COMPONENT(EruptionIsleReelView)

void EruptionIsleReelSymbolView::ToggleAnimation(bool animating) {
    if (!animating || SymbolVO() != Machine()->ActiveSlotsConfigVO()->WildSymbolsVOs().First()) Base::ToggleAnimation(animating);
}

void EruptionIsleReelSymbolView::ToggleSymbolDimmer(bool isDimmed) {
    symbolImage->SetColor(isDimmed ? Color{0.25f, 0.25f, 0.25f} : Color::White());
}

void EruptionIsleReelSymbolView::SetLavaBallText(std::string_view text) {
    if (lavaBallText) lavaBallText->SetText(text);
}

void EruptionIsleReelSymbolView::ShowMark(std::int64_t multiplier) {
    if (wildMultiplierText) wildMultiplierText->SetText(multiplier > 1 ? ToText(multiplier) + "x" : "");
}

void EruptionIsleReelSymbolView::OnReturnedToPool() {
    BlockInfo = nullptr;
    SetLavaBallText("");
    Base::OnReturnedToPool();
}

Ref<EruptionIsleMachineView> EruptionIsleReelView::EruptionIsleMachine() const { return Cast<EruptionIsleMachineView>(OwnerMachineView()); }

void EruptionIsleReelView::SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) {
    Base::SetReelDisplayedSymbols(index, symbolsSet);
    if (!IsSpinning()) TellLavaValues();
}

void EruptionIsleReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    if (EruptionIsleMachine()->CurrentFreeGameGem() != EruptionIsleGemTypeEnum::Jadeite) Covers().TurnAway();
}

Ref<BaseReelSymbolComponent> EruptionIsleReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    if (const auto symbol = Cast<EruptionIsleReelSymbolView>(view))
        symbol->ToggleSymbolDimmer(EruptionIsleMachine()->ShouldDimSymbols() &&
                                   symbol->SymbolId() != GameSettings().EruptionIsleLavaBallSymbolId());
    return view;
}

Ref<EruptionIsleReelSymbolView> EruptionIsleReelView::GenerateBlockSymbol() {
    return Cast<EruptionIsleReelSymbolView>(GetViewFromThePool(GameSettings().EruptionIsleLavaBallSymbolId(), -1, true));
}

void EruptionIsleReelView::OnBounceSequenceDone() {
    TellLavaValues();
    for (const auto& ball : LavaBalls()) ball->TextAnimator()->SetTriggerIfActive("Land");
    Base::OnBounceSequenceDone();
}

List<Ref<EruptionIsleReelSymbolView>> EruptionIsleReelView::LavaBalls() const {
    return CurrentResultSymbols()
        .Where([](const auto& view) { return view->SymbolId() == GameSettings().EruptionIsleLavaBallSymbolId(); })
        .Select([](const auto& view) { return Cast<EruptionIsleReelSymbolView>(view); });
}

// Writes on each lava ball that has landed how many coins it pays. Call it only while the reel is at rest, as a turning reel uses the
// balls' views for other symbols.
void EruptionIsleReelView::TellLavaValues() {
    const auto data = OwnerMachineView()->Data<EruptionIsleSlotDataSTO>();
    if (!data) return;
    for (const auto& ball : LavaBalls()) ball->SetLavaBallText(Values::Shown(ToText(data->DefaultBlockValue)));
}

}
