// A reel's set-up, pools, masks and highlights. Its motion is in ReelMotion.cpp.
#include "game/slots/reels/BaseReelView.h"

#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/Anticipation.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelAnticipationView.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(BaseReelView)

namespace {

// The tint of a reel's background (the drum) while it is darkened. It is not quite grey, or marble and ice would look like concrete.
constexpr Color DuskOnDrum{0.6f, 0.57f, 0.7f};

float HeightOf(const Ref<BaseReelSymbolComponent>& view) { return view->OwnerSceneObject().AnchoredPosition().y; }

IObjectPoolManager& PoolsWith(std::string_view id) {
    IObjectPoolManager& pools = *GameEngine::ObjectPoolManager();
    if (!pools.HasPool(id)) pools.CreateManualPool(id);
    return pools;
}

// Gives the object another parent without moving it on the screen. Its new position is calculated, and so not quite exact. If both parents
// stand in the same place, the object therefore keeps its old position.
void MoveKeepingPlace(SceneObject& object, const Ref<SceneObject>& container) {
    const Vec2 before = object.AnchoredPosition();
    object.SetParent(container);
    const Vec2 shift = object.AnchoredPosition() - before;
    if (std::abs(shift.x) + std::abs(shift.y) < 0.05f) object.SetAnchoredPosition(before);
}

}

bool BaseReelView::IsValidComponent() { return Base::IsValidComponent() && numberOfDisplayedSymbols > 0; }

void BaseReelView::OnComponentReady() {
    CalculateBounds();
    maskedSymbolsContainer->RemoveAllChildren();
}

void BaseReelView::OnComponentDestroyed() {
    StopMotion();
    auto* pools = GameEngine::FindService<IObjectPoolManager>();
    if (!pools || !reelVO) return;
    for (const auto& symbol : reelVO->SymbolsVOs())
        if (pools->HasPool(symbol->Id)) pools->DestroyManualPool(symbol->Id);
}

void BaseReelView::CalculateBounds() {
    upperBound = maskedSymbolsContainer->Height() / 2;
    lowerBound = -upperBound;
    symbolWidth = maskedSymbolsContainer->Width();
    symbolHeight = maskedSymbolsContainer->Height() / float(numberOfDisplayedSymbols);
}

Rect BaseReelView::GetImageWorldRect(int index) const {
    if (index < 0 || index >= numberOfDisplayedSymbols) ThrowRange(index, numberOfDisplayedSymbols);
    return {maskedSymbolsContainer->LocalToWorld({-symbolWidth / 2, RowY(index + 1)}),
            maskedSymbolsContainer->LocalToWorld({symbolWidth / 2, RowY(index)})};
}

Ref<BaseSlotsLogicController> BaseReelView::ActiveController() const { return ownerMachineView->ActiveController(); }

void BaseReelView::Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                            const ReelStrip& symbolsSet) {
    SetReelNumber(number);
    SetReelVO(row);
    ownerMachineView = std::move(machine);
    CalculateBounds(); // OnComponentReady does this, too, but for a hidden reel it is called later
    // Each symbol needs one view now, which gets its pictures and its animation ready. More views are made when a reel first needs them.
    for (const auto& symbol : row->SymbolsVOs())
        if (!GameEngine::ObjectPoolManager()->HasPool(symbol->Id)) IncrementPoolInstances(symbol, 1);
    SetReelDisplayedSymbols(index, symbolsSet);
    if (!anticipationView && GameSettings().AnticipationVFXEnabled()) CreateAnticipationView();
}

void BaseReelView::CreateAnticipationView() {
    anticipationView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseReelAnticipationView>(AnticipationAssetId);
    if (!anticipationView) return;
    anticipationView->Populate(this);
    anticipationView->Hide();
    anticipationView->OwnerSceneObject().SetParentAndResetTransform(Transform());
}

