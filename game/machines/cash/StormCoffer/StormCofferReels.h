#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/machines/cash/StormCoffer/StormCofferSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::StormCoffer {

// A symbol of this machine. Only coffers have a text, which says how many coins are in them.
class StormCofferReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return bool(cashRewardText) == isCashRewardEligible && Base::IsValidComponent(); }

    // Shows the coins that the symbol brings, if it has a text for them.
    void SetCashRewardText(std::int64_t rewardAmount);
    Vec2 GetRewardTextPosition() const {
        return (cashRewardText ? cashRewardText->OwnerSceneObject() : OwnerSceneObject()).WorldPosition();
    }
    void OnReturnedToPool() override;

private:
    bool isCashRewardEligible = false;
    Ref<Label> cashRewardText;

    OPTIONAL(cashRewardText)
    FIELDS(StormCofferReelSymbolView, BaseReelSymbolComponent, isCashRewardEligible, cashRewardText)
};

// A reel that shows on its coffers how many coins they hold.
class StormCofferReelView : public BaseReelView {
public:
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;
    bool ShouldPlayAnticipationDrama() const override { return Base::ShouldPlayAnticipationDrama() || IsTimeForCashDrama(); }
    // Whether the player may still hope that coffers pay while this reel turns.
    bool ShouldPlayAnticipationDramaForCashReward() const;
    void OnPreviousReelStopped() override;

protected:
    void StartBounceSequence() override;
    void OnBounceSequenceDone() override;

private:
    // Whether to show `hopedForCoffer`.
    bool IsTimeForCashDrama() const { return IsDramaticAnticipation() && ShouldPlayAnticipationDramaForCashReward(); }
    void SetCashRewardValues();

    // A picture of a coffer on the reel's top edge. It is shown while the reel spins longer than usual because coffers may still pay.
    Ref<SceneObject> hopedForCoffer;

    FIELDS(StormCofferReelView, BaseReelView, hopedForCoffer)
};

}
