/*
 * Keeps stones in place on the reels during respins and darkens the other symbols meanwhile. At
 * the start of a spin, a reel either keeps its stones or turns them away and brightens its
 * symbols, and only then does the base class turn it. The reel remembers whether it is dark, so
 * that symbols it takes from the pool later match those already displayed. `UpdateStickySymbols`
 * must run before `SetNewJpSymbolsAnimation`, which works on the list of new stones that it leaves
 * behind.
 */
#include "game/machines/wilds/StoneSeeker/StoneSeekerReels.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerSettings.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerSlotDataSTO.h"

namespace Com::Velquor::Corvane::StoneSeeker {

COMPONENT(StoneSeekerReelSymbolView)
COMPONENT(StoneSeekerReelView)

namespace {
constexpr Color Dark{0.25f, 0.25f, 0.25f};
constexpr float DimSeconds = 0.5f;
}

// A stone needs both render targets, and any other symbol must have neither.
bool StoneSeekerReelSymbolView::IsValidComponent() {
    return bool(primaryRenderTarget) == isJpSymbol && bool(secondaryRenderTarget) == isJpSymbol && Base::IsValidComponent();
}

void StoneSeekerReelSymbolView::SetJpAnimation(JpAnimation animation) {
    using enum JpAnimation;
    if (!isJpSymbol) return;
    if (animation == Lock) AudioUtils::PlayAudioClip(GameSettings().StoneSeekerJpSymbolLockSoundId());
    ToggleImage(animation == None || animation == Disappear);
    // The first target serves the states before the stone is held. The second relies on the order
    // of the enum: it is on from `Locked_Alive` to the end, so during `Disappear` it shows
    // together with the plain image.
    primaryRenderTarget->SetActive(animation == Attention || animation == Lock);
    secondaryRenderTarget->SetActive(animation >= Locked_Alive);
}

void StoneSeekerReelSymbolView::ToggleSymbolDimmer(bool dims, bool animates) {
    // Stones are never dimmed. The exchange stores the new state and also tells if it was set
    // already, in which case a running fade goes on undisturbed.
    if (isJpSymbol || std::exchange(isInTheDark, dims) == dims) return;
    const Color color = dims ? Dark : Color::White();
    // An older fade would otherwise go on changing the colour against the new one.
    dimming.Kill();
    if (animates) dimming = Tween::Tint(symbolImage, color, DimSeconds);
    else symbolImage->SetColor(color);
}

void StoneSeekerReelSymbolView::ToggleAnimation(bool animating) { Base::ToggleAnimation(animating && !isJpSymbol); }

void StoneSeekerReelSymbolView::OnReturnedToPool() {
    dimming.Kill();
    isInTheDark = false;
    SetJpAnimation(JpAnimation::None);
    Base::OnReturnedToPool();
}

void StoneSeekerReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    const auto data = ActiveController()->Data<StoneSeekerSlotDataSTO>();
    // Outside the free game, stones never outlast the start of a spin. In the free game, a respin
    // with the map "2@1," and no prize yet keeps them, while a prize or an empty map without new
    // respins clears them.
    if (!OwnerMachineView()->IsInFreeGame() || data->ShouldClearStuckSymbols()) {
        ClearStuckSymbols();
        ToggleSymbolDimmers(false, data->IsRespin);
    }
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

Ref<BaseReelSymbolComponent> StoneSeekerReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Cast<StoneSeekerReelSymbolView>(Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap));
    // Without a fade, as a symbol that comes into view on a dark reel must be dark from the start.
    if (view) view->ToggleSymbolDimmer(isDimmed, false);
    return view;
}

void StoneSeekerReelView::UpdateStickySymbols() {
    // Taken before `Stick` adds to the covers, as the new stones are found by comparing both
    // lists.
    const SymbolViews before = Covers().Views();
    Covers().Stick(Rules::CellText::Read(ActiveController()->Data<StoneSeekerSlotDataSTO>()->StickyMap),
                   GameSettings().StoneSeekerStickySymbol());
    newStickySymbolViews = Covers().Views().Where([&](const auto& stone) { return !before.Contains(stone); });
}

void StoneSeekerReelView::ClearStuckSymbols() {
    Covers().TurnAway();
    // The list must not outlive the covers, or the next animation for new stones would reach views
    // that the reel no longer holds.
    newStickySymbolViews.Clear();
}

void StoneSeekerReelView::SetJpAnimation(JpAnimation animation) {
    for (const auto& stone : Covers().Views()) Cast<StoneSeekerReelSymbolView>(stone)->SetJpAnimation(animation);
}

void StoneSeekerReelView::SetNewJpSymbolsAnimation(JpAnimation animation) {
    for (const auto& stone : newStickySymbolViews) Cast<StoneSeekerReelSymbolView>(stone)->SetJpAnimation(animation);
}

void StoneSeekerReelView::ToggleSymbolDimmers(bool dims, bool animates) {
    // The loop reaches only the symbols on display. `GetViewFromThePool` applies this flag to
    // those that follow.
    isDimmed = dims;
    for (const auto& view : CurrentDisplayedSymbolsList()) Cast<StoneSeekerReelSymbolView>(view)->ToggleSymbolDimmer(dims, animates);
}

}
