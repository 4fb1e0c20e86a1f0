#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// The options of the side bet. All except `PlainSpin` are "enhanced spins".
enum EnhancedSpin { PlainSpin, ExtraMoose, WinningSpin, ExtraWild };

// The logic of the base game. The enhanced spins `ExtraMoose` and `ExtraWild` put extra symbols on the reels. These appear as soon as the
// spin starts, so the reply to the previous spin names their cells.
class MooseMaxTroveBaseGameLogicController : public SideBetLogic<> {
public:
    struct Extras {
        std::string cells, symbolId;
    };

    using SideBetLogic::SideBetLogic;

    // Sets the cells in which the next enhanced spin gets its extra symbols. `locations` is written like the reply's
    // `EnhancedSpinSymbolLocations`. If it is empty, nothing changes.
    void SetCurrentEHSSymbolLocations(std::string_view locations);
    // The symbol that the chosen option of the side bet adds to the reels, and the cells for it. Empty for `PlainSpin` and `WinningSpin`,
    // which add none.
    Extras CurrentExtras() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;

private:
    std::string currentMooseLocations, currentWildLocations;
};

// The logic of the free game, in which the reels start with few rows and more are unlocked. It tells analytics how many are.
class MooseMaxTroveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
