#pragma once
#include "backend/Call.h"
#include "engine/core/Json.h"

namespace Com::Velquor::Server {

class Machine;
class Spin;
struct Round;

// Adds a feature's share to a reply, as the record that the client takes out of it.
template <class T> void AddShare(JsonValue& reply, const T& share) {
    JsonValue json = JsonValueOf(share);
    for (auto& [key, value] : json.Members())
        if (!value.IsNull()) reply.Set(key, std::move(value));
}

// Fills a field that the client has in the reply's own record: SetIn(reply, &BaseSpinSlotsServiceResponse::TournamentRank, 3).
template <class Reply, class T> void SetIn(JsonValue& reply, T Reply::*member, const std::type_identity_t<T>& value) {
    static const Reply sample;
    for (const Field& field : TypeOf<Reply>().fields().all)
        if (field.In(&sample) == &(sample.*member)) reply.Set(field.key, JsonValueOf(value));
}

// A feature's part in the play of every machine. The replies are JSON, so that a feature adds members that no other header knows of.
struct SpinHook : Registered<SpinHook> {
    struct Set {
        // The machine has decided a spin or a purchase: may add to the record's wins, before they are summed and booked.
        void (*settle)(Call&, Spin&) = nullptr;
        // The spin is booked: counts it, and fills the feature's share of the reply. A request that is sent again doesn't come here twice.
        void (*answer)(Call&, const Spin&, JsonValue& reply) = nullptr;
        // Fills the share of the reply to a new game or a resume.
        void (*open)(Call&, const Machine&, JsonValue& reply) = nullptr;
        // The player has taken an offer, which is paid apart from its spin.
        void (*offerTaken)(Call&, const Round&, std::int64_t coins) = nullptr;
    };
    explicit SpinHook(Set set) : set(set) {}

    Set set;
};

}