void BaseReelView::SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) {
    const auto logic = ActiveController();
    if (!symbolsSet.IsEmpty()) currentSymbolsSet = symbolsSet;
    else currentSymbolsSet = logic->SlotsConfigVO()->DynamicReels ? logic->CurrentReelsSymbols()[ReelNumber()] : logic->Symbols();

    for (const auto& view : std::exchange(currentDisplayedSymbolsList, {})) ReturnViewToThePool(view);
    currentResultSymbols.Clear();

    faceIndex = index < 0 ? -1 : OnStrip(index);
    nextSymbolIndex = index < 0 ? Random::Shared().Index(currentSymbolsSet.Count()) : OnStrip(index - RowsAbove());
    for (int row = -RowsAbove(); row < numberOfDisplayedSymbols + RowsAbove(); ++row) {
        const auto view = currentDisplayedSymbolsList.Add(TakeStripView(nextSymbolIndex, RowY(row)));
        nextSymbolIndex = OnStrip(nextSymbolIndex + 1);
        if (row < 0 || row >= numberOfDisplayedSymbols) continue;
        currentResultSymbols.Add(view);
        if (view->UnMaskOnStop()) Place(*view, unmaskedSymbolsContainer, RowY(row));
    }
    SetSymbolsResultIndex();
    ResortSymbolDepths();

    if (!isMoving) return HideNeighbours();
    faceIndex = spinResult = spinResult < 0 ? -1 : OnStrip(spinResult);
    if (spinResult >= 0) AimFeed();
}

int BaseReelView::OnStrip(int index) const {
    const int length = currentSymbolsSet.Count();
    if (length == 0) Throw("The reel [" + OwnerSceneObject().Path() + "] has no strip");
    return (index % length + length) % length;
}

Ref<BaseReelSymbolComponent> BaseReelView::ExchangeView(Ref<BaseReelSymbolComponent> leaving, std::string_view symbolId, int symbolIndex) {
    ReturnViewToThePool(std::move(leaving));
    return GetViewFromThePool(symbolId, symbolIndex);
}

Ref<BaseReelSymbolComponent> BaseReelView::TakeStripView(int index, float y, Ref<BaseReelSymbolComponent> leaving) {
    const Ptr<BaseSlotSymbol> symbol = currentSymbolsSet[index];
    const auto view = leaving ? ExchangeView(std::move(leaving), symbol->Id(), index) : GetViewFromThePool(symbol->Id(), index);
    Place(*view, maskedSymbolsContainer, y);
    view->SetIndex(index);
    view->SetSymbol(symbol);
    return view;
}

void BaseReelView::Place(BaseReelSymbolComponent& view, const Ref<SceneObject>& container, float y) const {
    SceneObject& object = view.OwnerSceneObject();
    object.SetParentAndResetTransform(container);
    object.SetSize(SymbolSize());
    object.SetAnchoredPosition({0, y});
}

void BaseReelView::IncrementPoolInstances(const Ptr<SlotSymbolVO>& symbolVo, int delta) {
    IObjectPoolManager& pools = PoolsWith(symbolVo->Id);
    for (int i = 0; i < delta; ++i) {
        const auto view =
            GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseReelSymbolComponent>(symbolVo->ReelSymbolAssetId);
        view->Populate(symbolVo, this);
        view->ToggleHighlight(false);
        pools.ReturnInstanceToManualPool(symbolVo->Id, view);
    }
}

Ref<BaseReelSymbolComponent> BaseReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const Cell cell{ReelNumber(), forSymbolSwap ? -1 : ResultRowOf(symbolIndex)};
    const Shown shown = ActiveController()->Resolve({symbolId, forSymbolSwap ? Shown::Use::Swap : Shown::Use::Drawing, cell, symbolIndex});
    symbolId = shown.Id();

    auto view = PoolsWith(symbolId).GetInstanceFromManualPool<BaseReelSymbolComponent>(symbolId);
    if (!view) {
        const auto symbol = GameEngine::GetVO<SlotSymbolVO>(symbolId);
        if (!symbol) {
            GameEngine::LogError("Unknown slot symbol [{0}]", symbolId);
            return {};
        }
        IncrementPoolInstances(symbol, 1);
        view = PoolsWith(symbolId).GetInstanceFromManualPool<BaseReelSymbolComponent>(symbolId);
    }
    view->SetOwnerReelView(this);
    view->ShowMark(shown.Mark());
    return view;
}

void BaseReelView::ReturnViewToThePool(Ref<BaseReelSymbolComponent> view) {
    PoolsWith(view->SymbolId()).ReturnInstanceToManualPool(view->SymbolId(), view);
}

bool BaseReelView::IsInMainWindow() const { return ownerMachineView->Reels().At(ReelNumber()).Get() == this; }

