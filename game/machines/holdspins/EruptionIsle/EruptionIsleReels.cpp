#include "game/machines/holdspins/EruptionIsle/EruptionIsleReels.h"

#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane::EruptionIsle {

COMPONENT(EruptionIsleReelSymbolView)
COMPONENT(EruptionIsleReelView)

// The symbols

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

// The reels

Ref<EruptionIsleMachineView> EruptionIsleReelView::EruptionIsleMachine() const { return Cast<EruptionIsleMachineView>(OwnerMachineView()); }

void EruptionIsleReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    if (EruptionIsleMachine()->CurrentFreeGameGem() != EruptionIsleGemTypeEnum::Jadeite) Covers().Release();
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
    const std::string value = Values::Shown(ToText(OwnerMachineView()->Data<EruptionIsleSlotDataSTO>()->DefaultBlockValue));
    for (const auto& view : CurrentResultSymbols()) {
        const auto symbol = Cast<EruptionIsleReelSymbolView>(view);
        if (symbol->SymbolId() != GameSettings().EruptionIsleLavaBallSymbolId()) continue;
        symbol->SetLavaBallText(value);
        symbol->TextAnimator()->SetTriggerIfActive("Land");
    }
    Base::OnBounceSequenceDone();
}

}
