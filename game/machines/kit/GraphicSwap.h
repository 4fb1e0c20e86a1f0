#pragma once
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// A symbol view that becomes another symbol by exchanging pictures with a view of that symbol. If a template shows more than a picture, set
// `IsGraphicSwappable` to false there: the reel then exchanges the whole view.
class GraphicSwapSymbolView : public BaseReelSymbolComponent {
public:
    bool CanGraphicSwap() const override { return IsGraphicSwappable; }
    void GraphicSwap(Ref<BaseReelSymbolComponent> symbolToSwap) override;

private:
    bool IsGraphicSwappable = true;

    FIELDS(GraphicSwapSymbolView, BaseReelSymbolComponent, IsGraphicSwappable)
};

// A reel that reuses its symbol views while it spins: the one that leaves at the bottom takes the next symbol's picture and enters at the
// top. In every frame, lower symbols are drawn over higher ones.
class GraphicSwapReelView : public BaseReelView {
protected:
    Ref<BaseReelSymbolComponent> OneSpinFrame() override;
    Ref<BaseReelSymbolComponent> ExchangeView(Ref<BaseReelSymbolComponent> leaving, std::string_view symbolId, int symbolIndex) override;

    FIELDS(GraphicSwapReelView, BaseReelView)
};

}
