/*
 * Turns C++ values into JSON and back, steered by their `Type` tables. The Reader and Write
 * templates work on JSON text through JsonScanner and JsonPrinter, or on a JsonValue through
 * DocumentScanner and DocumentPrinter, which offer the same functions. The four functions at the
 * end choose the scanner or printer and start the recursion at the outermost value. Reading fills
 * the target in place, so members that the JSON lacks keep their values, and a failure halfway
 * leaves behind what was read before it.
 */
#include "engine/core/Json.h"

#include "engine/core/JsonScanner.h"
#include "engine/core/Log.h"
#include "engine/core/OtherMembers.h"

#include <charconv>
#include <cstring>
#include <limits>

namespace Com::Velquor {

namespace {

using FieldOps::As;

// A C++ type has a single `Type` object, so comparing addresses is enough to recognize it.
bool HoldsOtherMembers(const Field& field) { return field.type == &TypeOf<OtherMembers>(); }
using Scalar = JsonScanner::Scalar;

// Reads a JsonValue with the same functions with which JsonScanner reads text.
class DocumentScanner {
public:
    explicit DocumentScanner(const JsonValue& value) : current(&value) {}

    JsonKind Peek() const { return current->Kind(); }
    const JsonValue& ReadValue() const { return *current; }
    // Nothing has to move here, because Visit selects each value. Callers must still call it for a
    // value they ignore, since a scanner of text has to get past it.
    void Skip() {}
    [[noreturn]] void Fail(const std::string& problem) const { current->Fail(problem); }

    Scalar ReadScalar() {
        if (current->IsText()) return {.kind = JsonKind::Text, .text = current->AsText()};
        if (current->IsArray() || current->IsObject()) Fail("a single value is expected");
        if (current->Kind() == JsonKind::Whole) { // most numbers are whole, and needn't be scanned
            // The digits are needed as well as the number, because a Text field takes `text`: a
            // whole 42 read into a string gives "42".
            text = std::to_string(current->AsInt64());
            return {JsonKind::Whole, current->AsInt64(), current->AsDouble(), text};
        }
        // Bools, nulls and fractions go through their text, so they give the same Scalar as they
        // would in a JSON text.
        text = current->ToText();
        return JsonScanner(text).ReadScalar();
    }
    template <class F> void ForEachItem(F read) {
        for (const JsonValue& item : current->Items()) Visit(item, read);
    }
    template <class F> void ForEachMember(F read) {
        for (const JsonValue::Member& member : current->Members()) Visit(member.value, [&] { read(member.key); });
    }

private:
    // Makes `inner` the current value while `read` runs, then goes back to the outer one. Nested
    // calls build on this: the C++ call stack remembers the path through the document.
    template <class F> void Visit(const JsonValue& inner, F read) {
        const JsonValue* outer = std::exchange(current, &inner);
        read();
        current = outer;
    }

