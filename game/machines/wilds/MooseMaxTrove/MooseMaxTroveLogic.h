#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// The levels of the side bet.
enum EnhancedSpin { PlainSpin, ExtraMoose, WinningSpin, ExtraWild };

// Two of the enhanced spins put extra symbols on cells that the reply before has named.
class MooseMaxTroveBaseGameLogicController : public SideBetLogic<> {
public:
    struct Extras {
        std::string cells, symbolId;
    };

    using SideBetLogic::SideBetLogic;

    // Does nothing if `locations` is empty.
    void SetCurrentEHSSymbolLocations(std::string_view locations);
    // The extra symbols of the chosen enhanced spin. Has no cells if that puts none on the reels.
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
