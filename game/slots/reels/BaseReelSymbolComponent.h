#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/logic/BaseSlotSymbol.h"
#include "game/slots/reels/IReelView.h"

namespace Com::Velquor {
class RawImage;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The view of one symbol on a reel. It always shows the same symbol, and waits in a pool while no reel needs it. All views of a symbol
// share one animation: it plays off screen, and each of them shows a film of it. The same is true of the frame around winning symbols (the
// win box).
class BaseReelSymbolComponent : public BaseViewComponent, public IPoolObject {
public:
    static constexpr Color Dimmed{0.66f, 0.66f, 0.66f};

    virtual void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel);

    const Ref<BaseReelView>& OwnerReelView() const { return ownerReelView; }
    void SetOwnerReelView(Ref<BaseReelView> value) { ownerReelView = std::move(value); }
    // `SymbolVO` is what the view shows, and `Symbol` what the strip has in its place. They differ if a reply replaces symbols.
    const Ptr<SlotSymbolVO>& SymbolVO() const { return symbolVO; }
    void SetSymbolVO(Ptr<SlotSymbolVO> value) { symbolVO = std::move(value); }
    const std::string& SymbolId() const { return SymbolVO()->Id; }
    const Ptr<BaseSlotSymbol>& Symbol() const { return symbol; }
    void SetSymbol(Ptr<BaseSlotSymbol> value) { symbol = std::move(value); }
    // The symbol's position on the strip.
    int Index() const { return index; }
    void SetIndex(int value) { index = value; }
    // The symbol's row, once the reel has landed.
    int ResultIndex() const { return resultIndex; }
    void SetResultIndex(int value) { resultIndex = value; }
    bool IsScatterSymbol() const;

    Ref<SceneObject> RectTransform() const { return &OwnerSceneObject(); }
    bool UnMaskOnStop() const { return unmaskOnStop; }
    bool AlwaysOnTop() const { return alwaysOnTop; }
    const Ref<Image>& SymbolImage() const { return symbolImage; }
    Ref<RawImage> RenderTarget() const;

    // Highlights

    bool IsHighlighted() const { return isHighlighted; }
    void SetIsHighlighted(bool value) { isHighlighted = value; }
    // Whether the symbol is shown as part of a win. Unlike IsHighlighted, this is also true if the symbol has no box that lights up around
    // it.
    bool IsWinning() const { return isWinning || IsHighlighted(); }
    // Highlights the symbol, or ends that. `color` and `opacity` are ignored.
    virtual void ToggleHighlight(bool highlighted, std::string_view color = {}, float opacity = 1);
    void SetUseCollectionWinbox(bool value) { useCollectionWinbox = value; }
    void ClearCollectionHighlight();
    void ToggleIndicator(bool isVisible) { highlighter->SetActive(isVisible); }

    // How the symbol looks

    virtual void ToggleAnimation(bool animating);
    bool IsAnimating() const { return isAnimating; }
    // Lets the symbol leap and swing like a bell, as when it has won a feature. Ring(false) ends that, but not the symbol's animation.
    void Ring(bool isRinging);
    virtual void ToggleImage(bool isVisible) { symbolImage->OwnerSceneObject().SetActive(isVisible); }
    // Override it to show the number that the machine's logic gives the symbol, such as its value; 0 means none. Called each time the view
    // leaves its pool.
    virtual void ShowMark(std::int64_t) {}
    // Darkens the symbol while others win. Highlighting it ends that.
    void ToggleDim(bool dimmed);
    bool IsDimmed() const { return isDimmed; }
    // Plays how the symbol lands. Call this when the reel has stopped with the symbol in view.
    void PlayLanding();
    bool PlaysLanding() const { return playsLanding; }
    void Shimmer();
    // Shows a background behind a symbol that lies over a turning reel. The background hides the symbols that pass behind it.
    void ToggleBacking(bool isVisible);
    // Tints the background that `ToggleBacking` shows, so that it is as dark as the reel behind it.
    void ShadeBacking(Color light);

    // For machines on which two symbols can exchange their pictures. `CanGraphicSwap` says whether this symbol can.
    virtual bool CanGraphicSwap() const { return false; }
    virtual void GraphicSwap(Ref<BaseReelSymbolComponent> symbolToSwap);

    void OnTakenFromPool() override {}
    // Returns to the plain, still picture. An override resets its own parts and calls this.
    void OnReturnedToPool() override;
    void Destroy() override { BaseViewComponent::Destroy(); }

    bool IsValidComponent() override;

protected:
    void OnComponentReady() override;
    Ref<BaseSlotsMachineView> Machine() const;

    bool unmaskOnStop = false, unmaskOnAnimation = false, alwaysOnTop = false, playsLanding = false;
    Ref<SceneObject> regularSymbolContainer;
    Ref<Image> symbolImage;
    Ref<SceneObject> animationContainer;
    Ptr<Template> offScreenAnimationTemplate;
    Ref<SceneObject> highlighter, winHighlighter;
    Ptr<Template> offScreenWinHighlighterTemplate;
    Ref<SceneObject> collectionHighlighter;
    Ptr<Template> offScreenCollectedHighlighterTemplate;
    Ref<SceneObject> backing;

private:
    void ShowAnimatedLook(bool animating);

    Ref<BaseReelView> ownerReelView;
    Ptr<SlotSymbolVO> symbolVO;
    Ptr<BaseSlotSymbol> symbol;
    int index = 0, resultIndex = 0;
    Color backingColor;
    bool isHighlighted = false, isWinning = false, useCollectionWinbox = false, isAnimating = false, isDimmed = false;

    OPTIONAL(animationContainer, offScreenAnimationTemplate, winHighlighter, collectionHighlighter, offScreenCollectedHighlighterTemplate,
             backing)
    FIELDS(BaseReelSymbolComponent, BaseViewComponent, unmaskOnStop, unmaskOnAnimation, alwaysOnTop, regularSymbolContainer, symbolImage,
           animationContainer, offScreenAnimationTemplate, highlighter, winHighlighter, offScreenWinHighlighterTemplate,
           collectionHighlighter, offScreenCollectedHighlighterTemplate, backing, playsLanding)
};

using SymbolViews = List<Ref<BaseReelSymbolComponent>>;

// Something that sets a symbol off from the others while it is visible, such as a frame around it.
class BaseReelSymbolHighlighterView : public BaseViewComponent {
public:
    void ToggleHighlight(bool isVisible) { ToggleVisibility(isVisible); }

    FIELDS(BaseReelSymbolHighlighterView, BaseViewComponent)
};

}
