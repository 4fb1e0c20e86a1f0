#pragma once
#include "backend/slots/Spin.h"

// For machines on which bars of wilds (`WalkingBarVO`) walk down the reels in the base game, one row a spin. In the free game, wilds stay
// where they land.
namespace Com::Velquor::Server {

struct WalkingBars {
    std::string_view wild;   // the symbol that the bars consist of
    std::string_view hidden; // a symbol that is on no strip: `MarkHidden` puts it on a face to have the backend reject that face
    double chance = 0;       // the chance that a spin brings a new bar of wilds
    // The setting that names a symbol which, like a scatter, must not be covered by a wild. Empty if there is none.
    std::string_view counted = {};

    // In the base game, moves each bar of wilds one row down, and may let a new one enter at the top. Call it in the hook `prepare`. A
    // step's `own` may name the kind of the new bar, or be "" for none.
    void Prepare(Spin& spin) const;
    // Makes the backend reject a face in which a wild hides a scatter or a `counted` symbol from the player. Call it in the hook `show`.
    void MarkHidden(const Spin& spin, Face& face) const;

private:
    void Walk(Spin& spin) const;
    void Lay(Spin& spin) const;
    double LeastWin(Spin& spin, const List<Cell>& wilds) const;
    void LimitStuckWilds(Spin& spin) const;
    List<Cell> Cells(Spin& spin) const;
};

}
