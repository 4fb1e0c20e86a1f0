#pragma once
#include "game/machines/cash/buckets/BucketReelView.h"
#include "game/machines/cash/buckets/BucketWidgets.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// The view of a machine on which money that lands stays on its reel for some spins. Each bet has its own money. When a reel is full, its
// money falls into the reel's bucket, and from there goes to the win meter. The free game keeps all money and collects it at the end.
class BucketMachineView : public BaseSlotsMachineView {
public:
    static constexpr int Buckets = 5;

    bool IsValidComponent() override {
        return stickyBufferCounters.Count() == Buckets && collectionBuckets.Count() == Buckets && mysteryRewardsTexts.Count() == Buckets &&
               Base::IsValidComponent();
    }
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void OnReelStopped(Ref<BaseReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;

    // Whether money from the reels is on its way to the win meter.
    bool IsCollecting() const { return isCollecting; }

protected:
    BucketReels State() const { return BucketReels(*ActiveController()); }
    Ref<BucketReelView> ReelAt(int col) const { return Cast<BucketReelView>(Reels()[col]); }
    const Ref<Label>& RewardText(int col) const { return mysteryRewardsTexts[col]; }

    // Override it to collect the extra reward that a full reel has in the free game. Called after the reel's last value was collected.
    virtual Routine CollectReward(int /*col*/) { co_return; }
    virtual void HideReward(int /*col*/) {}

    // The money on the reels is collected in two steps. `FillBuckets` moves it to the buckets below the reels, and must call `TakeValue`
    // for each value. `EmptyBuckets` moves it on to the win meter, and must call `Pour` and `ReceiveCoins` for each bucket.
    using BucketList = List<Ref<ValueBucket>>;
    virtual Routine FillBuckets(List<Cell> cells);
    virtual Routine EmptyBuckets(BucketList filled);
    Ref<CashSymbolView> TakeValue(Cell cell);
    std::int64_t Pour(ValueBucket& bucket);
    Routine ReceiveCoins(std::int64_t coins);

    void PlaySound(const char* soundSetting) const;
    void Launch(const SceneObject& from, const SceneObject& to);
    void Land() { collectionFx->SetActive(false); }
    void AddToBucket(int col, std::int64_t coins);
    // In the free game, a full reel may win an extra reward. Adds it to the reel's bucket, and to the sum that the free game will pay.
    void AddReward(int col, std::int64_t coins);
    SceneObject& BucketAt(int col) const { return collectionBuckets[col]->OwnerSceneObject(); }

    RisingScale scale;
    float flightSeconds = 0.75f, pauseSeconds = 0.5f;

private:
    void ShowValues();
    // The cells whose money is paid after this spin, or in the free game at its end.
    List<Cell> CellsToCollect() const;
    List<Cell> JackpotsIn(const List<Cell>& cells) const;
    void ProceedToCollection(const List<Cell>& cells);
    Routine Collect(List<Cell> cells, Delegate<void()> done);
    void EnlargeValues();
    void Burst(const SceneObject& place, std::int64_t coins);
    std::int64_t WorthOf(const List<Cell>& cells) const;

    // The cells of the jackpots that earlier spins of the free game have won.
    List<Cell> jackpotsBefore;
    Tween flight;
    bool isCollecting = false;

    List<Ref<SpinsLeftTab>> stickyBufferCounters;
    List<Ref<ValueBucket>> collectionBuckets;
    // The extra reward, or the multiplier, of each reel in the free game.
    List<Ref<Label>> mysteryRewardsTexts;
    Ref<GatheredSign> gathered;
    // `collectionFx` flies with the values, `arrivalFx` bursts where they arrive.
    Ref<SceneObject> collectionFx, arrivalFx;
    float beforeCollectionSeconds = 1;
    // The money from each reel is gathered in a bucket. These are the seconds in which the win meter counts up one bucket, and the pause
    // after the last one.
    float countSeconds = 1.5f, afterCountSeconds = 1.5f;
    // Whether all money symbols grow before the free game collects them. If false, only those on full reels do.
    bool enlargesAll = false;

    FIELDS(BucketMachineView, BaseSlotsMachineView, stickyBufferCounters, collectionBuckets, mysteryRewardsTexts, gathered, collectionFx,
           arrivalFx, flightSeconds, pauseSeconds, beforeCollectionSeconds, countSeconds, afterCountSeconds, enlargesAll)
};

}
