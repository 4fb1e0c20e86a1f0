#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSlotDataSTO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::ObeliskLords {

using Lord = ObeliskLordsSlotDataSTO::Lord;

// Plays the bonus spins, too: they are a run of the base game, with a reel set of their own.
class ObeliskLordsBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The cells that the woken lord has changed.
    std::string GetSymbolTransformMap() const;
    // The lord's pyramid.
    static std::string GetCorrespondingSwappedSymbolId(int lord);

    void InitiateReelSymbols() override;
    // The bonus spins come behind the free game that was won with them.
    SpinRun Run() const override {
        const auto data = Record();
        return data && FreeSpinsToCome() < 1 ? SpinRun{data->RemainingBonusGameSpins, data->IsBonusSpin} : BaseGameLogicController::Run();
    }
    // The free game's end has told all that was won before them.
    std::int64_t AccumulatedWinnings() const override {
        return Run().IsWon() && Record()->NumberOfFreeSpins > 0 ? 0 : BaseGameLogicController::AccumulatedWinnings();
    }

protected:
    void Replace(Shown& shown) const override;
    void PayMatchesWins(const SlotPayResults& payResults) override;

private:
    Ptr<const ObeliskLordsSlotDataSTO> Record() const { return Data<ObeliskLordsSlotDataSTO>(); }
};

// The free game. Its records also count the bonus spins that follow it.
class ObeliskLordsFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    bool CountsAsFreeSpin() const override { return true; }
};

}
