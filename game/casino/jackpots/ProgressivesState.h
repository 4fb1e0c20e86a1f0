#pragma once
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/data/player/FeatureState.h"

namespace Com::Velquor::Corvane {

// The amounts in the player's own jackpot pools, and the mystery jackpots.
class ProgressivesState : public FeatureState {
public:
    static Ref<ProgressivesState> Get();

    ProgressivesState() : FeatureState(Place{10}) {}

    // Takes over the amounts and the mystery jackpots in `slice`. What it lacks stays as it was.
    void UpdateProgressivesValues(const ProgressivesSlice& slice);
    // The coins in each of the player's own jackpot pools, by the id of the pool's row.
    const Dictionary<std::string, std::int64_t>& LocalProgressivesDic() const { return localProgressives; }
    const Ptr<Backend::CurrentMysteryProgressiveTO>& CurrentMysteryProgressiveTO() const { return currentMysteryProgressive; }
    const Ptr<Backend::CurrentMysteryProgressiveTO>& NextMysteryProgressiveTO() const { return nextMysteryProgressive; }

private:
    void Take(const OtherMembers& slices) { UpdateProgressivesValues(*slices.As<ProgressivesSlice>()); }
    void TakePayload(const FetchPlayerServiceResponse& reply) override { Take(reply.Slices); }
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override { Take(reply.Slices); }
    void TakeSlotsReply(const SlotsReply& reply) override;

    Dictionary<std::string, std::int64_t> localProgressives;
    Ptr<Backend::CurrentMysteryProgressiveTO> currentMysteryProgressive, nextMysteryProgressive;
};

}
