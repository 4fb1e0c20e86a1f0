/*
 * Stores items one after another in a single block of raw memory that grows as items are added.
 * Adding, inserting, copying and filling all end in Add, which constructs an item in the first
 * unused slot, while TakeAt, RemoveAt and RemoveAll end in TakeLast, which destroys the last one.
 * The index operators go through Checked, and so do the iterators, because they use those
 * operators. Growing moves the items to a new block, so pointers and references to items go stale,
 * while a Place finds its item again by index.
 */
#pragma once
#include "engine/core/Object.h"

#include <algorithm>
#include <compare>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <new>

namespace Com::Velquor {

// A list's iterator. It holds an index, so it stays valid when the list grows, and throws when the list has become too short.
template <class L, class V> struct Place {
    using iterator_category = std::random_access_iterator_tag;
    using value_type = std::remove_const_t<V>;
    using difference_type = int;
    using reference = V&;
    using pointer = V*;

    L* list = nullptr;
    int i = 0;

    V& operator*() const { return (*list)[i]; }
    V* operator->() const { return &(*list)[i]; }
    V& operator[](int n) const { return (*list)[i + n]; }
    Place& operator++() { return *this += 1; }
    Place& operator--() { return *this -= 1; }
    Place operator++(int) { return {list, i++}; }
    Place operator--(int) { return {list, i--}; }
    Place& operator+=(int n) { return i += n, *this; }
    Place& operator-=(int n) { return i -= n, *this; }
    friend Place operator+(Place p, int n) { return p += n; }
    friend Place operator+(int n, Place p) { return p += n; }
    friend Place operator-(Place p, int n) { return p -= n; }
    friend int operator-(Place a, Place b) { return a.i - b.i; }
    // Compares positions and not lists, so both sides must come from the same list.
    friend bool operator==(Place a, Place b) { return a.i == b.i; }
    friend auto operator<=>(Place a, Place b) { return a.i <=> b.i; }
};

// A growing array with checked access. Counts and indexes are int.
template <class T> class List {
public:
    using value_type = T;

    List() = default;
    List(std::initializer_list<T> items) { Append(items.begin(), int(items.size())); }
    List(const List& other) { Append(other.first, other.count); }
    List(List&& other) noexcept { Swap(other); }
    List& operator=(const List& other) {
        // The copy is made before anything here changes, so a copy that throws leaves this list as
        // it was, and assigning a list to itself works.
        List(other).Swap(*this);
        return *this;
    }
    List& operator=(List&& other) noexcept {
        // The temporary ends up with the old items and destroys them at the end of this statement.
        List(std::move(other)).Swap(*this);
        return *this;
    }
    ~List() {
        Clear();
        ::operator delete(first);
    }
    // A count of zero or less gives an empty list.
    static List Filled(int count, const T& item) {
        List list;
        list.Reserve(count);
        while (list.count < count) list.Add(item);
        return list;
    }

    int Count() const { return count; }
    bool IsEmpty() const { return count == 0; }
    // Takes 64 bits, so that a large index is refused here and not first cut down to an int that
    // might fit.
    bool HasIndex(std::int64_t index) const { return index >= 0 && index < count; }
    T& operator[](std::int64_t index) { return first[Checked(index)]; }
    const T& operator[](std::int64_t index) const { return first[Checked(index)]; }
    T& First() { return (*this)[0]; }
    // On an empty list this asks for index -1, which Checked refuses.
    T& Last() { return (*this)[count - 1]; }
    const T& First() const { return (*this)[0]; }
    const T& Last() const { return (*this)[count - 1]; }
    T At(std::int64_t index, T otherwise = T()) const { return HasIndex(index) ? first[index] : otherwise; }

    T& Add() { return Add(T()); }
    // Takes the item by value, so adding a copy of an item of this same list works: the copy
    // exists before Reserve frees the old block. The room grows from 0 to 4, 8, 16 and so on. The
    // returned reference holds until the next growth.
    T& Add(T item) {
        if (count == room) Reserve(room ? room * 2 : 4);
        T& added = *new (first + count) T(std::move(item));
        // Counted only once it is constructed, so a slot whose constructor threw is never
        // destroyed.
        ++count;
        return added;
    }
    void AddRange(const List& other) {
        // The count is read once up front, so a list can be added to itself without running on for
        // ever.
        for (int i = 0, n = other.count; i < n; ++i) Add(other.first[i]);
    }
    void Insert(int at, T item) {
        if (at < 0 || at > count) ThrowRange(at, count);
        Add(std::move(item));
        // Inserting x at 1 into a, b, c first gives a, b, c, x, and then Move(3, 1) makes it a, x,
        // b, c.
        Move(count - 1, at);
    }
    // Moves one item to another index. The items between shift by one.
    void Move(int from, int to) {
        // Both indexes are checked before the first item is taken out, as the loops below use
        // slots unchecked. Move(0, 2) turns a, b, c into b, c, a.
        Checked(to);
        T item = std::move((*this)[from]);
        for (; from > to; --from) first[from] = std::move(first[from - 1]);
        for (; from < to; ++from) first[from] = std::move(first[from + 1]);
        first[to] = std::move(item);
    }
    T TakeLast() {
        T item = std::move(Last());
        first[--count].~T();
        return item;
    }
    T TakeAt(int at) {
        // Shifting the item to the end first keeps the order of the others. On an empty list the
        // target is -1, so Move throws.
        Move(at, count - 1);
        return TakeLast();
    }
    void RemoveAt(int at) { TakeAt(at); }
    bool Remove(const T& item) {
        const int at = IndexOf(item);
        if (at >= 0) RemoveAt(at);
        return at >= 0;
    }
    template <class Test> int RemoveAll(Test test) {
        // Kept items are swapped forward in order, and the rest gather at the end. Removing the
        // even numbers from 1, 2, 3, 4 swaps the 3 into index 1, which gives 1, 3, 2, 4 with
        // `kept` at 2, and then the last two are taken off.
        int kept = 0;
        for (int i = 0; i < count; ++i)
            if (!test(first[i]) && kept++ != i) std::swap(first[kept - 1], first[i]);
        const int removed = count - kept;
        while (count > kept) TakeLast();
        return removed;
    }
    void Resize(int n) {
        if (n < 0) ThrowRange(n, count);
        while (count > n) TakeLast();
        Reserve(n);
        while (count < n) Add();
    }
    // Keeps the memory, so a list that is filled anew each frame allocates only once.
    void Clear() {
        // Without destructors to run, the loop below then finds nothing to do. Otherwise it lowers
        // the count before each destructor call, so the list no longer counts an item that is
        // being destroyed.
        if constexpr (std::is_trivially_destructible_v<T>) count = 0;
        while (count) first[--count].~T();
    }
    void Reserve(int n) {
        // The room never shrinks, and a negative n changes nothing.
        if (n <= room) return;
        T* to = static_cast<T*>(::operator new(std::size_t(n) * sizeof(T)));
        for (int i = 0; i < count; ++i) {
            // Freeing raw memory runs no destructors, so each old item is destroyed by hand once
            // it has been moved out.
            new (to + i) T(std::move(first[i]));
            first[i].~T();
        }
        ::operator delete(std::exchange(first, to));
        room = n;
    }
    void Reverse() { std::reverse(first, first + count); }
    // Items that compare as equal keep their order.
    template <class Less = std::less<>> void Sort(Less less = {}) { std::stable_sort(first, first + count, less); }

    int IndexOf(const T& item) const {
        return FindIndex([&](const T& other) { return other == item; });
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    template <class Test> int FindIndex(Test test) const {
        for (int i = 0; i < count; ++i)
            if (test(first[i])) return i;
        // HasIndex refuses -1, so Find can hand the result straight to At and get the fallback.
        return -1;
    }
    // The first item that passes `test`, or T() if none does.
    template <class Test> T Find(Test test) const { return At(FindIndex(test)); }
    template <class Test> bool Any(Test test) const { return FindIndex(test) >= 0; }
    // Looks for an item that fails, so an empty list passes.
    template <class Test> bool All(Test test) const { return FindIndex(std::not_fn(test)) < 0; }
    template <class Test> int Count(Test test) const { return int(std::count_if(begin(), end(), test)); }
    template <class Test> List Where(Test test) const {
        List passed;
        for (const T& item : *this)
            if (test(item)) passed.Add(item);
        return passed;
    }
    template <class Map> auto Select(Map map) const {
        // The decay drops references, so the new list stores values of its own.
        List<std::decay_t<decltype(map(*first))>> mapped;
        mapped.Reserve(count);
        for (const T& item : *this) mapped.Add(map(item));
        return mapped;
    }

    T* data() { return first; }
    const T* data() const { return first; }
    std::size_t size() const { return count; }
    Place<List, T> begin() { return {this, 0}; }
    Place<List, T> end() { return {this, count}; }
    Place<const List, const T> begin() const { return {this, 0}; }
    Place<const List, const T> end() const { return {this, count}; }
    friend bool operator==(const List& a, const List& b) { return std::equal(a.first, a.first + a.count, b.first, b.first + b.count); }

    using iterator = Place<List, T>;
    using const_iterator = Place<const List, const T>;

private:
    std::int64_t Checked(std::int64_t index) const {
        // As an unsigned number a negative index becomes huge, -1 for instance 2^64 - 1, so one
        // comparison covers both ends.
        if (std::uint64_t(index) >= std::uint64_t(count)) ThrowRange(index, count);
        return index;
    }
    void Append(const T* items, int n) {
        Reserve(count + n);
        for (int i = 0; i < n; ++i) Add(items[i]);
    }
    void Swap(List& other) noexcept {
        std::swap(first, other.first);
        std::swap(count, other.count);
        std::swap(room, other.room);
    }

    // Slots below `count` hold constructed items, and those from there up to `room` are raw memory
    // that must not be read or destroyed.
    T* first = nullptr;
    int count = 0;
    int room = 0;
};

}
