#pragma once
#include "engine/core/Json.h"

namespace Com::Velquor {

// A record with a field of this type keeps all members of its JSON object for which it has no other field, and writes them back. `As` reads
// the kept members as a record of type T, and `Add` adds the members of `record` to them.
struct OtherMembers {
    template <class T> Ptr<T> As() const { return members.IsNull() ? Create<T>() : FromJsonValue<T>(members); }
    template <class T> void Add(const T& record) {
        JsonValue added = JsonValueOf(record);
        for (JsonValue::Member& member : added.Members()) members.Set(member.key, std::move(member.value));
    }

    JsonValue members;

    FIELDS(OtherMembers, void, members)
};

}
