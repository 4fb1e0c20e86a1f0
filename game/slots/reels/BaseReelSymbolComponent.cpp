#include "game/slots/reels/BaseReelSymbolComponent.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/RawImage.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(BaseReelSymbolComponent)
COMPONENT(BaseReelSymbolHighlighterView)

namespace {

// All views whose symbol is animated now. The views of one symbol share one animation, which is switched off when none of them shows it any
// more.
SymbolViews& AnimatingViews() {
    static auto& views = *new SymbolViews;
    return views;
}

}

bool BaseReelSymbolComponent::IsValidComponent() {
    if (!Base::IsValidComponent() || !offScreenWinHighlighterTemplate) return false;
    if (bool(collectionHighlighter) != bool(offScreenCollectedHighlighterTemplate)) return false;
    if (std::abs(OwnerSceneObject().Pivot().y - 1) > 0.01f)
        GameEngine::LogError("Slot symbol [{0}] Pivot Y is not 1", OwnerSceneObject().Name());
    return true;
}

void BaseReelSymbolComponent::OnComponentReady() {
    ToggleHighlight(false);
    regularSymbolContainer->SetActive(true);
}

void BaseReelSymbolComponent::Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) {
    SetSymbolVO(symbolVo);
    ownerReelView = std::move(ownerReel);
    if (backing) backingColor = backing->Get<Image>()->GetColor();
    if (!symbolVo->IsAnimated) ImageExtension::LoadSprite(symbolImage, symbolVo->SpriteAssetId);
    if (offScreenAnimationTemplate) Machine()->PopulateOffScreenSymbolAnimation(symbolVo, offScreenAnimationTemplate);

    const auto prepareBox = [&](const Ptr<Template>& animation, const Ref<SceneObject>& box) {
        // Creates the animation that all views of this symbol share, switched off. If it already exists, it stays as it is, as it may be
        // showing a win.
        if (animation && !Machine()->GetOffScreenAnimationSceneObject(animation->Id())) {
            Machine()->PopulateOffScreenAnimation(animation->Id(), animation);
            Machine()->ToggleOffScreenAnimation(animation->Id(), false);
        }
        if (box) box->SetActive(false);
    };
    prepareBox(offScreenWinHighlighterTemplate, winHighlighter);
    prepareBox(offScreenCollectedHighlighterTemplate, collectionHighlighter);
    ToggleAnimation(false);
}

Ref<BaseSlotsMachineView> BaseReelSymbolComponent::Machine() const { return ownerReelView->OwnerMachineView(); }

bool BaseReelSymbolComponent::IsScatterSymbol() const {
    return SymbolVO() && ownerReelView->ActiveController()->IsScatterSymbol(SymbolVO());
}

Ref<RawImage> BaseReelSymbolComponent::RenderTarget() const {
    return animationContainer ? animationContainer->GetInChildren<RawImage>(Search::IncludeInactive) : nullptr;
}

void BaseReelSymbolComponent::ToggleHighlight(bool highlighted, std::string_view, float) {
    const Ref<SceneObject>& box = useCollectionWinbox ? collectionHighlighter : winHighlighter;
    const Ptr<Template>& animation = useCollectionWinbox ? offScreenCollectedHighlighterTemplate : offScreenWinHighlighterTemplate;
    if (useCollectionWinbox || box) SetIsHighlighted(highlighted);
    isWinning = highlighted;
    if (const Ref<SceneObject> light = box ? box : OwnerSceneObject().FindChild("winHalo")) light->SetActive(highlighted);
    if (highlighted && box && animation) Machine()->ToggleOffScreenAnimation(animation->Id(), true);
    if (highlighted) ToggleDim(false);
    ToggleIndicator(false);
}

void BaseReelSymbolComponent::ClearCollectionHighlight() {
    useCollectionWinbox = false;
    if (collectionHighlighter) collectionHighlighter->SetActive(false);
}

void BaseReelSymbolComponent::ToggleAnimation(bool animating) {
    if (!animationContainer) return;
    ShowAnimatedLook(animating);
    if (offScreenAnimationTemplate)
        Machine()->ToggleOffScreenAnimation(SymbolId(),
                                            AnimatingViews().Any([&](const auto& view) { return view && view->SymbolVO() == SymbolVO(); }));
    if (animating && unmaskOnAnimation) ownerReelView->ToggleSymbolMask(this, false);
}

void BaseReelSymbolComponent::Ring(bool isRinging) {
    if (isRinging) ToggleAnimation(true);
    const Ref<SceneObject>& look = animationContainer ? animationContainer : regularSymbolContainer;
    if (const auto animator = look->Get<Animator>(); animator && animator->HasParameter("IsRinging"))
        animator->SetBoolIfActive("IsRinging", isRinging);
}

void BaseReelSymbolComponent::ShowAnimatedLook(bool animating) {
    animationContainer->SetActive(animating);
    regularSymbolContainer->SetActive(!animating);
    if (std::exchange(isAnimating, animating) == animating) return;
    AnimatingViews().RemoveAll([&](const auto& view) { return !view || view.Get() == this; });
    if (animating) AnimatingViews().Add(this);
}

void BaseReelSymbolComponent::ToggleDim(bool dimmed) {
    if (std::exchange(isDimmed, dimmed) == dimmed) return;
    const Color tint = dimmed ? Dimmed : Color::White();
    symbolImage->SetTint(tint);
    if (const auto film = RenderTarget()) film->SetTint(tint);
    if (ownerReelView) ownerReelView->ShadeDrum();
}

void BaseReelSymbolComponent::PlayLanding() {
    if (const auto animator = regularSymbolContainer->Get<Animator>()) animator->SetTriggerIfActive(playsLanding ? "Land" : "Impact");
}

void BaseReelSymbolComponent::Shimmer() {
    if (const auto animator = regularSymbolContainer->Get<Animator>()) animator->SetTriggerIfActive("Shimmer");
}

void BaseReelSymbolComponent::ToggleBacking(bool isVisible) {
    if (backing) backing->SetActive(isVisible);
}

void BaseReelSymbolComponent::ShadeBacking(Color light) {
    if (backing) backing->Get<Image>()->SetTint(backingColor * light);
}

void BaseReelSymbolComponent::GraphicSwap(Ref<BaseReelSymbolComponent>) { GameEngine::LogError("Missing override for Swap method"); }

void BaseReelSymbolComponent::OnReturnedToPool() {
    if (isAnimating) BaseReelSymbolComponent::ToggleAnimation(false);
    ClearCollectionHighlight();
    BaseReelSymbolComponent::ToggleHighlight(false);
    ToggleDim(false);
    ToggleImage(true);
    ToggleBacking(false);
    ShadeBacking(Color::White());
    symbolImage->SetColor(Color::White());
    if (const auto group = OwnerSceneObject().Get<CanvasGroup>()) group->SetAlpha(1);
}

}
