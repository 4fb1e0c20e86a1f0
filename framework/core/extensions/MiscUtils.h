#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/WeightedItemRecords.h"
#include <iosfwd>

namespace Com::Velquor {
struct HttpResponse;
}

namespace Com::Velquor::Pelmont::MiscUtils {

// Text to gzip bytes and back; bytes that are no gzip throw.
std::string Zip(std::string_view text);
std::string Unzip(std::string_view bytes);
void CopyStream(std::istream& source, std::ostream& destination);

// Above 0 if `a` is the higher version, below 0 if `b` is. Pass versions with equally many parts: otherwise the one with more parts counts
// as higher, so "1.0.0" would be above "2.0".
int CompareVersionString(std::string_view a, std::string_view b);

// A deep copy of all that is in the record's FIELDS.
template <class T> Ptr<T> Clone(const Ptr<T>& source) { return source ? FromJson<T>(ToJson(*source)) : nullptr; }
template <class T> bool EqualTOs(const T& a, const T& b) { return ToJson(a) == ToJson(b); }

bool HasSceneInBuildSettings(const std::string& sceneName);
int Digits(std::int64_t number);
std::int64_t GetResponseCode(const HttpResponse& response);
// Returns the code in an HTTP status line: 200 for "HTTP/1.1 200 OK". 0 for a line of fewer than three parts.
std::int64_t ParseResponseCode(std::string_view statusLine);
std::string GetStackTrace();
// The height of the on-screen keyboard in pixels. The keyboard has no input line of its own, so `includeInput` changes nothing.
int GetKeyboardHeight(bool includeInput = false);
float GetKeyboardHeightRatio(bool includeInput = false);

// Draws a random index. The greater its weight, the likelier it is. But the first weight counts as one more than it is, so the first index
// can be drawn even if its weight is 0. Returns -1 if the list is empty.
int GetRandomWeightedIndex(const List<int>& weights);

template <class T> Ptr<T> GetRandomWeightedItem(const List<Ptr<T>>& items, int index = 0) {
    List<int> weights;
    for (const Ptr<T>& item : items) weights.Add(item->IndexedItemWeight(index));
    if (const int picked = GetRandomWeightedIndex(weights); picked >= 0) return items[picked];
    GameEngine::LogError("Could not pick a weighted item, returning default value for [{0}].", KeyOfType<T>()->FullName());
    return nullptr;
}

// Reads a name in any letter case, several names joined by commas, or a number.
std::optional<int> ParseEnumValue(std::string_view text, const EnumNames& names);

// Converts the name of an enum's value to the value. If there is no such name, logs an error and returns `defaultValue`.
template <class T> T TryParseEnum(std::string_view text, T defaultValue = T()) {
    if (text.empty()) return defaultValue;
    if (const std::optional<int> value = ParseEnumValue(text, NamesOf(T()))) return static_cast<T>(*value);
    GameEngine::LogError("TryParseEnum failed to parse [{0}] for type [{1}]! Returning default value [{2}] with exception {3}", text,
                         KeyOfType<T>()->FullName(), defaultValue, "no such name or number");
    return defaultValue;
}

// The rows whose ids are joined by '&'. An id without a row gives an empty entry, and so does an empty id unless `removeEmptyStrings`.
template <class T> List<Ptr<T>> VOsIDsToVOs(std::string_view ids, bool removeEmptyStrings = true) {
    List<Ptr<T>> rows;
    if (ids.empty()) return rows;
    for (const std::string& id : Text::Split(ids, '&', removeEmptyStrings ? Text::Empties::Drop : Text::Empties::Keep)) {
        rows.Add(id.empty() ? nullptr : GameEngine::GetVO<T>(id));
    }
    return rows;
}

template <class T> List<Ptr<T>> VOsIDsToVOs(const List<std::string>& ids, bool removeEmptyStrings = true) {
    return VOsIDsToVOs<T>(Text::Join(ids, "&"), removeEmptyStrings);
}

}
