#pragma once
#include "game/machines/cash/StormCoffer/StormCofferCounters.h"
#include "game/machines/cash/StormCoffer/StormCofferReels.h"

namespace Com::Velquor::Corvane::StormCoffer {

// Coffers on the last reels fly into the win field when they pay, in the stronger of two free games multiplied. Each level's free spins
// grow with every spin at a bet.
class StormCofferMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;

    void StartSpin() override;
    void OnReelStopped(Ref<IReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;
    void SwitchToFeatureEnded() override;

    bool SetAnticipationSounds() override;
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override;
    bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const override;
    bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const override;

    bool HasWild(int reel) const;
    // Lights the reel that has just landed, if it opens the way for coffers that pay.
    void ExtendReelIfValid(int reel);

private:
    static constexpr float FlightSeconds = 0.5f, CountSeconds = 0.5f;

    Ptr<const StormCofferSlotDataSTO> Record() const { return Data<StormCofferSlotDataSTO>(); }
    void UpdateFreeSpinsCounter(std::int64_t betMultiplier, bool onSpin = false);
    void SetBackgroundAnim(const std::string& name);

    bool IsPossibleToGetCashReward(int reel) const;
    Ref<StormCofferReelSymbolView> SymbolOf(const StormCofferCashRewardInfo& coffer) const;
    Routine Collect(Delegate<void()> done);
    void Fly(Vec2 from, Vec2 to);

    // Lights as many of the last reels as it is told.
    Ref<Animator> reelExtenderAnimator;
    Ref<StormCofferFreeSpinsCounterView> freeSpinsCountersView;
    Ref<SceneObject> collectionFxAnimator;
    Ref<StormCofferCashMultiplierCounterView> cashMultiplierCounterView;
    Ref<Skeleton4AnimationControllerComponent> fgBackgroundSkeleton, bgBackgroundSkeleton;

    FIELDS(StormCofferMachineView, BaseSlotsMachineView, reelExtenderAnimator, freeSpinsCountersView, collectionFxAnimator,
           cashMultiplierCounterView, fgBackgroundSkeleton, bgBackgroundSkeleton)
};

}
