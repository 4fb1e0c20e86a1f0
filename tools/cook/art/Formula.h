#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Com::Velquor::Cook {

// Thrown if a sprite can't be drawn, such as for a mistake in its recipe. The caller adds the file and line of the sprite to the message.
class ArtError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// What a recipe computes with: a number, a text (colours are texts), a list, or a record, which is a list whose items have names.
struct ArtValue {
    enum class Kind { Number, Text, List, Record };

    Kind kind = Kind::Record;
    double number = 0;
    std::string text;
    std::vector<std::string> names;
    std::vector<ArtValue> items;

    ArtValue() = default;
    ArtValue(double value) : kind(Kind::Number), number(value) {}
    ArtValue(std::string value) : kind(Kind::Text), text(std::move(value)) {}
    explicit ArtValue(std::vector<ArtValue> values) : kind(Kind::List), items(std::move(values)) {}

    double AsNumber() const;
    // Returns the value as text. A list has spaces between its items.
    std::string AsText() const;
    bool IsTrue() const;
    const ArtValue& At(double index) const;

    // The last value that was added under that name, or null.
    const ArtValue* Find(std::string_view name) const;
    void Add(std::string name, ArtValue value);
};

// The names and functions that a formula may use beside plain arithmetic. `lookUp` and `call` throw if they don't know the name.
struct FormulaScope {
    std::function<const ArtValue&(std::string_view name)> lookUp;
    std::function<ArtValue(std::string_view name, const std::vector<ArtValue>& arguments)> call;
};

// Replaces every "{formula}" in the attribute by its value, and returns the text. If the attribute is only a formula or a number, returns
// that value itself, which may also be a number, a list or a record.
ArtValue FillIn(std::string_view attribute, const FormulaScope& scope);

}