    const JsonValue* current;
    // Kept in a member rather than a local variable, so that the text a returned Scalar refers to
    // lasts until the next ReadScalar.
    std::string text;
};

// Numbers out of range go to the nearest limit instead of wrapping around: for std::uint8_t, 300
// becomes 255 and -5 becomes 0. The bytes are copied with memcpy because the field may really be
// an enum, not an N.
template <class N> void Store(void* self, std::int64_t number) {
    const auto most = std::int64_t(std::min<std::uint64_t>(std::numeric_limits<N>::max(), INT64_MAX));
    const N value = N(std::clamp<std::int64_t>(number, std::numeric_limits<N>::min(), most));
    std::memcpy(self, &value, sizeof value);
}

template <class N> std::int64_t Fetch(const void* self) {
    N value;
    std::memcpy(&value, self, sizeof value);
    return std::int64_t(value);
}

// Calls `action` with a 0 of the C++ type that the field has, such as std::uint8_t.
template <class F> auto WithWholeType(const Type& type, F action) {
    const bool isUnsigned = type.kind == FieldKind::Unsigned;
    switch (type.size) {
    case 1: return isUnsigned ? action(std::uint8_t()) : action(std::int8_t());
    case 2: return isUnsigned ? action(std::uint16_t()) : action(std::int16_t());
    case 4: return isUnsigned ? action(std::uint32_t()) : action(std::int32_t());
    default: return action(std::int64_t());
    }
}

// Each call of Read must use up exactly one JSON value, by reading or skipping it, or a scanner of
// text would lose its place for the values that follow.
template <class Scanner> class Reader {
public:
    Reader(Scanner& in, const JsonOptions& options) : in(in), options(options) {}

    void Read(void* self, const Type& type) {
        // A null leaves the value as it was, whatever its type. It doesn't empty an Optional or
        // reset a Ptr, and a Custom type's `read` isn't called for it.
        if (in.Peek() == JsonKind::Null) return in.Skip();
        switch (type.kind) {
        case FieldKind::Bool: As<bool>(self) = ReadNumber(JsonKind::Bool).real != 0; return;
        case FieldKind::Int:
        case FieldKind::Unsigned: return StoreWhole(self, type, ReadNumber(JsonKind::Whole).whole);
        case FieldKind::Float: return ReadFloat(self, type);
        case FieldKind::Enum: return ReadEnum(self, type);
        case FieldKind::Text: As<std::string>(self) = in.ReadScalar().text; return;
        case FieldKind::Record: return ReadRecord(self, type.fields());
        case FieldKind::Custom: return type.read(self, in.ReadValue());
        case FieldKind::Optional: return Read(type.add(self, {}), *type.element);
        case FieldKind::Ptr: return ReadPtr(self, type);
        // A Ref points to an object that exists elsewhere, so only the caller's `wire` can tell
        // which one the JSON means.
        case FieldKind::Ref: return options.wire(self, type, in.ReadValue());
        // A list is emptied first, so the JSON replaces it. A dictionary below isn't: reading
        // {"a": 1} into one that holds "b" keeps "b".
        case FieldKind::List: type.clear(self); return in.ForEachItem([&] { Read(type.add(self, {}), *type.element); });
        case FieldKind::Dictionary: return in.ForEachMember([&](std::string_view key) { Read(type.add(self, key), *type.element); });
        }
    }

private:
    static void StoreWhole(void* self, const Type& type, std::int64_t number) {
        WithWholeType(type, [&]<class N>(N) { Store<N>(self, number); });
    }

    Scalar ReadNumber(JsonKind wanted) { return AsNumber(in.ReadScalar(), wanted); }

    // A text counts as the number or bool in it, as other programs may send those in quotes. With `isStrict`, it is an error.
    Scalar AsNumber(const Scalar& scalar, JsonKind wanted) {
        const char* expected = wanted == JsonKind::Bool ? "true or false is expected" : "a number is expected";
        // A number fits where a number is wanted, and a bool where a bool is wanted. Without
        // `isStrict`, a bool also passes as a number and the reverse.
        const bool fits = scalar.kind != JsonKind::Text && (scalar.kind == JsonKind::Bool) == (wanted == JsonKind::Bool);
        if (options.isStrict && !fits) in.Fail(expected);
        if (scalar.kind != JsonKind::Text || scalar.text.empty()) return scalar;
        try {
            // The text must hold one number or bool and nothing else: "12" gives 12, but "12
            // apples" fails at ExpectEnd. The inner error is dropped so that the one reported
            // below comes from the outer scanner, which knows the place in the whole JSON.
            JsonScanner inner(scalar.text);
            const Scalar number = inner.ReadScalar();
            inner.ExpectEnd();
            if (number.kind != JsonKind::Text) return number;
        } catch (const JsonError&) {
        }
        in.Fail(expected);
    }

    void ReadFloat(void* self, const Type& type) {
        constexpr double most = std::numeric_limits<float>::max();
        const double number = ReadNumber(JsonKind::Real).real;
        // A double is stored as it is. For a float the number is clamped first, since converting a
        // double beyond the range of float is undefined in C++.
        if (type.size == sizeof(double)) As<double>(self) = number;
        else As<float>(self) = float(std::clamp(number, -most, most));
    }

    void ReadEnum(void* self, const Type& type) {
        const Scalar scalar = in.ReadScalar();
        // A text made only of digits and minus signs is treated as a number, so "12" is the value
        // 12 while "Level12" is looked up as a name. Enums without names take the number path too.
        const bool isName = scalar.kind == JsonKind::Text && type.names && scalar.text.find_first_not_of("-0123456789") != scalar.text.npos;
        if (!isName) return StoreWhole(self, type, AsNumber(scalar, JsonKind::Whole).whole);
        const EnumNames& names = type.names();
        if (options.isStrict && !names.Find(scalar.text)) in.Fail("no " + names.name + " is named [" + std::string(scalar.text) + "]");
        StoreWhole(self, type, names.ValueOf(scalar.text, 0));
    }

    // Handles a key that matches no ordinary field. The record's OtherMembers field, if it has
    // one, keeps the value under its key, so Write can put it out again. Otherwise the key is an
    // error with `isStrict` and is skipped without it.
    void ReadOtherMember(void* self, const Fields& fields, std::string_view key) {
        for (const Field& field : fields.all)
            if (HoldsOtherMembers(field)) {
                JsonValue& member = As<OtherMembers>(field.In(self)).members.Ensure(key);
                member = in.ReadValue();
                return;
            }
        if (options.isStrict) in.Fail(std::string(fields.className) + " has no field [" + std::string(key) + "]");
        in.Skip();
    }

    void ReadRecord(void* self, const Fields& fields) {
        // Members mostly come in the order in which the record declares them, so the next field is tried first.
        const Field* next = fields.all.data();
        const Field* end = next + fields.all.Count();
        in.ForEachMember([&](std::string_view key) {
            // With the fields a, b, c and the JSON order a, c, b, the first key matches at once, c
            // needs a Find and moves `next` to the end, and b then needs a Find too.
            const Field* field = next != end && next->key == key ? next : fields.Find(key);
            // The name of the OtherMembers field itself isn't a key of the JSON form, so a member
            // with that name is collected like an unknown one.
            if (!field || HoldsOtherMembers(*field)) return ReadOtherMember(self, fields, key);
            next = field + 1;
            Read(field->In(self), *field->type);
        });
    }

    void ReadPtr(void* self, const Type& type) {
        // An asset is given by its id. If it also has a JSON form of its own, anything but a text
        // is read below as a new object. An empty id sets the pointer to null.
        if (type.load && (in.Peek() == JsonKind::Text || !type.element)) {
            const std::string id(in.ReadScalar().text);
            return id.empty() ? type.set(self, nullptr, {}) : type.load(self, id);
        }
        // The replacement holds at every depth, because nested values are read with the same
        // `options`.
        const Type& made = type.element == options.instead.base ? *options.instead.derived : *type.element;
        Keeper keeper;
        char* object = made.make ? static_cast<char*>(made.make(keeper)) : nullptr;
        if (!object) return in.Skip(); // the class is abstract, and `options` name no other class to make instead
        Read(object, made);
        // This must follow the Read, whose field offsets count from the start of the derived
        // object. `set` needs the address of the base part instead, which may begin further in.
        if (&made != type.element) object += made.fields().OffsetOf(type.element->fields());
        type.set(self, object, std::move(keeper));
    }

    Scanner& in;
    const JsonOptions& options;
};

// Builds a JsonValue with the same functions with which JsonPrinter builds text.
class DocumentPrinter {
public:
    void Open(char bracket, int count) {
        bracket == '{' ? at->Members().Reserve(count) : at->Items().Reserve(count);
        open.Add(at);
    }
    void Close(char) { open.TakeLast(); }
    // Item and Key add an empty value to the innermost open container and point `at` to it, so the
    // next call fills that place.
    void Item() { at = &open.Last()->Add({}); }
    void Key(std::string_view key) { at = &open.Last()->Members().Add({std::string(key), {}}).value; }

