#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// The levels of the side bet.
enum EnhancedSpin { PlainSpin, ExtraMoose, WinningSpin, ExtraWild };

// Two of the enhanced spins lay symbols over cells that the reply before has named.
class MooseMaxTroveBaseGameLogicController : public SideBetLogic<> {
public:
    struct Extras {
        std::string cells, symbolId;
    };

    using SideBetLogic::SideBetLogic;

    // An empty text leaves the last cells in force.
    void SetCurrentEHSSymbolLocations(std::string_view locations);
    // What the chosen enhanced spin lays; no cells for one that lays nothing.
    Extras CurrentExtras() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;

private:
    std::string currentMooseLocations, currentWildLocations;
};

// Tells analytics how many rows are open.
class MooseMaxTroveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