int BaseReelView::ResultRowOf(int symbolIndex) const {
    if (faceIndex < 0 || symbolIndex < 0) return -1;
    const auto& indices = ActiveController()->CurrentSpinIndices();
    if (!indices.HasIndex(ReelNumber()) || indices[ReelNumber()].At(0, -1) != faceIndex) return -1;
    const int row = indices[ReelNumber()].IndexOf(symbolIndex);
    return row >= 0 && IsInMainWindow() ? row : -1;
}

bool BaseReelView::IsMasked(const BaseReelSymbolComponent& view) const {
    const auto parent = view.OwnerSceneObject().Parent();
    return parent == maskedSymbolsContainer || (anticipationView && parent == anticipationView->MaskedContainer());
}

bool BaseReelView::IsOnAnticipation(const BaseReelSymbolComponent& view) const {
    const auto parent = view.OwnerSceneObject().Parent();
    return anticipationView && (parent == anticipationView->MaskedContainer() || parent == anticipationView->UnmaskedContainer());
}

Ref<SceneObject> BaseReelView::GetSymbolTransformTarget(bool isMasked, bool isAnticipation) const {
    if (anticipationView && isAnticipation) return isMasked ? anticipationView->MaskedContainer() : anticipationView->UnmaskedContainer();
    return isMasked ? maskedSymbolsContainer : unmaskedSymbolsContainer;
}

void BaseReelView::ToggleSymbolMask(Ref<BaseReelSymbolComponent> symbolView, bool isMasked) {
    // Symbols that don't turn with the reel stay where they are, such as those that cover a row.
    if (IsMasked(*symbolView) == isMasked || !currentDisplayedSymbolsList.Contains(symbolView)) return;
    MoveKeepingPlace(symbolView->OwnerSceneObject(), GetSymbolTransformTarget(isMasked, IsOnAnticipation(*symbolView)));
    ResortSymbolDepths();
}

// Hides the symbols above and below the rows, as large ones would reach into the rows. They appear again when the reel moves.
void BaseReelView::HideNeighbours() {
    if (ShowsNeighbours()) return;
    for (int place = 0; place < currentDisplayedSymbolsList.Count(); ++place)
        if (const int row = place - RowsAbove(); row < 0 || row >= numberOfDisplayedSymbols)
            MoveKeepingPlace(currentDisplayedSymbolsList[place]->OwnerSceneObject(), hiddenSymbolsContainer);
}

void BaseReelView::ResortSymbolDepths() {
    SymbolViews& views = currentDisplayedSymbolsList;
    // Sorts by insertion, as the list is nearly always in order, and this takes no memory.
    for (int i = 1; i < views.Count(); ++i)
        for (int at = i; at > 0 && HeightOf(views[at]) > HeightOf(views[at - 1]); --at) views.Move(at, at - 1);
    for (const auto& view : views) view->OwnerSceneObject().SetAsLastSibling();
    for (const auto& view : views)
        if (view->AlwaysOnTop()) view->OwnerSceneObject().SetAsLastSibling();
}

bool BaseReelView::ShouldPlayAnticipationDrama() const {
    return ReelNumber() != 0 && isDramaticAnticipation &&
           (ownerMachineView->IsPossibleToHitFreeGame(ReelNumber() - 1,
                                                      ActiveController()->NumberOfScattersInPreceedingReels(ReelNumber(), true)) ||
            !NearJackpotSymbol(*this).empty());
}

void BaseReelView::OnPreviousReelStopped() {
    if (anticipationView && ShouldPlayAnticipationDrama()) anticipationView->ToggleDrama(true);
}

void BaseReelView::ToggleReelDimmer(bool isOn) {
    if (anticipationView) anticipationView->ToggleDimmer(isOn);
}

void BaseReelView::TransferAllScatters(bool toAnticipation) {
    if (!anticipationView) return;
    // While this reel is darkened, its scatters stay bright. So do its symbols for a jackpot that the next reel can complete.
    const std::string near = toAnticipation ? NextJackpotSymbol(*this) : "";
    const auto staysBright = [&](const Ref<BaseReelSymbolComponent>& view) {
        return view->IsScatterSymbol() || !toAnticipation || view->SymbolId() == near;
    };
    for (const auto& view : toAnticipation ? currentResultSymbols : currentDisplayedSymbolsList) {
        const bool isCovered = toAnticipation && covers.At(view->ResultIndex());
        if (!isCovered && IsOnAnticipation(*view) != toAnticipation && staysBright(view) && currentDisplayedSymbolsList.Contains(view))
            MoveKeepingPlace(view->OwnerSceneObject(), GetSymbolTransformTarget(IsMasked(*view), toAnticipation));
    }
}

