#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane::SwiftPotMaxStack {

// A reel whose pots stick in the free game, while its other symbols turn pale.
class SwiftPotMaxStackReelView : public BaseReelView {
public:
    // Lays out the pots of the current reply: all so far for a resumed game, else the new ones.
    void PopulateSticky(bool isResume);
    void ToggleReelSymbolsVisual(bool isDimmed);
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;

protected:
    void OnBounceSequenceDone() override;

private:
    // Answers whether a pot has stuck.
    bool UpdateStickySymbols(const List<std::string>& map);

    FIELDS(SwiftPotMaxStackReelView, BaseReelView)
};

}
