/*
 * Describes the fields of classes at run time, so that values can be found and copied without
 * knowing their C++ type. Each Fields holds a flat list with the inherited fields first, their
 * offsets shifted to fit the derived class. CopyValue walks these lists recursively, and a
 * registry finds the Type of a class by its type_info.
 */
#include "engine/core/Fields.h"

#include <charconv>
#include <cstring>

namespace Com::Velquor {

namespace {

Dictionary<const std::type_info*, const Type*>& RecordTypes() {
    // Allocated on first use and never freed, so static objects can use it whatever the order of
    // their construction and destruction.
    static auto& types = *new Dictionary<const std::type_info*, const Type*>;
    return types;
}

}

Fields::Fields(const char* className, const Fields* base, std::ptrdiff_t baseOffset, const Field* own)
    : className(className), base(base), baseOffset(baseOffset) {
    if (base) all = base->all;
    for (Field& inherited : all) inherited.offset += baseOffset;
    // The array `own` must end with an entry whose type is null.
    for (; own->type; ++own) all.Add(*own);
}

const Field* Fields::Find(std::string_view key) const {
    // Searches from the back, so that a class's own field hides an inherited one with the same
    // key.
    for (const Field *field = all.data() + all.Count(), *first = all.data(); field != first;)
        if ((--field)->key == key) return field;
    return nullptr;
}

std::ptrdiff_t Fields::OffsetOf(const Fields& ancestor) const {
    if (this == &ancestor) return 0;
    if (!base) Throw(std::string(ancestor.className) + " is not among the bases that FIELDS names");
    // If the base lies at 16 and the ancestor at 8 within it, the result is 24.
    return baseOffset + base->OffsetOf(ancestor);
}

// Null if the type was never registered.
const Type* Type::Find(const std::type_info& info) { return RecordTypes().Get(&info); }

bool Type::Register(const std::type_info& info, const Type& type) {
    RecordTypes().Set(&info, &type);
    return true;
}

constinit const Type TypeFor<JsonValue>::type{
    .kind = FieldKind::Custom,
    .size = sizeof(JsonValue),
    .copy = FieldOps::Copy<JsonValue>,
    .make = FieldOps::Make<JsonValue>,
    .read = [](void* self, const JsonValue& json) { FieldOps::As<JsonValue>(self) = json; },
    .write = [](const void* self) { return FieldOps::As<JsonValue>(self); },
};

std::int64_t FieldOps::WholeKey(std::string_view key, const Type& type) {
    // A name of the enum goes before a number. Otherwise the whole key must be a number that fits:
    // "12a" and an empty key throw.
    if (const auto* entry = type.names ? type.names().Find(key) : nullptr) return entry->value;
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), number);
    if (error != std::errc() || end != key.data() + key.size()) throw JsonError("", "[" + std::string(key) + "] is no valid key here");
    return number;
}

void CopyValue(const Type& type, void* to, const void* from) {
    switch (type.kind) {
    case FieldKind::Text: return FieldOps::Copy<std::string>(to, from);
    case FieldKind::Custom:
    case FieldKind::Ptr:
    case FieldKind::Ref: return type.copy(to, from);
    case FieldKind::Record:
        for (const Field& field : type.fields().all) CopyValue(*field.type, field.In(to), field.In(from));
        return;
    case FieldKind::Optional:
    case FieldKind::List:
    case FieldKind::Dictionary:
        // `to` and `from` must be different objects, or this would empty the source before it is
        // read.
        type.clear(to);
        for (int i = 0, count = type.count(from); i < count; ++i)
            CopyValue(*type.element, type.add(to, type.keyAt ? type.keyAt(from, i) : std::string()), type.at(from, i));
        return;
    // The kinds left over are copied byte by byte, so they must not own anything.
    default: std::memcpy(to, from, type.size);
    }
}

}
