#pragma once
#include "backend/Call.h"
#include "engine/core/Json.h"

namespace Com::Velquor::Server {

class Machine;
class Spin;
struct Round;

// Adds a feature's slice to a reply. The client reads it as a record of the same class.
template <class T> void AddSlice(JsonValue& reply, const T& slice) {
    JsonValue json = JsonValueOf(slice);
    for (auto& [key, value] : json.Members())
        if (!value.IsNull()) reply.Set(key, std::move(value));
}

// Sets a field that the reply's own class declares: SetIn(reply, &BaseSpinSlotsServiceResponse::TournamentRank, 3).
template <class Reply, class T> void SetIn(JsonValue& reply, T Reply::*member, const std::type_identity_t<T>& value) {
    static const Reply sample;
    for (const Field& field : TypeOf<Reply>().fields().all)
        if (field.In(&sample) == &(sample.*member)) reply.Set(field.key, JsonValueOf(value));
}

// What a feature does when any machine is played. The replies are JSON, so that a feature can add members that no other header declares.
struct SpinHook : Registered<SpinHook> {
    struct Set {
        // Runs when the machine has decided a spin or a purchase. It may add to the record's wins, before they are summed and booked.
        void (*settle)(Call&, Spin&) = nullptr;
        // Runs when the spin is booked, to count it and to add the feature's slice to the reply. It doesn't run again if the client repeats
        // the request.
        void (*answer)(Call&, const Spin&, JsonValue& reply) = nullptr;
        // Adds the feature's slice to the reply when a machine is opened or resumed.
        void (*open)(Call&, const Machine&, JsonValue& reply) = nullptr;
        // Runs when the player has taken the coins that a machine's feature offers him (`RoundState::offers`). They are paid apart from a
        // spin.
        void (*offerTaken)(Call&, const Round&, std::int64_t coins) = nullptr;
    };
    explicit SpinHook(Set set) : set(set) {}

    Set set;
};

}
