#pragma once
#include "game/machines/cash/StormCoffer/StormCofferCounters.h"
#include "game/machines/cash/StormCoffer/StormCofferReels.h"

namespace Com::Velquor::Corvane::StormCoffer {

// Coffers that land on the last reels hold coins, and pay them if each of these reels shows a coffer or a wild. The free game has two
// levels. In level 2, coffers pay several times as much. The longer a level hasn't been won at a bet, the more free spins it gives.
class StormCofferMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;

    void StartSpin() override;
    void OnReelStopped(Ref<BaseReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;
    void SwitchToFeatureEnded() override;

    bool SetAnticipationSounds() override;
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override;
    bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const override;
    bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const override;

    bool HasWild(int reel) const;
    // Called when `reel` lands. Puts a frame around it if coffers pay in this spin, and the reel has a wild or a coffer that pays.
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

    // Coffers pay if each of the last three reels has a coffer or a wild. Then a frame appears around each of these reels as it stops. The
    // integer "Reels" is the number of frames.
    Ref<Animator> reelExtenderAnimator;
    Ref<StormCofferFreeSpinsCounterView> freeSpinsCountersView;
    Ref<SceneObject> collectionFxAnimator;
    Ref<StormCofferCashMultiplierCounterView> cashMultiplierCounterView;
    Ref<Skeleton4AnimationControllerComponent> fgBackgroundSkeleton, bgBackgroundSkeleton;

    FIELDS(StormCofferMachineView, BaseSlotsMachineView, reelExtenderAnimator, freeSpinsCountersView, collectionFxAnimator,
           cashMultiplierCounterView, fgBackgroundSkeleton, bgBackgroundSkeleton)
};

}
