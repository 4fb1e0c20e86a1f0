/*
 * Draws one field of a scratch card and lets the player rub off its cover. `Populate` must run
 * first, as it sets the window and creates the mask that all scratching works on. `OnPointerDown`
 * turns a touch into a point on the field, `Scratch` subtracts the window's brush from the mask
 * there, and once enough pixels are bare, `OnScratchedFree` tells the window.
 */
#include "game/features/scratchers/window/ScratcherFieldView.h"

#include "engine/animation/Animator.h"
#include "engine/platform/Screen.h"
#include "engine/render/ScratchedCover.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/scratchers/ScratchersSettings.h"
#include "game/features/scratchers/window/ScratcherView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ScratcherFieldView)

void ScratcherFieldView::Populate(Ref<ScratcherView> window, ScratcherTypeEnum type, std::int64_t value, int index, bool isRevealed) {
    parentView = std::move(window);
    reward = value;
    fieldIndex = index;
    for (const Ref<Label>& text : {rewardText, glowText}) text->SetText(IntegerExtensions::FormatWithCommas(value, true));
    ImageExtension::LoadSprite(scratcherImage, Format("{0}ScratcherField", type));
    // Puts the origin in a corner, so that local points can serve as pixel positions in the mask,
    // which also starts at 0.
    OwnerSceneObject().SetPivot({0, 0});

    const Vec2 size = scratcherImage->ShownSprite()->Size();
    scratchMask = Create<Texture>(int(size.x), int(size.y), "scratch mask");
    // Red is the cover that is left: 1 is untouched, 0 is gone.
    scratchMask->Fill(isRevealed ? Color::Black() : Color{1, 0, 0});
    scratchMask->Apply();

    // Each field gets its own copy, or fields that share a material would also share the mask.
    const Ptr<Material> material = scratcherImage->GetMaterial() ? scratcherImage->GetMaterial()->Copy() : Create<Material>();
    material->SetTexture(ScratchedCover::Mask, scratchMask);
    material->SetFloat(ScratchedCover::RevealThreshold, revealThreshold);
    material->SetFloat(ScratchedCover::LiningThreshold, liningThreshold);
    scratcherImage->SetMaterial(material);
}

bool ScratcherFieldView::IsComplete() const {
    // The share of bare pixels must exceed the threshold: with 0.6 and a mask of 100 by 100, it
    // takes 6,001 pixels.
    return float(pixelsRevealed) / float(scratchMask->Width() * scratchMask->Height()) > completeThreshold;
}

bool ScratcherFieldView::OnPointerDown(Vec2 screenPoint) {
    const Vec2 localPoint = OwnerSceneObject().WorldToLocal(Screen::ToWorld(screenPoint));
    if (!OwnerSceneObject().LocalRect().Contains(localPoint)) return false;
    // The touch itself already scratches, so a tap without any movement removes some cover.
    Scratch(localPoint);
    return true;
}

// Removes the cover under the brush. Ignores the part of the brush that is outside the field.
void ScratcherFieldView::Scratch(Vec2 localPoint) {
    Texture& brush = parentView->ScratcherBrush();
    const int width = brush.Width(), height = brush.Height();
    // Centers the brush on the point: a brush 32 wide at x = 50 starts at 34.
    const int x = int(localPoint.x) - width / 2, y = int(localPoint.y) - height / 2;
    const List<Color> strokes = brush.GetPixels(0, 0, width, height);
    List<Color> block = scratchMask->GetPixels(x, y, width, height);

    // Compared with the state after the stroke, so that only the stroke that crosses the threshold
    // reports the field.
    const bool wasComplete = IsComplete();
    for (int i = 0; i < block.Count(); ++i) {
        const Color old = std::exchange(block[i], block[i] - strokes[i]);
        // Counts a pixel only as it crosses the threshold. With a threshold of 0.5 and a brush of
        // 0.3, red goes from 1 to 0.7 to 0.4: the second stroke counts it, and later ones don't.
        if (old.r > revealThreshold && block[i].r <= revealThreshold) ++pixelsRevealed;
    }
    scratchMask->SetPixels(x, y, width, height, block);
    scratchMask->Apply();
    if (!wasComplete && IsComplete()) OnScratchedFree();
}

void ScratcherFieldView::OnScratchedFree() {
    statusAnimator->SetTrigger("Scratched");
    parentView->OnFieldCompleted(*this);
    AudioUtils::PlayAudioClip(GameSettings<ScratchersSettings>().ScratcherRevealSound());
}

// Uncovers the whole field at once and reports it to the window like a scratched one, but without
// the "Scratched" animation and the sound.
void ScratcherFieldView::Clear() {
    scratchMask->Fill(Color::Black());
    scratchMask->Apply();
    parentView->OnFieldCompleted(*this);
}

void ScratcherFieldView::TriggerWin() { statusAnimator->SetTrigger("Win"); }

}
