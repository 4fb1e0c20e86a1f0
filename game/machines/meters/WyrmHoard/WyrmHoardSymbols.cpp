#include "game/machines/meters/WyrmHoard/WyrmHoardSymbols.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/meters/WyrmHoard/WyrmHoardSettings.h"

namespace Com::Velquor::Corvane::WyrmHoard {

COMPONENT(WyrmHoardReelSymbolView)
COMPONENT(WyrmHoardVineView)
COMPONENT(WyrmHoardReelView)

void WyrmHoardReelSymbolView::ToggleAnimation(bool animating) {
    if (animating && IsAnimating()) return;
    Base::ToggleAnimation(animating);
    if (isArmorSymbol) freeSpinText->SetActive(animating);
    if (isWildSymbol && animating) AudioUtils::PlayAudioClip(GameSettings().WyrmHoardDragonsBreathingSoundId());
}

void WyrmHoardReelSymbolView::OnReturnedToPool() {
    if (isArmorSymbol) freeSpinText->SetActive(false);
    Base::OnReturnedToPool();
}

void WyrmHoardVineView::Toggle(bool isLocked) {
    fire.Stop();
    EndFire();
    symbolImage->SetActive(isLocked);
}

void WyrmHoardVineView::BurnVineSymbol() {
    Toggle(false);
    burnDissolve->SetActive(true);
    AudioUtils::PlayAudioClip(GameSettings().WyrmHoardBurnSoundId());
    fire = CallAfter(BurnSeconds, {this, &WyrmHoardVineView::EndFire});
}

void WyrmHoardReelView::UpdateLockedSymbols(const List<Rules::Cell>& locked) {
    for (int row = 0; row < vines.Count(); ++row) vines[row]->Toggle(locked.Contains({ReelNumber(), row}));
}

void WyrmHoardReelView::BurnUnlockedVineSymbols(const List<Rules::Cell>& cells) {
    for (int row = 0; row < vines.Count(); ++row) {
        vines[row]->EndFire(); // ends a fire of the last spin that still burns
        if (!vines[row]->IsLocked() || !cells.Contains({ReelNumber(), row})) continue;
        vines[row]->BurnVineSymbol();
        if (!IsSpinning()) GetSymbolView(row)->ToggleAnimation(true);
    }
}

void WyrmHoardReelView::OnBounceSequenceDone() {
    Base::OnBounceSequenceDone();
    if (IsSpinning()) return;
    for (const auto& view : CurrentResultSymbols())
        if (const auto symbol = Cast<WyrmHoardReelSymbolView>(view); symbol && symbol->IsArmorSymbol()) symbol->ToggleAnimation(true);
}

}
