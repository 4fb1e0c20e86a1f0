#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane::SwiftPotMaxStack {

// A reel whose pots stick in the free game, while its other symbols are dimmed.
class SwiftPotMaxStackReelView : public BaseReelView {
public:
    // Shows the sticky pots of this reel. With `isResume` these are all that have landed in the game so far, else only the latest spin's
    // new ones.
    void PopulateSticky(bool isResume);
    void ToggleReelSymbolsVisual(bool isDimmed);
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;

protected:
    void OnBounceSequenceDone() override;

private:
    // Lets pots stick in the cells of this reel that `map` lists. It has one text of cells for each window. Returns true if a pot is new.
    bool UpdateStickySymbols(const List<std::string>& map);

    FIELDS(SwiftPotMaxStackReelView, BaseReelView)
};

}
