#pragma once
#include "framework/core/state/BasePlayerStateController.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane {

namespace Backend {
struct BaseSlotDataSTO;
}

// A successful reply to a machine.
struct SlotsReply {
    enum Kind { Opening, Spin, Purchase };

    Kind kind;
    const BaseSlotDataSTO& SlotData;
    const OtherMembers& Shares;
};

// The backend's reply to a purchase in the store.
struct StoreReply {
    const PlayerStatsTO& PlayerTO;
    const OtherMembers& Shares;
};

// What a feature knows of the player, and what follows when it changes. Declared with STATE_CONTROLLER, it is there before the first
// reply, and so before the feature's services. It reads its members of a reply with `reply.Shares.As<ItsRecord>()`; none of them is
// written to a file. A share that is an IStorage too is registered as the storage of its items.
class PlayerShare : public BasePlayerStateController {
public:
    // Each hands a reply to all shares. A share that throws loses only its own part.
    static void Distribute(const FetchPlayerServiceResponse& reply);
    static void DistributeRefused(const FetchPlayerServiceResponse& reply);
    static void Distribute(const BaseBatchResponse& reply);
    static void Distribute(const SlotsReply& reply);
    static void Distribute(const StoreReply& reply);

    // A share with a lower place gets a reply first. One that only keeps it needs none, so the listeners of the others see all of it.
    struct Place {
        int number;
    };

    explicit PlayerShare(Place place = {0}) : BasePlayerStateController({}), place(place) {}

    bool ComesBefore(const PlayerShare& other) const { return place.number < other.place.number; }

protected:
    // The player's own record has been taken already.
    virtual void TakePayload(const FetchPlayerServiceResponse& /*reply*/) {}
    // Called instead of TakePayload when the player's balances may have changed since the call. The lobby fetches again, so a share takes
    // here only what can't wait until then, as he may be on his way to a machine.
    virtual void TakeRefusedPayload(const FetchPlayerServiceResponse& /*reply*/) {}
    // After every successful batch, and after its services' callbacks.
    virtual void TakeBatchReply(const BaseBatchResponse& /*reply*/) {}
    virtual void TakeSlotsReply(const SlotsReply& /*reply*/) {}
    // The purchase's coins and items have been stored already.
    virtual void TakePurchaseReply(const StoreReply& /*reply*/) {}

private:
    Place place;
};

// A share that every payload replaces as a whole.
template <class Share> class StandingShare : public PlayerShare {
public:
    using PlayerShare::PlayerShare;

    Share& Records() { return records; }
    const Share& Records() const { return records; }

protected:
    void TakePayload(const FetchPlayerServiceResponse& reply) override { records = *reply.Shares.As<Share>(); }

private:
    Share records;
};

}
