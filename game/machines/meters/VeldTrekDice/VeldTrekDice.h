#pragma once
#include "game/machines/meters/VeldTrek/VeldTrek.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceSlotDataSTO.h"

namespace Com::Velquor::Corvane::VeldTrekDice {

// VeldTrek, with two meters for each bet: cashpots that three equal dice win, and the free spins of the next free game.
class VeldTrekDiceMachineView : public VeldTrek::VeldTrekMachineView {
public:
    bool IsValidComponent() override;

    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;

    // Asks the backend for the meters of this bet, and shows them.
    Routine RequestMeterInfo(std::int64_t betMultiplier);

private:
    Ptr<const VeldTrekDiceSlotDataSTO> Record() const { return Data<VeldTrekDiceSlotDataSTO>(); }
    Ptr<VeldTrekDiceCashpotMeterInfo> CashpotOf(std::int64_t betMultiplier) const;
    void UpdateBaseGameMeterInfo(std::int64_t betMultiplier);
    void UpdateCashpotMeterInfo(const VeldTrekDiceCashpotMeterInfo& cashpot);
    void UpdateFreeSpinsMeterInfo(const VeldTrekDiceFSMeterInfo& meter);

    Ref<Label> cashpotMeterLevelText, freeSpinMeterLevelText, freeGameMultiplierText;
    // By the face of the dice that win it: each cashpot's amount, and a light that is on after the cashpot was won.
    List<Ref<Label>> cashpotTickers;
    List<Ref<SceneObject>> cashpotLights;
    Ref<Meter> cashpotProgressRedial;

    FIELDS(VeldTrekDiceMachineView, VeldTrek::VeldTrekMachineView, cashpotMeterLevelText, freeSpinMeterLevelText, freeGameMultiplierText,
           cashpotTickers, cashpotLights, cashpotProgressRedial)
};

}
