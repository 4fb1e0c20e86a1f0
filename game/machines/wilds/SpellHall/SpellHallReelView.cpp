#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wilds/SpellHall/SpellHallSettings.h"
#include "game/machines/wilds/SpellHall/SpellHallViews.h"

namespace Com::Velquor::Corvane::SpellHall {

COMPONENT(SpellHallReelView)

void SpellHallReelView::StartReplicatingReelsAnimation() {
    ToggleAllSymbolsAnimations(false);
    AudioUtils::PlayAudioClip(GameSettings().SpellHallShutterCoverSoundId());
    shuttersAnimator->SetTrigger("Enter");
}

void SpellHallReelView::EnterCompleteAnimationCallback() {
    CancelSpin();
    if (IsReplicating()) Hall()->OnShutterClosed();
}

void SpellHallReelView::PlayOpenGargoyleAnimation() {
    AudioUtils::PlayAudioClip(GameSettings().SpellHallGargoyleOpenSoundId());
    gargoylAnimationController->Play("Activate");
}

void SpellHallReelView::StartTeaseAnimation() {
    AudioUtils::PlayAudioClip(GameSettings().SpellHallShutterOpenCloseSoundId());
    shuttersAnimator->SetTrigger("Tease");
}

void SpellHallReelView::RequestChangeMasterSymbolAnimationCallback() {
    if (IsReplicating()) Hall()->ChangeMasterSymbol();
}

void SpellHallReelView::Flicker(int first, int stride) {
    if (!IsReplicating()) return;
    for (int i = first; i < CurrentDisplayedSymbolsList().Count(); i += stride) SwapSymbol(i, Hall()->MasterSymbolId(), true);
}

void SpellHallReelView::ReplicateSymbolsAnimationCallback() {
    if (IsReplicating()) SetReelDisplayedSymbols(0, ActiveController()->CurrentReelsSymbols()[ReelNumber()]);
}

void SpellHallReelView::TeaseCompleteAnimationCallback() {
    if (!IsReplicating()) return;
    Hall()->OnTeaseCompleted();
    SetIsStopped(true);
    Hall()->OnReelStopped(this);
}

void SpellHallReelView::CloseGargoyles() {
    gargoylAnimationController->Play("Deactivate", {}, {this, [this] { gargoylAnimationController->Play("Idle", {}, {}, true); }});
}

}
