#include "game/slots/respins/RespinReelViews.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinReelSymbolView)
COMPONENT(BaseRespinReelView)
COMPONENT(BaseRespinIndependentReelView)

bool BaseRespinReelSymbolView::IsValidComponent() {
    return (!isRespinSymbol || (respinSymbolTextValue && !isDimmable)) && Base::IsValidComponent();
}

void BaseRespinReelSymbolView::Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) {
    Base::Populate(symbolVo, std::move(ownerReel));
    ToggleSymbolDimmer(false);
}

void BaseRespinReelSymbolView::OnReturnedToPool() {
    ToggleSymbolDimmer(false);
    SetDisplayedRespinSymbolValue("");
    ResetProgValueAlpha();
    Base::OnReturnedToPool();
}

void BaseRespinReelSymbolView::ToggleSymbolDimmer(bool dimmed) {
    isSymbolDimmed = dimmed;
    if (isDimmable) symbolImage->SetColor(dimmed ? Color{0.25f, 0.25f, 0.25f} : Color::White());
}

void BaseRespinReelSymbolView::SetDisplayedRespinSymbolValue(const std::string& text) {
    if (isRespinSymbol) Values::Write(*respinSymbolTextValue, text);
}

std::string BaseRespinReelSymbolView::GetDisplayedRespinSymbolValue() const { return isRespinSymbol ? respinSymbolTextValue->Text() : ""; }

void BaseRespinReelSymbolView::ToggleCollectAnimation(bool isEnabled) {
    if (!isRespinSymbol || !isEnabled) return;
    valueFade.Kill();
    valueFade = Tween::Fade(respinSymbolTextValue, 0, 0.5f);
}

void BaseRespinReelSymbolView::ResetProgValueAlpha() {
    valueFade.Kill();
    if (isRespinSymbol) respinSymbolTextValue->SetAlpha(1);
}

void BaseRespinReelSymbolView::PlaySymbolTextAnimator() {
    if (RespinSymbolTextAnimator) RespinSymbolTextAnimator->SetTrigger("Animate");
}

void BaseRespinReelSymbolView::ResetSymbolTextAnimator() {
    if (RespinSymbolTextAnimator) RespinSymbolTextAnimator->ResetTrigger("Animate");
}

void BaseRespinReelView::Populate(int number, const Ptr<SlotReelVO>& reelRow, Ref<BaseSlotsMachineView> machine, int index,
                                  const ReelStrip& symbolsSet) {
    col = number;
    RespinMachineView = Cast<BaseRespinMachineView>(machine);
    Base::Populate(number, reelRow, std::move(machine), index, symbolsSet);
}

bool BaseRespinReelView::IsRespinSymbol() const {
    const auto logic = CurrentController();
    return logic && row >= 0 && logic->IsRespinSymbol(col, row);
}

Ptr<BaseRespinSymbolInfo> BaseRespinReelView::InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const {
    return data.GetRespinSymbolInfoByIndex(ReelNumber(), symbolIndex);
}

Ref<BaseReelSymbolComponent> BaseRespinReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto symbol = Cast<BaseRespinReelSymbolView>(view);
    if (!symbol || !symbol->IsRespinSymbol() || !RespinMachineView) return view;
    const auto data = RespinMachineView->CurrentRespinSTO();
    // The record of a respin says nothing about the ordinary reels, only about the cells of the respin grid.
    const auto info = data && (!data->IsRespin || IsIndependentReel()) ? InfoAt(*data, symbolIndex) : nullptr;
    symbol->SetDisplayedRespinSymbolValue(
        Values::TextOf(info.Get(), RespinMachineView->FillerValues(), ActiveController()->PendingPlayerBet()));
    return view;
}

void BaseRespinReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (clearsValues)
        for (const auto& view : currentResultSymbols) Cast<BaseRespinReelSymbolView>(view)->SetDisplayedRespinSymbolValue("");
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void BaseRespinReelView::OnBounceDownComplete() {
    const auto isHeld = [](const auto& view) {
        const auto symbol = Cast<BaseRespinReelSymbolView>(view);
        return symbol && symbol->IsRespinSymbol();
    };
    if (!heldLandingSetting.empty() && currentResultSymbols.Any(isHeld))
        AudioUtils::PlayAudioClip(RespinMachineView->OwnSetting(heldLandingSetting));
    Base::OnBounceDownComplete();
}

void BaseRespinIndependentReelView::Populate(int cellRow, int cellCol, Ref<BaseSlotsMachineView> machine) {
    row = cellRow;
    const ReelStrip& strip = Cast<BaseRespinMachineView>(machine)->RespinSet(cellCol);
    Populate(cellCol, GameEngine::GetVO<SlotReelVO>(ReelIdPrefix() + ToText(cellCol + 1)), machine, -1, strip);
    ToggleOnTop(false);
}

bool BaseRespinIndependentReelView::IsRespinSymbol() const {
    if (extraGrid < 0) return Base::IsRespinSymbol();
    return Rules::CellText::Read(RespinMachineView->ExtraGridResult(extraGrid).held).Contains(Cell{col, row});
}

Ptr<BaseRespinSymbolInfo> BaseRespinIndependentReelView::GetCurrentSymbolInfo() const {
    const auto isHere = [&](const Ptr<BaseRespinSymbolInfo>& info) { return info && info->Col == col && info->Row == row; };
    if (extraGrid >= 0) return RespinMachineView->ExtraGridResult(extraGrid).symbols.Find(isHere);
    const auto data = RespinMachineView->CurrentRespinSTO();
    return data ? data->GetRespinSymbolInfo(col, row) : nullptr;
}

void BaseRespinIndependentReelView::MatchSymbol(const std::string& symbolId) {
    const auto logic = RespinMachineView->RespinLogicController();
    const ReelStrip& strip = RespinMachineView->RespinSet(col);
    const bool isHeld = symbolId == logic->RespinSymbolId();
    const int index =
        isHeld ? logic->FixedRespinSymbolIndex(strip) : strip.FindIndex([&](const auto& symbol) { return symbol->Id() == symbolId; });
    if (index < 0) return;
    SetReelDisplayedSymbols(index, strip);
    if (isHeld) DisplayedSymbol()->ToggleAnimation(true);
}

void BaseRespinIndependentReelView::Spin(int result, const ReelStrip&, int extendTimeByMS, std::string_view stopSoundId) {
    if (IsRespinSymbol()) OnBounceSequenceDone();
    else Base::Spin(result, RespinMachineView->RespinSet(col), extendTimeByMS, stopSoundId);
}

// Lets the cells of the respin grid stop column by column. One by one, as `symbolBuffer` says, would take too long.
void BaseRespinIndependentReelView::ForceStop(int symbolBuffer, bool cancelSoundOverride) {
    Base::ForceStop(std::min(symbolBuffer, col), cancelSoundOverride);
}

Ref<BaseReelSymbolComponent> BaseRespinIndependentReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex,
                                                                               bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    if (const auto symbol = Cast<BaseRespinReelSymbolView>(view)) symbol->ToggleSymbolDimmer(true);
    return view;
}

void BaseRespinIndependentReelView::OnBounceSequenceDone() {
    if (IsRespinSymbol()) DisplayedSymbol()->ToggleAnimation(true);
    Base::OnBounceSequenceDone();
}

}
