#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::HarlequinKing {

// A symbol on the reels. For wins in the free game, it has a highlight of its own (`fgWinHighlighter`).
class HarlequinKingReelSymbolView : public BaseReelSymbolComponent {
public:
    void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) override;
    void ToggleHighlight(bool highlighted, std::string_view color = {}, float opacity = 1) override;
    void OnReturnedToPool() override;

    bool IsExtraFreeSpinSymbol() const { return isExtraFreeSpinSymbol; }
    void HideWinHighlighters();

private:
    void ExchangeWinHighlighters();

    bool isExtraFreeSpinSymbol = false;
    Ref<SceneObject> fgWinHighlighter;
    Ptr<Template> offScreenFgWinHighlighterTemplate;

    FIELDS(HarlequinKingReelSymbolView, BaseReelSymbolComponent, isExtraFreeSpinSymbol, fgWinHighlighter, offScreenFgWinHighlighterTemplate)
};

}
