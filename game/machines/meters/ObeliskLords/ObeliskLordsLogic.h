#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSlotDataSTO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::ObeliskLords {

using Lord = ObeliskLordsSlotDataSTO::Lord;

// Plays the bonus spins, too: they are spins of the base game that cost nothing and have a reel set of their own.
class ObeliskLordsBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // Whether the last spin has won bonus spins, was one, or was the last one.
    bool IsBonusGameTriggered() const { return Record() && !Record()->IsBonusSpin && Record()->RemainingBonusGameSpins > 0; }
    bool IsInBonusSpin() const { return Record() && Record()->IsBonusSpin; }
    bool IsLastBonusSpin() const { return IsInBonusSpin() && Record()->RemainingBonusGameSpins == 0; }

    bool IsFreeOfCharge() const override { return Record() && Record()->RemainingBonusGameSpins > 0; }
    std::int64_t PreviousSpinAccumulatedWinnings() const override {
        return IsInBonusSpin() ? Saturate::Subtract(Record()->AccumulatedWinnings, Record()->AllWinnings()) : 0;
    }

    // The cells that the woken lord has changed.
    std::string GetSymbolTransformMap() const;
    // The lord's pyramid.
    static std::string GetCorrespondingSwappedSymbolId(int lord);

    void InitiateReelSymbols() override;
    void SetBonusResumeSTO(const Ptr<ObeliskLordsSlotDataSTO>& record);

protected:
    void Replace(Shown& shown) const override;
    void PayMatchesWins(const SlotPayResults& payResults) override;

private:
    Ptr<ObeliskLordsSlotDataSTO> Record() const { return Data<ObeliskLordsSlotDataSTO>(); }
};

}