    // The value that Item or Key added is null already.
    void Null() {}
    void Bool(bool isTrue) { *at = isTrue; }
    void Text(const std::string& text) { *at = text; }
    void Number(std::int64_t number) { *at = number; }
    // A float 0.1 becomes the double 0.1, as when its text is read, and not 0.10000000149.
    template <std::floating_point N> void Number(N number) {
        JsonPrinter text(false);
        text.Number(number);
        *at = JsonValue::Parse(text.Take());
    }
    void Value(JsonValue value) { *at = std::move(value); }

    JsonValue Take() { return std::move(document); }

private:
    JsonValue document;
    // Points into this printer at first, so a copied printer would write into the original's
    // document.
    JsonValue* at = &document;
    // The open containers, outermost first. Their addresses stay valid because only the innermost
    // one grows, and none of its own items is open at that time.
    List<JsonValue*> open;
};

template <class Printer> void Write(Printer& out, const void* self, const Type& type);

template <class Printer> void WritePtr(Printer& out, const void* self, const Type& type) {
    // An asset with an id is written as that id alone, which ReadPtr loads again. One without an
    // id goes on to be written by its content.
    if (const std::string id = type.keyAt ? type.keyAt(self, 0) : ""; !id.empty()) return out.Text(id);
    void* object = nullptr;
    // `actual` also moves `object` to the start of the whole object, which the offsets of the
    // subclass's fields need. If the subclass isn't registered, only the fields of the declared
    // class are written.
    if (const Type* actual = type.actual ? type.actual(self, object) : nullptr) return Write(out, object, *actual);
    if (type.element) return Write(out, type.at(self, 0), *type.element);
    out.Open('{', 0);
    out.Close('}');
}

template <class Printer> void Write(Printer& out, const void* self, const Type& type) {
    switch (type.kind) {
    case FieldKind::Bool: return out.Bool(As<bool>(self));
    case FieldKind::Int:
    case FieldKind::Unsigned:
    // Enums are written as numbers, not names. ReadEnum accepts both.
    case FieldKind::Enum: return out.Number(WithWholeType(type, [&]<class N>(N) { return Fetch<N>(self); }));
    case FieldKind::Float: return type.size == sizeof(double) ? out.Number(As<double>(self)) : out.Number(As<float>(self));
    case FieldKind::Text: return out.Text(As<std::string>(self));
    case FieldKind::Custom: return out.Value(type.write(self));
    case FieldKind::Optional: return type.count(self) ? Write(out, type.at(self, 0), *type.element) : out.Null();
    case FieldKind::Ptr: return type.count(self) ? WritePtr(out, self, type) : out.Null();
    case FieldKind::Ref: return out.Null();
    case FieldKind::Record:
        out.Open('{', type.fields().all.Count());
        for (const Field& field : type.fields().all) {
            // The collected members go directly into the record's own object, not into a nested
            // one, which is the form in which ReadOtherMember found them.
            if (HoldsOtherMembers(field)) {
                for (const auto& [key, value] : std::as_const(As<OtherMembers>(field.In(self)).members).Members())
                    out.Key(key), out.Value(value);
                continue;
            }
            out.Key(field.key);
            Write(out, field.In(self), *field.type);
        }
        return out.Close('}');
    case FieldKind::List:
    case FieldKind::Dictionary: {
        const int count = type.count(self);
        // Only a dictionary has `keyAt` here, so it decides between an object and an array.
        out.Open(type.keyAt ? '{' : '[', count);
        for (int i = 0; i < count; ++i) {
            if (type.keyAt) out.Key(type.keyAt(self, i));
            else out.Item();
            Write(out, type.at(self, i), *type.element);
        }
        return out.Close(type.keyAt ? '}' : ']');
    }
    }
}

}

void ReadJson(std::string_view json, void* target, const Type& type, const JsonOptions& options) {
    JsonScanner scanner(json);
    // Read would silently ignore a null, so a text that must hold a record rejects it here. Nested
    // nulls are still accepted.
    if (type.kind == FieldKind::Record && scanner.Peek() == JsonKind::Null) scanner.Fail("an object is expected");
    Reader(scanner, options).Read(target, type);
    // Rejects anything after the value. The target has been filled by then.
    scanner.ExpectEnd();
}

// Unlike ReadJson, this accepts null for a record and leaves the target unchanged.
void ReadJsonValue(const JsonValue& json, void* target, const Type& type, const JsonOptions& options) {
    DocumentScanner scanner(json);
    Reader(scanner, options).Read(target, type);
}

std::string WriteJson(const void* source, const Type& type, bool isIndented) {
    JsonPrinter printer(isIndented);
    Write(printer, source, type);
    return printer.Take();
}

JsonValue WriteJsonValue(const void* source, const Type& type) {
    DocumentPrinter printer;
    Write(printer, source, type);
    return printer.Take();
}

}
