#include "game/machines/holdspins/BambooGrove/BambooGroveReels.h"

#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveMachineView.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane::BambooGrove {

COMPONENT(BambooGroveLanternView)
COMPONENT(BambooGroveReelView)

namespace {

constexpr float BambooGrowthSeconds = 0.5f;

}

void BambooGroveLanternView::SetDisplayedLanternSymbolValue(const std::string& text) { Values::Write(*valueText, text); }

void BambooGroveLanternView::ShowMovingLook(bool isMoving) {
    regularSymbolContainer->SetActive(!isMoving);
    lanternSkeleton->ToggleVisibility(isMoving);
}

void BambooGroveLanternView::Play(const char* animation) {
    ShowMovingLook(true);
    lanternSkeleton->Play(animation, {}, {this, [this] { ShowMovingLook(false); }});
}

void BambooGroveLanternView::PlayCollectionAnimation() {
    Play("release");
    ToggleBacking(false);
    OwnerSceneObject().Get<Animator>()->SetTrigger("Rise");
}

void BambooGroveLanternView::OnReturnedToPool() {
    lanternSkeleton->ClearCurrentOnAnimationCompleteCallback();
    ShowMovingLook(false);
    SetDisplayedLanternSymbolValue("");
    Base::OnReturnedToPool();
}

Ref<BambooGroveMachineView> BambooGroveReelView::BGRMachine() const { return Cast<BambooGroveMachineView>(OwnerMachineView()); }

SymbolViews BambooGroveReelView::CoversShowing(std::string_view symbolId) {
    return Covers().Views().Where([&](const auto& cover) { return cover->SymbolId() == symbolId; });
}

SymbolViews BambooGroveReelView::Bamboo() { return CoversShowing(GameSettings().BambooGroveBambooStickySymbolId()); }

SymbolViews BambooGroveReelView::UncoveredSymbols(std::string_view symbolId) {
    return CurrentResultSymbols().Where(
        [&](const auto& view) { return view->SymbolId() == symbolId && !Covers().At(view->ResultIndex()); });
}

Ref<BaseReelSymbolComponent> BambooGroveReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto machine = BGRMachine();
    if (const auto lantern = Cast<BambooGroveLanternView>(view))
        lantern->SetDisplayedLanternSymbolValue(
            machine->LanternValue([&](const auto& info) { return info.Col == ReelNumber() && info.SymbolIndex == symbolIndex; }));
    if (const auto symbol = Cast<DimmableSymbolView>(view)) symbol->ToggleSymbolDimmer(machine->DimmedDimableSymbols());
    return view;
}

void BambooGroveReelView::ToggleReelSymbolsVisual(bool isDimmed) {
    for (const auto& view : CurrentDisplayedSymbolsList())
        if (const auto symbol = Cast<DimmableSymbolView>(view)) symbol->ToggleSymbolDimmer(isDimmed);
}

// Removes the lanterns' values, so that they don't roll away with the reel.
void BambooGroveReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    for (const auto& view : CurrentResultSymbols()) {
        if (const auto lantern = Cast<BambooGroveLanternView>(view)) lantern->SetDisplayedLanternSymbolValue("");
        view->ToggleImage(true);
    }
    isLockSoundPlayed = false;
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

// In lock-win spins, new lanterns stay on the reel. They must do so before the base function is called, as it may end these spins.
void BambooGroveReelView::OnBounceSequenceDone() {
    const auto machine = BGRMachine();
    const std::string wild = machine->GetCurrentWildId();
    if (!UncoveredSymbols(wild).IsEmpty())
        AudioUtils::PlayAudioClip(GameSettings().BambooGroveBambooLandingSoundIdPrefix() + std::to_string(ReelNumber() + 1));
    if (machine->Record()->IsLockWin) UpdateStickyLanternSymbols(machine->Record()->NewLanternSymbols);
    for (const auto& bamboo : Bamboo()) ToggleSymbolBehind(bamboo->ResultIndex(), false);
    Base::OnBounceSequenceDone();
    if (IsSpinning() || Bamboo().IsEmpty()) return;
    for (const auto& view : UncoveredSymbols(wild)) view->ToggleAnimation(true);
}

