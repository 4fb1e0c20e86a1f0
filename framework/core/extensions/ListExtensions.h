#pragma once
#include "engine/core/List.h"
#include "engine/core/values/Random.h"
#include <string>

namespace Com::Velquor::Pelmont {

// True for an empty Ref, Ptr or optional. Numbers, texts and other plain values are never missing.
template <class T> bool IsMissing([[maybe_unused]] const T& item) {
    if constexpr (std::is_class_v<T> && std::is_constructible_v<bool, const T&>) return !item;
    else return false;
}

// Lists used as queues, as histories of limited length, and for random draws.
namespace ListExtensions {

template <class T> void Push(List<T>& list, std::type_identity_t<T> item) { list.Add(std::move(item)); }
template <class T> void Shift(List<T>& list, std::type_identity_t<T> item) { list.Insert(0, std::move(item)); }

// These two functions remove an item and return it. If the list is empty, they return an empty value.
template <class T> T RemoveFirst(List<T>& list) { return list.IsEmpty() ? T() : list.TakeAt(0); }
template <class T> T RemoveLast(List<T>& list) { return list.IsEmpty() ? T() : list.TakeLast(); }

// Adds the item. If the list is then too long, drops its first item. It drops only one, so a list that was already too long stays so.
template <class T> void AddAndMaintainMaxCount(List<T>& list, std::type_identity_t<T> item, int maxCount) {
    list.Add(std::move(item));
    if (list.Count() > maxCount) list.RemoveAt(0);
}

template <class T, class Predicate> int FirstIndexWhere(const List<T>& list, Predicate predicate) { return list.FindIndex(predicate); }
template <class T> bool IndexInListRange(const List<T>& list, std::int64_t index) { return list.HasIndex(index); }
template <class T> bool IsOrHasNulls(const List<T>& list) { return list.Any(IsMissing<T>); }

// True if the list is empty, if an item is missing, or if the list has another length than `exactLength`.
template <class T> bool IsNullOrEmpty(const List<T>& list, int exactLength = -1) {
    return list.IsEmpty() || (exactLength >= 0 && list.Count() != exactLength) || IsOrHasNulls(list);
}

template <class T> List<T> RemoveNullEntries(const List<T>& list) {
    return list.Where([](const T& item) { return !IsMissing(item); });
}

template <class T> List<T> RemoveNullOrEmptyEntries(const List<T>& list) {
    if constexpr (std::is_same_v<T, std::string>) return list.Where([](const T& item) { return !item.empty(); });
    else return RemoveNullEntries(list);
}

template <class T> bool HasDuplicates(const List<T>& list, bool removeNullOrEmptyValues = false) {
    if (removeNullOrEmptyValues) return HasDuplicates(RemoveNullOrEmptyEntries(list));
    for (int i = 0; i < list.Count(); ++i) {
        if (list.IndexOf(list[i]) < i) return true;
    }
    return false;
}

// Copies what the items point at, through their own Clone.
template <class T> List<T> Clone(const List<T>& list) {
    return list.Select([](const T& item) { return Cast<std::remove_reference_t<decltype(*item)>>(item->Clone()); });
}

// Throws for an empty list.
template <class T> T GetRandomItem(const List<T>& list) { return Random::Shared().Pick(list); }
template <class T> void Shuffle(List<T>& list) { Random::Shared().Shuffle(list); }

}

namespace ArrayExtensions {

using ListExtensions::IsNullOrEmpty;
using ListExtensions::IsOrHasNulls;
template <class T> bool IsWithingRange(const List<T>& array, std::int64_t index) { return ListExtensions::IndexInListRange(array, index); }

}

namespace EnumerableExtensions {

template <class T> List<T> Yield(T item) { return {std::move(item)}; }

}

}
