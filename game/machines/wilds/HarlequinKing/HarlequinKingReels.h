#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::HarlequinKing {

std::int64_t WildMultiplierOf(const ISlotsLogicController& logic);
std::string TargetWildSymbolId(const ISlotsLogicController& logic);

// Whichever wild the strips have, the reels show that of the side bet's level.
template <class Mode> class HarlequinKingLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (shown.Id().ends_with('X')) shown.As(TargetWildSymbolId(*this));
    }
};

// The wilds that stand on it take a new level at once.
class HarlequinKingReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override;

protected:
    void OnComponentDestroyed() override;

private:
    void RefreshWildSymbols();

    FIELDS(HarlequinKingReelView, BaseReelView)
};

// A symbol with another win box for the free game.
class HarlequinKingReelSymbolView : public BaseReelSymbolComponent {
public:
    void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<IReelView> ownerReel) override;
    void ToggleHighlight(bool highlighted, std::string_view color = {}, float opacity = 1) override;
    void OnReturnedToPool() override;

    bool IsExtraFreeSpinSymbol() const { return isExtraFreeSpinSymbol; }
    void HideWinHighlighters();

private:
    bool isExtraFreeSpinSymbol = false;
    Ref<SceneObject> fgWinHighlighter;
    Ptr<Template> offScreenFgWinHighlighterTemplate;

    FIELDS(HarlequinKingReelSymbolView, BaseReelSymbolComponent, isExtraFreeSpinSymbol, fgWinHighlighter, offScreenFgWinHighlighterTemplate)
};

}
