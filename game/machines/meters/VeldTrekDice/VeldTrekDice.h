#pragma once
#include "game/machines/meters/VeldTrek/VeldTrek.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceSlotDataSTO.h"

namespace Com::Velquor::Corvane::VeldTrekDice {

// VeldTrek with two more meters for each bet. One is for the cashpots, which are won by three equal dice, and one for the number of free
// spins that the next free game has.
class VeldTrekDiceMachineView : public VeldTrek::VeldTrekMachineView {
public:
    bool IsValidComponent() override;

    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;

    // Asks the backend for the meters of this bet, and shows them. The game doesn't call it, as it knows the meters of all bets.
    Routine RequestMeterInfo(std::int64_t betMultiplier);

private:
    Ptr<const VeldTrekDiceSlotDataSTO> Record() const { return Data<VeldTrekDiceSlotDataSTO>(); }
    Ptr<VeldTrekDiceCashpotMeterInfo> CashpotOf(std::int64_t betMultiplier) const;
    void UpdateBaseGameMeterInfo(std::int64_t betMultiplier);
    void UpdateCashpotMeterInfo(const VeldTrekDiceCashpotMeterInfo& cashpot);
    void UpdateFreeSpinsMeterInfo(const VeldTrekDiceFSMeterInfo& meter);

    Ref<Label> cashpotMeterLevelText, freeSpinMeterLevelText, freeGameMultiplierText;
    // For each face of the dice, from 1 to 6: the amount of its cashpot, and a light that is on after three such dice have won it.
    List<Ref<Label>> cashpotTickers;
    List<Ref<SceneObject>> cashpotLights;
    Ref<Meter> cashpotProgressRedial;

    FIELDS(VeldTrekDiceMachineView, VeldTrek::VeldTrekMachineView, cashpotMeterLevelText, freeSpinMeterLevelText, freeGameMultiplierText,
           cashpotTickers, cashpotLights, cashpotProgressRedial)
};

}
