#pragma once
#include "game/machines/holdspins/HoldSpinLogic.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

// A respin machine that holds several kinds of symbols. Its cells take over the face of the spin that has won the respins.
class HoldSpinMachineView : public BaseRespinMachineView {
public:
    // True for a full grid, which need not pay a jackpot.
    bool IsPlatinumWon() const override { return Data<HoldSpinSlotDataSTO>()->NumberOfHeld() >= MaximumNumberOfRespinSymbols(); }
    // All respins of a feature are one record, sent with the last.
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // Where the total of the collection has a label of its own, the counter makes room for it.
    void StartRespinEndSequence() override;

protected:
    void MatchSymbolsForRespin() override;
    // The balance rolls up, without a flight of coins.
    void CollectRespinWinnings() override;

    FIELDS(HoldSpinMachineView, BaseRespinMachineView)
};

// Any symbol. While one is collected, its animation stands in for it.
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

// A cell for any of the kinds.
class HoldSpinCellView : public BaseRespinIndependentReelView {
public:
    // A symbol that the cells' strip lacks stands still until the cell turns.
    void MatchSymbol(const std::string& symbolId) override;

    FIELDS(HoldSpinCellView, BaseRespinIndependentReelView)
};

}
