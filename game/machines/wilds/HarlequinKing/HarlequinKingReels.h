#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::HarlequinKing {

// A symbol on the reels. If it wins, it is highlighted in one way in the base game, and in another in the free game.
class HarlequinKingReelSymbolView : public BaseReelSymbolComponent {
public:
    void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<IReelView> ownerReel) override;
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
