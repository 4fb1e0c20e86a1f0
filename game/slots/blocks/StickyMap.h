#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// The layers of a window's reels as one map of cells. It keeps nothing itself: StickyMap(Reels()).Stick(data->StuckWilds, wildId).
// Cells are a text in either form of CellText; those outside the window are left out.
class StickyMap {
public:
    struct Cover {
        Rules::Cell cell;
        std::string id;
    };

    explicit StickyMap(List<Ref<IReelView>> reels) : reels(std::move(reels)) {}

    // These answer the covers that are new, reel by reel and each from the top. One that is already there stays untouched.
    SymbolViews Stick(std::string_view cells, std::string_view id) const { return Stick(CoversOf(cells, id)); }
    SymbolViews Stick(List<Cover> covers) const;
    // Like Stick, but releases all other covers: for a change of bet, whose state has other cells.
    SymbolViews Match(std::string_view cells, std::string_view id) const { return Match(CoversOf(cells, id)); }
    SymbolViews Match(const List<Cover>& covers) const;
    void Release() const { Match({}); }
    // Puts the covers on the strips, so that they turn away with the reels. Call it as a spin starts, in place of a release.
    void TurnAway() const;
    // `done` follows when all reels' covers have arrived.
    void Walk(int rows, Delegate<void()> done, float seconds = Layer::WalkSeconds) const;

    // The cover of that cell; empty where the strip shows.
    Ref<BaseReelSymbolComponent> At(Rules::Cell cell) const;
    List<Rules::Cell> Cells() const;

private:
    static List<Cover> CoversOf(std::string_view cells, std::string_view id);

    List<Ref<IReelView>> reels;
};

}
