#pragma once
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// A symbol that can become another one by exchanging looks with it. One with parts of its own switches `IsGraphicSwappable` off.
class GraphicSwapSymbolView : public BaseReelSymbolComponent {
public:
    bool CanGraphicSwap() const override { return IsGraphicSwappable; }
    void GraphicSwap(Ref<BaseReelSymbolComponent> symbolToSwap) override;

private:
    bool IsGraphicSwappable = true;

    FIELDS(GraphicSwapSymbolView, BaseReelSymbolComponent, IsGraphicSwappable)
};

// A reel that keeps its views while it turns: the one that leaves below takes the looks of the next and enters above. In every frame,
// lower symbols are drawn over higher ones.
class GraphicSwapReelView : public BaseReelView {
protected:
    Ref<BaseReelSymbolComponent> OneSpinFrame() override;
    Ref<BaseReelSymbolComponent> ExchangeView(Ref<BaseReelSymbolComponent> leaving, std::string_view symbolId, int symbolIndex) override;

    FIELDS(GraphicSwapReelView, BaseReelView)
};

}
