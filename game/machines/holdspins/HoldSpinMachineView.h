#pragma once
#include "game/machines/holdspins/HoldSpinLogic.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

// A machine whose respins hold several different symbols. At first, the respins' cells show the symbols of the spin that has won the
// respins.
class HoldSpinMachineView : public BaseRespinMachineView {
public:
    // Whether every cell of the respin grid holds a symbol. Despite the function's name, this needn't win a jackpot.
    bool IsPlatinumWon() const override { return Data<HoldSpinSlotDataSTO>()->NumberOfHeld() >= MaximumNumberOfRespinSymbols(); }
    // Analytics gets one record for all respins of a feature, after the last of them.
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // Starts to collect the held symbols. Hides the number of respins left, unless its label shows the collected sum from now on.
    void StartRespinEndSequence() override;

protected:
    void MatchSymbolsForRespin() override;
    // Only counts up the coins in the top bar. The base function would also let coins fly there.
    void CollectRespinWinnings() override;

    FIELDS(HoldSpinMachineView, BaseRespinMachineView)
};

// A symbol of a `HoldSpinMachineView`. While it is collected, an animation replaces its picture.
class HoldSpinSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override { return (!isRespinSymbol || collectAnimationContainer) && Base::IsValidComponent(); }
    void ToggleCollectAnimation(bool isEnabled) override;
    void OnReturnedToPool() override;

protected:
    Ref<SceneObject> collectAnimationContainer;

    OPTIONAL(collectAnimationContainer)
    FIELDS(HoldSpinSymbolView, BaseRespinReelSymbolView, collectAnimationContainer)
};

// A cell of the respins. Several kinds of symbols can stick in it.
class HoldSpinCellView : public BaseRespinIndependentReelView {
public:
    // Shows this symbol until the cell spins, even if it isn't on the cell's strip.
    void MatchSymbol(const std::string& symbolId) override;

    FIELDS(HoldSpinCellView, BaseRespinIndependentReelView)
};

}
