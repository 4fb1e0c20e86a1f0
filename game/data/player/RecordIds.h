#pragma once
#include "engine/core/JsonValue.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::RecordIds {

inline std::string TextOf(const JsonValue& record, std::string_view key) {
    return record.IsObject() && record[key].IsText() ? record[key].AsText() : "";
}

// The backend writes a record that does not exist as one without an id.
inline JsonValue IfIdentified(const JsonValue& record, std::string_view idKey) {
    return TextOf(record, idKey).empty() ? JsonValue() : record;
}
inline bool IsHollow(const JsonValue& record, std::string_view idKey) { return !record.IsNull() && TextOf(record, idKey).empty(); }

}
