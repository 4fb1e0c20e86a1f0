#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// Covers cells of the reels with symbols that stay while the reels turn, such as sticky wilds: StickyMap(Reels()).Stick(data->StuckWilds,
// wildId). The cells are given as a text such as "2~1&3~0" or "2@1,3@0,"; those outside the reels are left out. The covers belong to the
// reels, so nobody needs to keep the StickyMap.
class StickyMap {
public:
    struct Cover {
        Rules::Cell cell;
        std::string id;
    };

    explicit StickyMap(List<Ref<BaseReelView>> reels) : reels(std::move(reels)) {}

    // `Stick` adds covers, which are symbols that stay while the reels turn. It returns their views, reel by reel and each from the top,
    // but leaves out those that were already there.
    SymbolViews Stick(std::string_view cells, std::string_view id) const { return Stick(CoversOf(cells, id)); }
    SymbolViews Stick(List<Cover> covers) const;
    // Like Stick, but removes all other covers, as after a change of bet.
    SymbolViews Match(std::string_view cells, std::string_view id) const { return Match(CoversOf(cells, id)); }
    SymbolViews Match(const List<Cover>& covers) const;
    void Release() const { Match({}); }
    // Lets the covers leave the window together with the turning reels. Call it as a spin starts, instead of `Release`, which removes them
    // at once.
    void TurnAway() const;
    // Moves all covers down by `rows` rows, then calls `done`. Covers that leave the reels disappear.
    void Walk(int rows, Delegate<void()> done, float seconds = Layer::WalkSeconds) const;

    // The symbol that was laid over that cell; null if there is none.
    Ref<BaseReelSymbolComponent> At(Rules::Cell cell) const;
    List<Rules::Cell> Cells() const;

private:
    static List<Cover> CoversOf(std::string_view cells, std::string_view id);

    List<Ref<BaseReelView>> reels;
};

}