Ref<BaseReelSymbolComponent> BambooGroveReelView::GetClosestLockedBambooSymbol() {
    const SymbolViews bamboo = Bamboo();
    return bamboo.At(bamboo.Count() - 1);
}

void BambooGroveReelView::UpdateLockedSymbols(bool changeState) {
    const auto machine = BGRMachine();
    const bool isSeenToGrow = changeState || machine->Record()->ShouldResetState;
    for (int row = 0; row < NumberOfDisplayedSymbols(); ++row) {
        if (!machine->ActiveReelExpansionController()->IsLockedSymbol({ReelNumber(), row})) {
            RemoveLockedSymbol(row);
            continue;
        }
        const auto before = Covers().At(row), cover = Covers().Stick(row, GameSettings().BambooGroveBambooStickySymbolId());
        if (cover == before || !isSeenToGrow) {
            ToggleSymbolBehind(row, IsSpinning());
            continue;
        }
        if (!std::exchange(isLockSoundPlayed, true)) AudioUtils::PlayAudioClip(GameSettings().BambooGroveBambooLockSoundId());
        cover->ToggleBacking(false); // shows the symbol behind the bamboo until the bamboo has grown
        AnimateBamboo(cover, "appears_back_on_the_reels");
        CallAfter(BambooGrowthSeconds, {this, [=, this] {
                                            cover->ToggleAnimation(false);
                                            cover->ToggleBacking(true);
                                            if (Covers().At(row) == cover) ToggleSymbolBehind(row, IsSpinning());
                                        }});
    }
}

void BambooGroveReelView::RemoveLockedSymbol(int row) {
    const auto cover = Covers().At(row);
    if (!cover || cover->SymbolId() != GameSettings().BambooGroveBambooStickySymbolId()) return;
    ToggleSymbolBehind(row, true);
    Covers().Release(row);
}

void BambooGroveReelView::ToggleSymbolBehind(int row, bool isVisible) {
    if (const auto symbol = CurrentResultSymbols().At(row)) symbol->ToggleImage(isVisible);
}

void BambooGroveReelView::AnimateHitSymbol() {
    const auto cover = GetClosestLockedBambooSymbol();
    if (!cover) return;
    cover->ToggleBacking(false);
    ToggleSymbolBehind(cover->ResultIndex(), true);
    AnimateBamboo(cover, "disappears_from_the_reels");
}

// Animates the bamboo that covers a cell. All bamboo shares one animation, so bamboo that is just animated in other cells changes, too.
void BambooGroveReelView::AnimateBamboo(const Ref<BaseReelSymbolComponent>& cover, const char* animation) {
    cover->ToggleAnimation(true);
    const auto film = OwnerMachineView()->GetOffScreenAnimationSceneObject(cover->SymbolId());
    const auto skeleton = film ? film->Get<Skeleton>() : nullptr;
    if (!skeleton) return;
    skeleton->SetSkin(OwnerMachineView()->IsInStandardGame() ? "green" : "gold");
    skeleton->SetAnimation(0, animation);
}

void BambooGroveReelView::UpdateStickyLanternSymbols(std::string_view cells) {
    for (const Cell cell : Rules::CellText::Read(cells)) {
        if (cell.col != ReelNumber() || Covers().At(cell.row)) continue;
        if (const auto lantern = Cast<BambooGroveLanternView>(Covers().Stick(cell.row, GameSettings().BambooGroveLanternSymbolId())))
            lantern->SetDisplayedLanternSymbolValue(BGRMachine()->LanternValueAt(cell));
    }
}

void BambooGroveReelView::IncreaseLanternValue(int row) {
    const auto lantern = Cast<BambooGroveLanternView>(Covers().At(row));
    if (!lantern) return;
    lantern->PlayValueIncreaseAnimation();
    lantern->SetDisplayedLanternSymbolValue(BGRMachine()->LanternValueAt({ReelNumber(), row}));
}

void BambooGroveReelView::ReleaseLanterns() {
    for (const auto& cover : Covers().Views())
        if (const auto lantern = Cast<BambooGroveLanternView>(cover)) lantern->PlayCollectionAnimation();
}

void BambooGroveReelView::ClearStickyLanterns() {
    for (const auto& cover : CoversShowing(GameSettings().BambooGroveLanternSymbolId())) Covers().Release(cover->ResultIndex());
}

}
