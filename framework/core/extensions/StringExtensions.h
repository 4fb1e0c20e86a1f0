#pragma once
#include "engine/core/Color.h"
#include "engine/core/Dictionary.h"
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"

// Functions that check and shorten texts, and that turn the texts of settings, rows and replies into values.
namespace Com::Velquor::Pelmont::StringExtensions {

inline bool HasValue(std::string_view text) { return !text.empty(); }
template <std::same_as<std::optional<std::string>> Optional> bool HasValue(const Optional& text) { return text && !text->empty(); }

// Escapes a text for a web address. A blank becomes "%20", and the hexadecimal digits are lower case.
std::string Escape(std::string_view text);
std::string UnEscape(std::string_view text);
bool ValidEmail(std::string_view email);
bool ValidPhoneNumber(std::string_view phone);

// Reads a colour of six or eight hexadecimal digits, with or without "#" or "0x" before them. A text of another length logs an error and
// gives transparent black; a bad digit or opacity throws.
Color HexToColor(std::string_view hexString, float opacity = 1);
// Returns the colour with a common name, such as "red", "gray" or "clear". An unknown name throws.
Color StringToColor(std::string_view name);

std::string RemoveLastChar(std::string_view text, int numberOfCharsToRemove = 1);
std::string NormalizeLength(std::string_view text, int maxLength);
// The beginning that both texts share after all characters of `ignoreChars` were taken out.
std::string GetPrefix(std::string_view first, std::string_view second, std::string_view ignoreChars = "_");
std::string GetPrefix(const List<std::string>& texts);
std::string FirstCharToLowerCase(std::string_view text);

// Converts the text to a bool, int, std::int64_t, float, double or std::string. If that fails, logs an error and returns 0 or false.
template <class T> T StringToTypeValue(std::string_view text);
// Returns the number in a text such as "1,500", or 0 if the text isn't a number.
int FormattedStringToInt(std::string_view text);
std::int64_t FormattedStringToLong(std::string_view text);

// Splits the text and drops the empty parts. Despite its name it leaves blanks alone.
inline List<std::string> TrimSplit(std::string_view text, std::string_view delimiter) {
    return Text::Split(text, delimiter, Text::Empties::Drop);
}
inline List<std::string> TrimSplit(std::string_view text, char delimiter) { return Text::Split(text, delimiter, Text::Empties::Drop); }

template <class T, class Delimiter = char> List<T> StringToValueList(std::string_view text, Delimiter delimiter = '&') {
    List<T> values;
    for (const std::string& part : TrimSplit(text, delimiter)) values.Add(StringToTypeValue<T>(part));
    return values;
}

// The rows whose ids the text lists. An id without a row leaves an empty entry.
template <class Row, class Delimiter = char> List<Ptr<Row>> StringToVOsList(std::string_view text, Delimiter delimiter = '&') {
    List<Ptr<Row>> rows;
    for (const std::string& id : TrimSplit(text, delimiter)) rows.Add(GameEngine::GetVO<Row>(id));
    return rows;
}

// Reads "Key~Value&Key~Value". If an entry has no value, logs an error and returns no dictionary at all.
template <class K, class V> std::optional<Dictionary<K, V>> StringToDictionary(std::string_view text) {
    Dictionary<K, V> dictionary;
    for (const std::string& entry : TrimSplit(text, '&')) {
        const List<std::string> halves = TrimSplit(entry, '~');
        if (halves.Count() < 2) {
            GameEngine::LogError(
                "Attempting to convert [{0}] string value dictionary failed due to {1}. Expected Key~Value&Key~Value format", text,
                Format("the missing value of [{0}]", entry));
            return std::nullopt;
        }
        const K key = StringToTypeValue<K>(halves[0]);
        dictionary.Set(key, StringToTypeValue<V>(halves[1]));
    }
    return dictionary;
}

// Splits a list of lists into the texts of the inner lists: "[[1,2],[3]]" gives "1,2" and "3".
List<std::string> SplitRows(std::string_view text);

template <class T> List<List<T>> StringToTwoDimensionList(std::string_view text) {
    List<List<T>> rows;
    for (const std::string& row : SplitRows(text)) rows.Add(StringToValueList<T>(row, ','));
    return rows;
}

}