Ref<BaseReelSymbolComponent> BaseReelView::GetSymbolView(int index) const {
    const auto cover = covers.At(index);
    return cover ? cover : currentResultSymbols[index];
}

SymbolViews BaseReelView::GetDisplayedSymbols(const Ptr<SlotSymbolVO>& symbolVO) const {
    SymbolViews found;
    for (int row = 0; row < currentResultSymbols.Count(); ++row)
        if (const auto view = GetSymbolView(row); view->SymbolVO() == symbolVO) found.Add(view);
    return found;
}

int BaseReelView::GetFirstResultSymbolIndex(std::string_view symbolId, bool includeBufferInIndex) const {
    const int row = currentResultSymbols.FindIndex([&](const auto& view) { return view->SymbolId() == symbolId; });
    return row >= 0 && includeBufferInIndex ? currentDisplayedSymbolsList.IndexOf(currentResultSymbols[row]) : row;
}

Ref<BaseReelSymbolComponent> BaseReelView::SwapSymbol(int symbolIndex, std::string_view newSymbolId, bool includeResultSymbols) {
    ResortSymbolDepths();
    const auto old = currentDisplayedSymbolsList.At(symbolIndex);
    if (!old || old->SymbolId() == newSymbolId) return old;
    const auto view = GetViewFromThePool(newSymbolId, old->Index(), true);
    if (view) PutOnStrip(symbolIndex, view, includeResultSymbols);
    return view;
}

void BaseReelView::PutOnStrip(int symbolIndex, const Ref<BaseReelSymbolComponent>& view, bool isResult) {
    const auto old = currentDisplayedSymbolsList[symbolIndex];
    Place(*view, old->OwnerSceneObject().Parent(), HeightOf(old));
    view->SetIndex(old->Index());
    view->SetResultIndex(old->ResultIndex());
    view->SetSymbol(old->Symbol());
    currentDisplayedSymbolsList[symbolIndex] = view;
    if (const int row = symbolIndex - RowsAbove(); isResult && currentResultSymbols.HasIndex(row)) currentResultSymbols[row] = view;
    ReturnViewToThePool(old);
    ResortSymbolDepths();
}

void BaseReelView::ToggleAllSymbolsAnimations(bool isAnimated) {
    for (int row = 0; row < currentResultSymbols.Count(); ++row) {
        if (!isAnimated && covers.At(row)) currentResultSymbols[row]->ToggleAnimation(false);
        GetSymbolView(row)->ToggleAnimation(isAnimated);
    }
}

void BaseReelView::HighlightSymbol(int index, std::string_view color, float opacity) {
    GetSymbolView(index)->ToggleHighlight(true, color, opacity);
}

void BaseReelView::DimOtherSymbols() {
    for (int row = 0; row < currentResultSymbols.Count(); ++row) GetSymbolView(row)->ToggleDim(!GetSymbolView(row)->IsWinning());
}

void BaseReelView::ClearAllSymbolsHighlights() {
    for (const SymbolViews* views : {&CurrentDisplayedSymbolsList(), &covers.Views()})
        for (const auto& view : *views) {
            view->ToggleHighlight(false);
            view->ToggleDim(false);
        }
}

void BaseReelView::ShadeDrum() {
    const bool isShaded = currentResultSymbols.Any([](const auto& view) { return view && view->IsDimmed(); }) ||
                          covers.Views().Any([](const auto& view) { return view->IsDimmed(); });
    const Color light = isShaded ? DuskOnDrum : Color::White();
    if (drum) drum->SetTint(light);
    for (const auto& cover : covers.Views()) cover->ShadeBacking(light);
    if (!ShowsNeighbours()) return;
    for (const auto& view : currentDisplayedSymbolsList)
        if (!currentResultSymbols.Contains(view)) view->SymbolImage()->SetTint(isShaded ? BaseReelSymbolComponent::Dimmed : Color::White());
}

void BaseReelView::ClearAllCollectedSymbolsHighlights() {
    for (const SymbolViews* views : {&CurrentDisplayedSymbolsList(), &covers.Views()})
        for (const auto& view : *views) view->ClearCollectionHighlight();
}

}
