#include "game/machines/kit/GraphicSwap.h"

#include "engine/ui/graphics/RawImage.h"

namespace Com::Velquor::Corvane {

COMPONENT(GraphicSwapSymbolView)
COMPONENT(GraphicSwapReelView)

namespace {

template <class T, class Get, class Set> void Exchange(T& a, T& b, Get get, Set set) {
    auto kept = (a.*get)();
    (a.*set)((b.*get)());
    (b.*set)(std::move(kept));
}

void ExchangePaint(Graphic& a, Graphic& b) {
    Exchange(a, b, &Graphic::GetMaterial, &Graphic::SetMaterial);
    Exchange(a, b, &Graphic::GetColor, &Graphic::SetColor);
    Exchange(a, b, &Graphic::IsRaycastTarget, &Graphic::SetRaycastTarget);
    Exchange(a, b, &Graphic::IsMaskable, &Graphic::SetMaskable);
}

}

void GraphicSwapSymbolView::GraphicSwap(Ref<BaseReelSymbolComponent> symbolToSwap) {
    using View = GraphicSwapSymbolView;
    View& other = *Cast<View>(symbolToSwap);
    Exchange(OwnerSceneObject(), other.OwnerSceneObject(), &SceneObject::Name, &SceneObject::SetName);
    Exchange(*this, other, &View::Symbol, &View::SetSymbol);
    Exchange(*this, other, &View::SymbolVO, &View::SetSymbolVO);
    std::swap(offScreenAnimationTemplate, other.offScreenAnimationTemplate);
    std::swap(offScreenWinHighlighterTemplate, other.offScreenWinHighlighterTemplate);
    std::swap(alwaysOnTop, other.alwaysOnTop);
    std::swap(playsLanding, other.playsLanding);
    std::swap(unmaskOnStop, other.unmaskOnStop);

    Exchange(*symbolImage, *other.symbolImage, &Image::GetSprite, &Image::SetSprite);
    Exchange(*symbolImage, *other.symbolImage, &Image::OverrideSprite, &Image::SetOverrideSprite);
    Exchange(*symbolImage, *other.symbolImage, &Image::GetType, &Image::SetType);
    ExchangePaint(*symbolImage, *other.symbolImage);

    const Ref<RawImage> film = RenderTarget(), otherFilm = other.RenderTarget();
    if (!film || !otherFilm) return;
    Exchange(*film, *otherFilm, &RawImage::GetTexture, &RawImage::SetTexture);
    Exchange(*film, *otherFilm, &RawImage::UVRect, &RawImage::SetUVRect);
    ExchangePaint(*film, *otherFilm);
}

Ref<BaseReelSymbolComponent> GraphicSwapReelView::OneSpinFrame() {
    const auto candidate = Base::OneSpinFrame();
    ResortSymbolDepths();
    return candidate;
}

Ref<BaseReelSymbolComponent> GraphicSwapReelView::ExchangeView(Ref<BaseReelSymbolComponent> leaving, std::string_view symbolId,
                                                               int symbolIndex) {
    const auto next = GetViewFromThePool(symbolId, symbolIndex);
    if (!leaving->CanGraphicSwap() || !next->CanGraphicSwap()) {
        ReturnViewToThePool(leaving);
        return next;
    }
    // `leaving` stays in use, so it doesn't go back to the pool, which would reset it.
    leaving->OnReturnedToPool();
    leaving->GraphicSwap(next);
    ReturnViewToThePool(next);
    return leaving;
}

}
