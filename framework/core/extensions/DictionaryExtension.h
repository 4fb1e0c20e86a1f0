/*
 * Template helpers that work directly on the dictionary passed in and keep no state of their own;
 * the random picks draw from the shared generator. RandomKey and RandomValue each make a fresh
 * draw through RandomEntry, so calling both doesn't give a matching pair; use RandomEntry for
 * that.
 */
#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/text/Format.h"
#include "framework/core/extensions/ListExtensions.h"

// Merging, random picks and the text form of dictionaries.
namespace Com::Velquor::Pelmont::DictionaryExtension {

// By default the value already in `destination` wins: adding {a:2, b:3} to {a:1} gives {a:1, b:3}.
// With `overwriteDuplicates`, a becomes 2.
template <class K, class V>
void AddRange(Dictionary<K, V>& destination, const Dictionary<K, V>& addedValues, bool overwriteDuplicates = false) {
    for (const auto& [key, value] : addedValues) {
        if (overwriteDuplicates || !destination.Contains(key)) destination.Set(key, value);
    }
}

// RandomEntry, RandomKey and RandomValue return an empty value if the dictionary is empty.
template <class K, class V> typename Dictionary<K, V>::Entry RandomEntry(const Dictionary<K, V>& dictionary) {
    if (dictionary.Count() == 0) return {};
    return dictionary.begin()[Random::Shared().Index(dictionary.Count())];
}
template <class K, class V> K RandomKey(const Dictionary<K, V>& dictionary) { return RandomEntry(dictionary).key; }
template <class K, class V> V RandomValue(const Dictionary<K, V>& dictionary) { return RandomEntry(dictionary).value; }

template <class K, class V> void RemoveNullValues(Dictionary<K, V>& dictionary) {
    // Walks over a copy, because removing entries from the dictionary being iterated could break
    // the loop.
    for (const Dictionary<K, V> copy = dictionary; const auto& [key, value] : copy) {
        if (IsMissing(value)) dictionary.Remove(key);
    }
}

// Writes "Key~Value&Key~Value".
template <class K, class V> std::string DictionaryToFormattedString(const Dictionary<K, V>& dictionary) {
    std::string text;
    // Only the first entry finds the text still empty, so no "&" leads or trails.
    for (const auto& [key, value] : dictionary) AppendFormat(text, text.empty() ? "{0}~{1}" : "&{0}~{1}", key, value);
    return text;
}

}
