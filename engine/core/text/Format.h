#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace Com::Velquor {

// One argument of Format: a number, flag, text, enum, optional, or anything with ToString(format) or ToString(). It only points at texts
// and objects, so it must not be kept after the call that it is made for.
class FormatArgument {
public:
    template <class T> FormatArgument(const T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            text = value ? "True" : "False";
        } else if constexpr (std::is_same_v<T, char>) {
            text = {&value, 1};
        } else if constexpr (std::is_integral_v<T>) {
            kind = std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned;
            whole = static_cast<std::uint64_t>(value);
        } else if constexpr (std::is_floating_point_v<T>) {
            kind = std::is_same_v<T, float> ? Kind::Single : Kind::Double;
            real = value;
        } else if constexpr (std::is_pointer_v<T>) {
            text = value ? value : "";
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            text = value;
        } else if constexpr (requires { value.has_value(); }) {
            if (value.has_value()) *this = FormatArgument(*value);
        } else {
            kind = Kind::Other;
            object = &value;
            append = &AppendOther<T>;
        }
    }

    void AppendTo(std::string& out, std::string_view format = {}) const;

private:
    enum class Kind { Text, Signed, Unsigned, Single, Double, Other };

    template <class T> static void AppendOther(std::string& out, const void* object, [[maybe_unused]] std::string_view format) {
        const T& value = *static_cast<const T*>(object);
        if constexpr (requires { value.ToString(format); }) out += value.ToString(format);
        else if constexpr (requires { value.ToString(); }) out += value.ToString();
        else if constexpr (requires { NameOf(value); }) out += NameOf(value);
        else FormatArgument(static_cast<std::underlying_type_t<T>>(value)).AppendTo(out, format);
    }

    Kind kind = Kind::Text;
    std::string_view text;
    std::uint64_t whole = 0;
    double real = 0;
    const void* object = nullptr;
    void (*append)(std::string&, const void*, std::string_view) = nullptr;
};

// Appends `pattern` with every {index[,width][:format]} replaced by its argument; {{ and }} stand for braces. A broken placeholder, or one
// without an argument, logs an error and stays as it is, as patterns also come from settings and translated texts. Number formats: D2
// (digits), N0 (separators), F2 (decimals), C2 (currency), P0 (percent), X2 (hexadecimal), R (all digits, to read the same number back),
// and patterns such as 00, 0.00, 0.### and #,##0. A half is rounded away from zero, after a float is rounded to 7 digits or a double to 15.
void AppendFormatted(std::string& out, std::string_view pattern, std::initializer_list<FormatArgument> arguments);

template <class... Args> void AppendFormat(std::string& out, std::string_view pattern, const Args&... arguments) {
    AppendFormatted(out, pattern, {FormatArgument(arguments)...});
}

template <class... Args> std::string Format(std::string_view pattern, const Args&... arguments) {
    std::string out;
    AppendFormatted(out, pattern, {FormatArgument(arguments)...});
    return out;
}

// One value as text: ToText(1.5f) is "1.5", ToText(7, "00") is "07", ToText(true) is "True".
std::string ToText(FormatArgument value, std::string_view format = {});

// How a label shows an amount: 1234567, 1,234,567 or 1.235M.
enum class CountForm { Plain, Separators, Short };

struct CountStyle {
    CountForm form = CountForm::Separators;
    // Only the form `Short` uses the members below.
    bool pad = false; // 1.500K instead of 1.5K
    int decimals = 3;
    bool truncate = false;
};

// Doesn't allocate if `out` has enough capacity, so a label that counts up can call it every frame.
void AppendCount(std::string& out, std::int64_t count, CountStyle style = {});
std::string FormatCount(std::int64_t count, CountStyle style = {});

namespace Text {

// The items of any range, each as ToText writes it.
template <class Range> std::string Join(const Range& items, std::string_view separator) {
    std::string out;
    bool first = true;
    for (const auto& item : items) {
        if (!first) out += separator;
        first = false;
        FormatArgument(item).AppendTo(out);
    }
    return out;
}

}

}
