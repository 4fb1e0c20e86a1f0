#pragma once
#include "framework/core/extensions/StringExtensions.h"
#include "game/Corvane.h"

namespace Com::Velquor::Pelmont {
struct EconomyItemVO;
}

// The types of settings. Each converts the text of a setting into a `Value` with its function `From`.
namespace Com::Velquor::Corvane::SettingKind {

template <class T> struct Giving {
    using Value = T;
    using Result = T;
    static constexpr const char* Seed = std::is_same_v<T, bool> ? "false" : std::is_arithmetic_v<T> ? "0" : "";
};

// A setting of type `T`. If its text can't be converted, an error is logged, and the value is 0 or false.
template <class T, class Wider = T> struct Lenient : Giving<Wider> {
    static Wider From(std::string_view text) { return StringExtensions::StringToTypeValue<T>(text); }
};

std::int64_t ParseOrThrow(std::string_view text, std::int64_t min, std::int64_t max);

// A whole number. `From` throws if the text isn't one, or if it is outside the range of `T`.
template <class T, class Wider = T> struct Strict : Giving<Wider> {
    static Wider From(std::string_view text) {
        return static_cast<Wider>(ParseOrThrow(text, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    }
};

// A whole number that may be written with commas, as in "10,000". Any other text gives 0, without an error.
struct FormattedInt : Giving<int> {
    static int From(std::string_view text) { return StringExtensions::FormattedStringToInt(text); }
};

// The row of the table `T` whose id is the text; null if there is none.
template <class T> struct Row : Giving<Ptr<T>> {
    static Ptr<T> From(std::string_view id) { return GameEngine::GetVO<T>(id); }
};

// Two values, as "a~b". Throws if the second is missing.
template <class A, class B> struct PairOf : Giving<std::pair<typename A::Value, typename B::Value>> {
    static std::pair<typename A::Value, typename B::Value> From(std::string_view text) {
        const List<std::string> halves = StringExtensions::TrimSplit(text, '~');
        return {A::From(halves[0]), B::From(halves[1])};
    }
};

// Two values of the same type, as "a~b", in a list.
template <class Half> struct CoupleOf : Giving<List<typename Half::Value>> {
    static List<typename Half::Value> From(std::string_view text) {
        const auto [first, second] = PairOf<Half, Half>::From(text);
        return {first, second};
    }
};

// When the converted value of a setting is stored. It is never replaced afterwards, even if another configuration is loaded, as callers may
// hold a reference to it.
enum class Keep {
    WhenComplete,
    UnlessEmpty, // when complete, but not if the setting's text is empty
    AtOnce       // before the value is filled: if the conversion throws, the entries read so far stay stored
};

template <class Kind, Keep when> struct Caching {
    using Source = Kind;
    using Result = const typename Kind::Value&;
    static constexpr Keep When = when;
    static constexpr const char* Seed = "";
};

// The base of settings that are lists or maps. Each call converts the text anew, unless the setting is declared as one of the three cached
// forms, such as `Longs::Cached`. `Keep` says how these differ.
template <class Kind, class T> struct Collection : Giving<T> {
    using Cached = Caching<Kind, Keep::WhenComplete>;
    using CachedUnlessEmpty = Caching<Kind, Keep::UnlessEmpty>;
    using CachedAtOnce = Caching<Kind, Keep::AtOnce>;

    static T From(std::string_view text) {
        T value;
        Kind::Fill(value, text);
        return value;
    }
};

// A list, as "a&b&c". Empty entries are left out, unless `empties` keeps them.
template <class Item, Velquor::Text::Empties empties = Velquor::Text::Empties::Drop> struct ListOf
    : Collection<ListOf<Item, empties>, List<typename Item::Value>> {
    static void Fill(List<typename Item::Value>& items, std::string_view text) {
        for (const std::string& piece : Velquor::Text::Split(text, '&', empties)) items.Add(Item::From(piece));
    }
};

[[noreturn]] void ThrowRepeatedKey(const std::string& key);

template <class K, class V> void AddOnce(Dictionary<K, V>& map, const K& key, const V& value) {
    if (map.Contains(key)) ThrowRepeatedKey(ToText(key));
    map.Set(key, value);
}

// A setting that is a map, such as "a~1&b~2". Its entries are in the order of the text, or sorted by key. Throws if a key is repeated.
template <class K, class V, bool isSorted = false> struct MapOf
    : Collection<MapOf<K, V, isSorted>, Dictionary<typename K::Value, typename V::Value>> {
    using Map = Dictionary<typename K::Value, typename V::Value>;

    static void Fill(Map& map, std::string_view text) {
        for (const std::string& piece : StringExtensions::TrimSplit(text, '&')) {
            const auto [key, value] = PairOf<K, V>::From(piece);
            AddOnce(map, key, value);
            if constexpr (isSorted) Sort(map);
        }
    }

private:
    static void Sort(Map& map) {
        const Map unsorted = std::exchange(map, {});
        auto keys = unsorted.Keys();
        keys.Sort();
        for (const auto& key : keys) map.Set(key, unsorted[key]);
    }
};

using Text = Lenient<std::string>;
using Flag = Lenient<bool>;
using Int = Lenient<int>;
using Long = Lenient<std::int64_t>;
using Float = Lenient<float>;
using Double = Lenient<double>;
using IntAsLong = Lenient<int, std::int64_t>;
using Short = Strict<std::int16_t, int>;
using StrictInt = Strict<int>;
using StrictIntAsLong = Strict<int, std::int64_t>;
using EconomyItem = Row<EconomyItemVO>;

using Texts = ListOf<Text>;
using Ints = ListOf<Int>;
using Longs = ListOf<Long>;
using Shorts = ListOf<Short>;
using StrictInts = ListOf<StrictInt>;
using StrictLongs = ListOf<Strict<std::int64_t>>;
using EconomyItems = ListOf<EconomyItem>;
// Lists whose entries have a meaning by their position, so empty entries are not left out.
using FloatsByPlace = ListOf<Float, Velquor::Text::Empties::Keep>;
using StrictIntsByPlace = ListOf<StrictInt, Velquor::Text::Empties::Keep>;

// What the player can buy at a machine that sells its feature: the number of spins, and the price at bet multiplier 1.
using BonusPairs = ListOf<PairOf<StrictInt, StrictIntAsLong>>;
using ShortBonusPairs = ListOf<PairOf<Short, StrictIntAsLong>>;
using RowUnlockPairs = ListOf<PairOf<StrictInt, StrictInt>>;
using IntCouples = ListOf<CoupleOf<Int>>;
using ShortCouples = ListOf<CoupleOf<Short>>;
using IntsByText = MapOf<Text, StrictInt>;
using RisingLongsByInt = MapOf<StrictInt, StrictIntAsLong, true>;

}
