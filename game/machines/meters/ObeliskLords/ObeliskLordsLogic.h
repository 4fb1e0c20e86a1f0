#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSlotDataSTO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::ObeliskLords {

using Lord = ObeliskLordsSlotDataSTO::Lord;

// Plays the base game and the bonus spins, which are base game spins with a reel set of their own.
class ObeliskLordsBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The cells whose symbols turn into pyramids in this spin, because one of the four lords over the reels has woken. Empty if none has.
    std::string GetSymbolTransformMap() const;
    // The id of the pyramid symbol that belongs to this lord.
    static std::string GetCorrespondingSwappedSymbolId(int lord);

    void InitiateReelSymbols() override;
    // The bonus spins that are left. If a spin wins both bonus spins and a free game, there are none yet, as the free game comes first.
    SpinRun Run() const override {
        const auto data = Record();
        return data && FreeSpinsToCome() < 1 ? SpinRun{data->RemainingBonusGameSpins, data->IsBonusSpin} : BaseGameLogicController::Run();
    }
    // Returns the coins won so far. For bonus spins that follow a free game it returns 0, as the free game's closing message has shown that
    // sum.
    std::int64_t AccumulatedWinnings() const override {
        return Run().IsWon() && Record()->NumberOfFreeSpins > 0 ? 0 : BaseGameLogicController::AccumulatedWinnings();
    }

protected:
    void Replace(Shown& shown) const override;
    void PayMatchesWins(const SlotPayResults& payResults) override;

private:
    Ptr<const ObeliskLordsSlotDataSTO> Record() const { return Data<ObeliskLordsSlotDataSTO>(); }
};

// The logic of the free game. Each of its spins uses up a free spin, even if the player still has bonus spins for later.
class ObeliskLordsFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    bool CountsAsFreeSpin() const override { return true; }
};

}
