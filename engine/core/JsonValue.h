#pragma once
#include "engine/core/List.h"

#include <stdexcept>

namespace Com::Velquor {

// Thrown for text that is no JSON, and for JSON of the wrong shape. what() begins with the file and line, if they are known.
struct JsonError : std::runtime_error {
    JsonError(const std::string& place, const std::string& problem)
        : std::runtime_error(place.empty() ? problem : place + ": " + problem), place(place), problem(problem) {}
    std::string place, problem;
};

enum class JsonKind : std::uint8_t { Null, Bool, Whole, Real, Text, Array, Object };

// A JSON document of any shape. Members keep their order, and a parsed value knows its file and line.
// Reading a value as another kind throws a JsonError.
class JsonValue {
public:
    struct Member;

    JsonValue();
    JsonValue(const JsonValue&);
    JsonValue(JsonValue&&) noexcept;
    JsonValue& operator=(JsonValue other) noexcept;
    ~JsonValue();
    JsonValue(std::nullptr_t) : JsonValue() {}
    JsonValue(std::string text);
    JsonValue(std::string_view text) : JsonValue(std::string(text)) {}
    JsonValue(const char* text) : JsonValue(std::string(text)) {}
    template <class N> requires std::is_arithmetic_v<N> JsonValue(N number) : JsonValue() {
        kind = std::is_same_v<N, bool> ? JsonKind::Bool : std::is_integral_v<N> ? JsonKind::Whole : JsonKind::Real;
        if constexpr (std::is_integral_v<N>) whole = std::int64_t(number);
        else real = number;
    }
    static JsonValue Array(std::initializer_list<JsonValue> items = {});
    static JsonValue Object();
    static JsonValue Object(std::initializer_list<Member> members);

    // Reads JSON from outside the project. Comments and trailing commas are errors.
    static JsonValue Parse(std::string_view text);
    // Reads one of the project's own files. Comments and trailing commas are allowed, but a repeated key is an error.
    static JsonValue ParseFile(std::string_view text, std::string_view fileName);
    std::string ToText(bool isIndented = false) const;

    JsonKind Kind() const { return kind; }
    bool IsNull() const { return kind == JsonKind::Null; }
    bool IsBool() const { return kind == JsonKind::Bool; }
    bool IsNumber() const { return kind == JsonKind::Whole || kind == JsonKind::Real; }
    bool IsText() const { return kind == JsonKind::Text; }
    bool IsArray() const { return kind == JsonKind::Array; }
    bool IsObject() const { return kind == JsonKind::Object; }

    bool AsBool() const;
    // If the value is too large or too small, AsInt64 and AsInt return the nearest number that fits.
    std::int64_t AsInt64() const;
    int AsInt() const;
    double AsDouble() const;
    float AsFloat() const;
    const std::string& AsText() const;

    // Null counts as an empty array or object. The functions that aren't const turn a null value into an empty array or object.
    const List<JsonValue>& Items() const;
    List<JsonValue>& Items();
    const List<Member>& Members() const;
    List<Member>& Members();
    int Count() const;
    JsonValue& Add(JsonValue item);
    const JsonValue& operator[](int index) const { return Items()[index]; }
    // A null value if the key is missing.
    const JsonValue& operator[](std::string_view key) const;
    const JsonValue* Find(std::string_view key) const;
    JsonValue* Find(std::string_view key);
    bool Contains(std::string_view key) const { return Find(key); }
    JsonValue& Ensure(std::string_view key);
    JsonValue& Set(std::string_view key, JsonValue value) { return Ensure(key) = std::move(value); }
    bool Remove(std::string_view key);
    // Changes this value: objects are merged key by key, a null removes its key, and every other value replaces the old one.
    void Merge(const JsonValue& changes);

    int Line() const { return line; }
    std::string_view File() const { return file ? file : ""; }
    // The file and line from which the value was read, such as "store.rows.jsonc:12". Empty if it came from no file.
    std::string Place() const;
    void SetPlace(const JsonValue& like) { file = like.file, line = like.line; }
    [[noreturn]] void Fail(const std::string& problem) const;

    friend bool operator==(const JsonValue& a, const JsonValue& b);

private:
    friend class JsonScanner;
    void Expect(JsonKind wanted, const char* name) const;

    JsonKind kind = JsonKind::Null;
    int line = 0;
    const char* file = nullptr;
    std::int64_t whole = 0;
    double real = 0;
    std::string text;
    List<JsonValue> items;
    List<Member> members;
};

struct JsonValue::Member {
    std::string key;
    JsonValue value;
};

}
