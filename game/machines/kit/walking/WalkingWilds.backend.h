#pragma once
#include "backend/slots/Spin.h"

// The bars in the state of a spin's bet. They walk down in the base game; in the free game wilds stay where they land.
namespace Com::Velquor::Server {

struct WalkingBars {
    std::string_view wild;   // as what their cells count
    std::string_view hidden; // a symbol that no spin may show
    double chance = 0;       // that one enters in a spin
    // A setting that names a symbol which counts also under a wild, as scatters do.
    std::string_view counted = {};

    // For `prepare`, in an ordinary spin. A step's `own` names the bar that enters, or with "" none.
    void Prepare(Spin& spin) const;
    // For `show`: such a symbol may not lie under a wild, where nobody would see it.
    void MarkHidden(const Spin& spin, Face& face) const;

private:
    void Walk(Spin& spin) const;
    void Lay(Spin& spin) const;
    double LeastWin(Spin& spin, const List<Cell>& wilds) const;
    void LimitStuckWilds(Spin& spin) const;
    List<Cell> Cells(Spin& spin) const;
};

}
