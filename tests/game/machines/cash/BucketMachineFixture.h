#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "tests/support/MachineFixture.h"

#include <numeric>

namespace Com::Velquor::Corvane {

struct BucketMachineFixture : MachineFixture {
    static Ref<BucketReelView> ReelAt(int col) { return Cast<BucketReelView>(Machine()->Reels()[col]); }
    static BucketReels State() { return BucketReels(*Machine()->ActiveController()); }
    static int HeldOn(int col) { return ReelAt(col)->Covers().Views().Count(); }
    static std::string TextAt(int col, int row) {
        return ReelAt(col)->HeldAt(row)->OwnerSceneObject().Find("valueText")->Get<Label>()->Text();
    }
    // For how many more spins the coins on this reel stay there, as the tab above it shows; 0 if the tab is hidden.
    static int SpinsLeftOn(int col) {
        const auto tab = Child(Format("stickyBufferCounters{0}/tab", col));
        if (!tab->IsActive()) return 0;
        return tab->Children().Count([](const SceneObject* part) { return part->Name().starts_with("markers") && part->IsActive(); });
    }
    static std::int64_t Promised() { return Child("gathered")->Get<GatheredSign>()->Amount(); }
    const JsonValue& LastRecord() const { return replies.Last().record; }
    std::int64_t Coins(std::string_view field) const { return LastRecord()[field].AsInt64(); }

    std::int64_t mostPromised = 0;

    // Plays until the machine is at rest, and returns the most coins that each bucket has held. Notes in `mostPromised` the highest total
    // that the free game's sign has shown.
    List<std::int64_t> WatchBuckets() {
        List<std::int64_t> most = List<std::int64_t>::Filled(BucketMachineView::Buckets, 0);
        PlayUntil([&] {
            mostPromised = std::max(mostPromised, Promised());
            for (int col = 0; col < most.Count(); ++col)
                most[col] = std::max(most[col], Child(Format("collectionBuckets{0}", col))->Get<ValueBucket>()->Amount());
            return Machine()->IsAtRest() && !Session().round;
        });
        return most;
    }
    static std::int64_t Sum(const List<std::int64_t>& coins) { return std::accumulate(coins.begin(), coins.end(), std::int64_t(0)); }
};

}
