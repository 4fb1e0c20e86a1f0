#pragma once
#include "game/machines/cash/buckets/BucketReelView.h"
#include "game/machines/cash/buckets/BucketWidgets.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// Money that lands stays on its reel for some spins, bet by bet. A reel that is full of it empties into its bucket, and the bucket into the
// win box. The free game keeps all money, and collects it at the end.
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
    void OnReelStopped(Ref<IReelView> reelView) override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;

    // What this spin's buckets have brought to the win box so far.
    std::int64_t CollectedWinnings() const { return collected; }

protected:
    BucketReels State() const { return BucketReels(*ActiveController()); }
    Ref<BucketReelView> ReelAt(int col) const { return Cast<BucketReelView>(Reels()[col]); }
    const Ref<Label>& RewardText(int col) const { return mysteryRewardsTexts[col]; }

    // Shows what a full reel wins besides, after its last value.
    virtual Routine CollectReward(int /*col*/) { co_return; }
    virtual void HideReward(int /*col*/) {}
    // Called in the free game as a reel stops.
    virtual void OnValuesHeld(int /*col*/) {}

    // The two halves of the collection: from the reels to the buckets, each of whose values `TakeValue` takes, and from there to the win
    // box, where `Pour` and `ReceiveCoins` do so. By default one comes after the other.
    using BucketList = List<Ref<ValueBucket>>;
    virtual Routine FillBuckets(List<Cell> cells);
    virtual Routine EmptyBuckets(BucketList filled);
    Ref<CashSymbolView> TakeValue(Cell cell);
    std::int64_t Pour(ValueBucket& bucket);
    void ReceiveCoins(std::int64_t coins);

    void PlaySound(const char* soundSetting) const;
    void Launch(const SceneObject& from, const SceneObject& to);
    void Land() { collectionFx->SetActive(false); }
    void AddToBucket(int col, std::int64_t coins);
    // Adds coins beyond what the reel has held.
    void AddReward(int col, std::int64_t coins);
    SceneObject& BucketAt(int col) const { return collectionBuckets[col]->OwnerSceneObject(); }

    RisingScale notes;
    float flightSeconds = 0.75f, pauseSeconds = 0.5f;

private:
    void ShowValues();
    List<Cell> WonJackpots() const;
    void ProceedToCollection();
    List<Cell> CellsToCollect() const;
    Routine Collect(Delegate<void()> done);
    void EnlargeValues();
    void Burst(const SceneObject& place, std::int64_t coins);
    std::int64_t WorthOf(const List<Cell>& cells) const;

    // The jackpots that the free game's earlier spins have won.
    List<Cell> jackpotsBefore;
    Tween flight;
    std::int64_t collected = 0;
    bool hasTabMoved = false;

    List<Ref<SpinsLeftTab>> stickyBufferCounters;
    List<Ref<ValueBucket>> collectionBuckets;
    // What each reel wins besides in the free game.
    List<Ref<Label>> mysteryRewardsTexts;
    Ref<GatheredSign> gathered;
    // The one carries the values, the other shows where they arrive.
    Ref<SceneObject> collectionFx, arrivalFx;
    float beforeCollectionSeconds = 1;
    // The win box's count for one bucket, and the pause after it.
    float countSeconds = 1.5f, afterCountSeconds = 1.5f;
    // In the free game all values grow for the collection, not only those of full reels.
    bool enlargesAll = false;

    FIELDS(BucketMachineView, BaseSlotsMachineView, stickyBufferCounters, collectionBuckets, mysteryRewardsTexts, gathered, collectionFx,
           arrivalFx, flightSeconds, pauseSeconds, beforeCollectionSeconds, countSeconds, afterCountSeconds, enlargesAll)
};

}
