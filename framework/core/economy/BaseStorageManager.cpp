/*
 * Sends each reward or cost to the storage that is registered for its item id. Registration puts
 * the storage in a list and enters its ids in a dictionary. Lookups go by the dictionary, while
 * the list shows which storages are already registered. Store dispatches an event once the storage
 * has accepted the item. CanStore and GetStorage stay silent about an unknown id, whereas Store
 * and GetStoredAmount log it.
 */
#include "framework/core/economy/BaseStorageManager.h"
#include "engine/core/TypeName.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageEvent.h"

namespace Com::Velquor::Pelmont {

namespace {

// Dereferencing makes typeid report the storage's real class instead of IStorage. A null storage
// gives an empty name, so error messages can use this without a check.
std::string NameOfStorage(const Ref<IStorage>& storage) { return storage ? TypeName(typeid(*storage.Get())) : ""; }

}

void BaseStorageManager::Destroy() {
    registeredStoragesList.Clear();
    registeredItemsDic.Clear();
}

void BaseStorageManager::RegisterStorage(const Ref<IStorage>& storage) {
    if (!storage) return GameEngine::LogMissingArgument("storage");
    const List<std::string> itemIds = storage->SupportedItems();
    if (itemIds.IsEmpty()) return GameEngine::LogError("Storage [{0}] does not support any items.", NameOfStorage(storage));
    if (registeredStoragesList.Contains(storage))
        return GameEngine::LogError("Storage [{0}] is already registered", NameOfStorage(storage));

    registeredStoragesList.Add(storage);
    // A refused id is logged, and the loop goes on: the storage stays registered and keeps the ids
    // that it did get.
    for (const std::string& itemId : itemIds) RegisterItem(itemId, storage);
}

void BaseStorageManager::RegisterItem(const std::string& itemId, const Ref<IStorage>& storage) {
    if (itemId.empty() || !storage)
        GameEngine::LogError("Invalid storage item [{0}] and/or storage [{1}].", itemId, NameOfStorage(storage));
    else if (const Ref<IStorage> before = GetStorage(itemId); before && !before->IsStandInFor(itemId))
        GameEngine::LogError("Storage item [{0}] is already registered", itemId);
    else registeredItemsDic.Set(itemId, storage);
}

void BaseStorageManager::UnregisterStorage(const Ref<IStorage>& storage) {
    if (!storage || !registeredStoragesList.Remove(storage)) return;
    for (const std::string& itemId : storage->SupportedItems()) {
        if (GetStorage(itemId) == storage) registeredItemsDic.Remove(itemId);
    }
}

Ref<IStorage> BaseStorageManager::GetStorage(std::string_view itemId) const { return registeredItemsDic.Get(itemId); }

Ref<IStorage> BaseStorageManager::RequireStorage(std::string_view itemId) const {
    const Ref<IStorage> storage = GetStorage(itemId);
    if (!storage) GameEngine::LogError("Storage item type [{0}] is not registered", itemId);
    return storage;
}

bool BaseStorageManager::CanStore(const Ptr<IStorageItem>& item) const {
    const Ref<IStorage> storage = item ? GetStorage(item->StorageItemId()) : nullptr;
    return storage && storage->CanStore(*item);
}

bool BaseStorageManager::Store(const Ptr<IStorageItem>& item, std::int64_t& storedAmount) {
    // Cleared before the first return, so that a failed call doesn't leave the caller with an old
    // amount.
    storedAmount = 0;
    if (!item || item->StorageItemId().empty()) {
        GameEngine::LogError("Invalid storage item.");
        return false;
    }
    // Keeps the item alive: storing it dispatches events, whose listeners may drop the caller's Ptr.
    const Ptr<IStorageItem> held = item;
    const Ref<IStorage> storage = RequireStorage(held->StorageItemId());
    if (!storage || !storage->Store(*held, storedAmount)) return false;
    GameEngine::Dispatch<BaseStorageEvent>(BaseStorageEvent::OnItemStored, held->StorageItemId(), storedAmount);
    return true;
}

bool BaseStorageManager::GetStoredAmount(std::string_view itemId, std::int64_t& amount) const {
    const Ref<IStorage> storage = RequireStorage(itemId);
    // An amount of 0 can mean an empty storage or an unknown item; the return value tells them
    // apart.
    amount = storage ? storage->CurrentStoredAmount(itemId) : 0;
    return static_cast<bool>(storage);
}

}
