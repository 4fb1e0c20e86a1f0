#pragma once
#include "engine/core/List.h"

#include <typeindex>

namespace Com::Velquor {

// Finds the place of an entry in a dictionary's list by the hash of its key. All dictionaries share this class, so that most of its code is
// compiled only once.
class HashIndex {
public:
    template <class Matches> int Find(std::size_t hash, Matches matches) const {
        if (slots.IsEmpty()) return -1;
        for (int i = int(hash & Mask());; i = (i + 1) & Mask()) {
            const Slot& slot = slots.data()[i];
            if (slot.place < 0) return -1;
            if (slot.hash == std::uint32_t(hash) && matches(slot.place)) return slot.place;
        }
    }
    void Add(std::size_t hash, int place);
    // Removes the entry at `place`. The places of all later entries become one less.
    void Remove(int place);
    void Clear();

private:
    struct Slot {
        std::uint32_t hash = 0;
        int place = -1;
    };
    int Mask() const { return slots.Count() - 1; }
    void Put(Slot slot);
    List<Slot> slots;
};

inline std::size_t HashOf(std::string_view key) { return std::hash<std::string_view>()(key); }
template <class K> requires(std::is_enum_v<K> || std::is_integral_v<K> || std::is_pointer_v<K>) std::size_t HashOf(K key) {
    return std::size_t(key) * 0x9E3779B97F4A7C15u >> 24;
}
template <class T> std::size_t HashOf(const Ptr<T>& key) { return HashOf(key.Get()); }
inline std::size_t HashOf(std::type_index key) { return key.hash_code(); }

[[noreturn]] void ThrowMissingKey(std::string_view key);

// A hash map that keeps the order in which keys were added. `[]` only reads, and throws if the key is missing; `Set` writes.
template <class K, class V> class Dictionary {
    using Key = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;

public:
    struct Entry {
        K key;
        V value;
    };

    Dictionary() = default;
    Dictionary(std::initializer_list<Entry> items) {
        for (const Entry& item : items) Set(item.key, item.value);
    }

    const V& operator[](Key key) const {
        if (const V* found = Find(key)) return *found;
        if constexpr (std::is_same_v<K, std::string>) ThrowMissingKey(key);
        else if constexpr (std::is_enum_v<K> || std::is_integral_v<K>) ThrowMissingKey(std::to_string(std::int64_t(key)));
        else ThrowMissingKey("?");
    }
    const V* Find(Key key) const {
        const int at = PlaceOf(key);
        return at < 0 ? nullptr : &entries.data()[at].value;
    }
    V* Find(Key key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    V Get(Key key, V otherwise = V()) const {
        const V* found = Find(key);
        return found ? *found : otherwise;
    }
    bool Contains(Key key) const { return PlaceOf(key) >= 0; }

    // The value of the key. If the key is missing, adds it with the value V().
    V& Ensure(Key key) {
        if (V* found = Find(key)) return *found;
        index.Add(HashOf(key), entries.Count());
        return entries.Add({K(key), V()}).value;
    }
    void Set(Key key, V value) { Ensure(key) = std::move(value); }
    bool Remove(Key key) {
        const int at = PlaceOf(key);
        if (at < 0) return false;
        index.Remove(at);
        entries.RemoveAt(at);
        return true;
    }
    void Clear() {
        index.Clear();
        const List<Entry> gone = std::move(entries);
    }

    int Count() const { return entries.Count(); }
    bool IsEmpty() const { return entries.IsEmpty(); }
    List<K> Keys() const {
        return entries.Select([](const Entry& entry) { return entry.key; });
    }
    List<V> Values() const {
        return entries.Select([](const Entry& entry) { return entry.value; });
    }
    const List<Entry>& Entries() const { return entries; }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }

private:
    int PlaceOf(Key key) const {
        return index.Find(HashOf(key), [&](int place) { return entries.data()[place].key == key; });
    }

    List<Entry> entries;
    HashIndex index;
};

}
