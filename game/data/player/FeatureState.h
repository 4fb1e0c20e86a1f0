#pragma once
#include "framework/core/state/BasePlayerStateController.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane {

namespace Backend {
struct BaseSlotDataSTO;
}

// A successful reply to a call from a machine.
struct SlotsReply {
    enum Kind { Opening, Spin, Purchase };

    Kind kind;
    const BaseSlotDataSTO& SlotData;
    const OtherMembers& Slices;
};

// The reply to a purchase in the store.
struct StoreReply {
    const PlayerStatsTO& PlayerTO;
    const OtherMembers& Slices;
};

// The part of the player's data that belongs to one feature. If it is declared with STATE_CONTROLLER, it exists before the first reply and
// before the feature's services. It reads its slice of a reply with `reply.Slices.As<InboxSlice>()`; nothing is saved on the device. If it
// also derives from IStorage, it is registered as the storage for its items.
class FeatureState : public BasePlayerStateController {
public:
    // These functions pass a reply to all states, each of which takes it in one of its functions `Take…`. If a state throws, the others get
    // the reply all the same.
    static void Distribute(const FetchPlayerServiceResponse& reply);
    static void DistributeEssentials(const FetchPlayerServiceResponse& reply);
    static void Distribute(const BaseBatchResponse& reply);
    static void Distribute(const SlotsReply& reply);
    static void Distribute(const StoreReply& reply);

    // Each reply goes to one state after another, those with the lowest number first. A state that only stores its data keeps the default.
    // A state that also dispatches events needs a higher number, so that the others have stored their data by then.
    struct Place {
        int number;
    };

    explicit FeatureState(Place place = {0}) : BasePlayerStateController({}), place(place) {}

    bool ComesBefore(const FeatureState& other) const { return place.number < other.place.number; }

protected:
    // Takes the feature's data from a reply. By then, the player's own record has already been replaced.
    virtual void TakePayload(const FetchPlayerServiceResponse& /*reply*/) {}
    // Called instead of TakePayload if the player's balances may have changed since the call. Take only what the player needs before he
    // enters a machine, such as an unfinished game. The rest comes soon, as the lobby fetches his data again.
    virtual void TakeEssentials(const FetchPlayerServiceResponse& /*reply*/) {}
    // Called after every successful batch, and after the callbacks of its calls.
    virtual void TakeBatchReply(const BaseBatchResponse& /*reply*/) {}
    virtual void TakeSlotsReply(const SlotsReply& /*reply*/) {}
    // Called with the reply to a purchase, after its coins and items have been stored.
    virtual void TakePurchaseReply(const StoreReply& /*reply*/) {}

private:
    Place place;
};

// The state of a feature that only keeps its part of the player's data, its slice, as the last accepted reply had it.
template <class Slice> class FeatureStateOf : public FeatureState {
public:
    using FeatureState::FeatureState;

    Slice& Records() { return records; }
    const Slice& Records() const { return records; }

protected:
    void TakePayload(const FetchPlayerServiceResponse& reply) override { records = *reply.Slices.As<Slice>(); }

private:
    Slice records;
};

}
