/*
 * Implements a tree of JSON values in which `kind` decides which field counts: `whole` for bools
 * and whole numbers, or else `real`, `text`, `items` or `members`. Typed access throws a JsonError
 * if the kind doesn't fit, whereas a lookup by key just finds nothing in a value without members.
 * Parsing and printing are left to JsonScanner and JsonPrinter.
 */
#include "engine/core/JsonValue.h"

#include "engine/core/JsonScanner.h"
#include "engine/core/values/Saturate.h"

#include <limits>

namespace Com::Velquor {

namespace {

JsonValue ReadWhole(JsonScanner scanner) {
    JsonValue value = scanner.ReadValue();
    scanner.ExpectEnd();
    return value;
}

}

// These are defined here because Member is still incomplete inside the class: it holds a JsonValue
// itself.
JsonValue::JsonValue() = default;
JsonValue::JsonValue(const JsonValue&) = default;
JsonValue::JsonValue(JsonValue&&) noexcept = default;
JsonValue::~JsonValue() = default;
JsonValue::JsonValue(std::string text) : kind(JsonKind::Text), text(std::move(text)) {}

// Takes `other` by value, so that a JsonValue can be replaced by one of its own members.
JsonValue& JsonValue::operator=(JsonValue other) noexcept {
    kind = other.kind;
    whole = other.whole;
    real = other.real;
    text = std::move(other.text);
    items = std::move(other.items);
    members = std::move(other.members);
    SetPlace(other);
    return *this;
}

JsonValue JsonValue::Array(std::initializer_list<JsonValue> items) {
    JsonValue array;
    // Items turns the new null value into an array, so even an empty list gives an array and not
    // null.
    array.Items() = List<JsonValue>(items);
    return array;
}

JsonValue JsonValue::Object() { return Object(std::initializer_list<Member>()); }

JsonValue JsonValue::Object(std::initializer_list<Member> members) {
    JsonValue object;
    object.Members() = List<Member>(members);
    return object;
}

JsonValue JsonValue::Parse(std::string_view text) { return ReadWhole(JsonScanner(text)); }
JsonValue JsonValue::ParseFile(std::string_view text, std::string_view fileName) { return ReadWhole(JsonScanner(text, fileName)); }

std::string JsonValue::ToText(bool isIndented) const {
    JsonPrinter printer(isIndented);
    printer.Value(*this);
    return printer.Take();
}

void JsonValue::Expect(JsonKind wanted, const char* name) const {
    if (kind != wanted) Fail(std::string(name) + " is expected, not " + ToText().substr(0, 40));
}

bool JsonValue::AsBool() const {
    Expect(JsonKind::Bool, "true or false");
    return whole;
}

// A Whole is returned directly, as a double can't hold every large one: 9007199254740993 would
// become 9007199254740992.
std::int64_t JsonValue::AsInt64() const { return kind == JsonKind::Whole ? whole : Saturate::ToLong(AsDouble()); }
int JsonValue::AsInt() const { return int(std::clamp<std::int64_t>(AsInt64(), INT32_MIN, INT32_MAX)); }

double JsonValue::AsDouble() const {
    if (kind == JsonKind::Whole) return double(whole);
    Expect(JsonKind::Real, "a number");
    return real;
}

float JsonValue::AsFloat() const {
    // Clamping comes before the cast, because converting a double beyond float's range is
    // undefined. 1e300 becomes the largest float.
    constexpr double most = std::numeric_limits<float>::max();
    return float(std::clamp(AsDouble(), -most, most));
}

const std::string& JsonValue::AsText() const {
    Expect(JsonKind::Text, "a text");
    return text;
}

const List<JsonValue>& JsonValue::Items() const {
    if (!IsNull()) Expect(JsonKind::Array, "an array");
    return items;
}

List<JsonValue>& JsonValue::Items() {
    if (IsNull()) kind = JsonKind::Array;
    Expect(JsonKind::Array, "an array");
    return items;
}

const List<JsonValue::Member>& JsonValue::Members() const {
    if (!IsNull()) Expect(JsonKind::Object, "an object");
    return members;
}

List<JsonValue::Member>& JsonValue::Members() {
    if (IsNull()) kind = JsonKind::Object;
    Expect(JsonKind::Object, "an object");
    return members;
}

int JsonValue::Count() const { return items.Count() + members.Count(); }
JsonValue& JsonValue::Add(JsonValue item) { return Items().Add(std::move(item)); }

const JsonValue& JsonValue::operator[](std::string_view key) const {
    // One shared null is returned for missing keys, so `value["a"]["b"]` works even if "a" is
    // missing.
    static const auto& null = *new JsonValue;
    const JsonValue* found = Find(key);
    return found ? *found : null;
}

const JsonValue* JsonValue::Find(std::string_view key) const {
    const int at = members.FindIndex([&](const Member& member) { return member.key == key; });
    return at < 0 ? nullptr : &members[at].value;
}

JsonValue* JsonValue::Find(std::string_view key) { return const_cast<JsonValue*>(std::as_const(*this).Find(key)); }

JsonValue& JsonValue::Ensure(std::string_view key) {
    JsonValue* found = Find(key);
    // Members makes an object of a null value, but throws for other kinds, such as an array.
    return found ? *found : Members().Add({std::string(key), {}}).value;
}

bool JsonValue::Remove(std::string_view key) {
    const int at = members.FindIndex([&](const Member& member) { return member.key == key; });
    if (at >= 0) members.RemoveAt(at);
    return at >= 0;
}

void JsonValue::Merge(const JsonValue& changes) {
    // Merging {"a": null, "b": {"d": 3}} into {"a": 1, "b": {"c": 2}} gives {"b": {"c": 2, "d":
    // 3}}. For a new key, Ensure adds a null, which is no object and so is replaced here by the
    // change.
    if (!IsObject() || !changes.IsObject()) {
        *this = changes;
        return;
    }
    for (const auto& [key, change] : changes.members) {
        if (change.IsNull()) Remove(key);
        else Ensure(key).Merge(change);
    }
}

// A value from Parse has a line but no file, so its place is empty.
std::string JsonValue::Place() const { return file ? file + (":" + std::to_string(line)) : ""; }
void JsonValue::Fail(const std::string& problem) const { throw JsonError(Place(), problem); }

bool operator==(const JsonValue& a, const JsonValue& b) {
    // A Real of 2.0 is printed as 2 and read back as a Whole, so numbers of both kinds are
    // compared as doubles.
    if (a.kind != b.kind) return a.IsNumber() && b.IsNumber() && a.AsDouble() == b.AsDouble();
    // `whole` is left out here, as the scanner fills it for a Real but the constructor doesn't.
    if (a.kind == JsonKind::Real) return a.real == b.real;
    // Members are looked up by key, so their order doesn't matter, unlike that of items.
    const auto isInB = [&](const JsonValue::Member& member) { return b.Contains(member.key) && b[member.key] == member.value; };
    return a.whole == b.whole && a.text == b.text && a.items == b.items && a.members.Count() == b.members.Count() && a.members.All(isInB);
}

}
