/*
 * Declares the manager that maps an item id to its storage and forwards storing and amount queries
 * to it. Registration fills the list and the dictionary, and Destroy empties both. The using
 * declarations keep the interface's shorter overloads visible, which the overrides of the same
 * names would otherwise hide.
 */
#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/economy/IStorageManager.h"

namespace Com::Velquor::Pelmont {

// Knows which storage keeps each kind of item. If two storages claim the same item id, the first keeps it.
class BaseStorageManager : public Object, public virtual IStorageManager {
public:
    using IStorageManager::GetStoredAmount;
    using IStorageManager::Store;

    void Destroy() override;
    void RegisterStorage(const Ref<IStorage>& storage) override;
    void UnregisterStorage(const Ref<IStorage>& storage) override;
    Ref<IStorage> GetStorage(std::string_view itemId) const override;
    bool CanStore(const Ptr<IStorageItem>& item) const override;
    bool Store(const Ptr<IStorageItem>& item, std::int64_t& storedAmount) override;
    bool GetStoredAmount(std::string_view itemId, std::int64_t& amount) const override;

protected:
    // RegisterStorage calls this for each supported id, so an override can change who gets an id.
    virtual void RegisterItem(const std::string& itemId, const Ref<IStorage>& storage);

private:
    Ref<IStorage> RequireStorage(std::string_view itemId) const;

    List<Ref<IStorage>> registeredStoragesList;
    Dictionary<std::string, Ref<IStorage>> registeredItemsDic;
};

}
