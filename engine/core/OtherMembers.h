#pragma once
#include "engine/core/Json.h"

namespace Com::Velquor {

// As a field of a record, it holds all members of the JSON object that the record has no field for, and writes them back there. `As` reads
// them as another record, and `Add` adds the members of one.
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
