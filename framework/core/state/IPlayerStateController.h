#pragma once
#include "framework/core/TypeKey.h"
#include "framework/core/state/StateRecords.h"

namespace Com::Velquor::Pelmont {

// Names a class of the player's records, or an interface that several of these classes implement.
struct RecordType {
    template <class T> static RecordType Of() {
        return {KeyOfType<T>(), &typeid(T), [](const ITransferObject& record) { return dynamic_cast<const T*>(&record) != nullptr; }};
    }

    TypeKey key;
    const std::type_info* exact;
    bool (*accepts)(const ITransferObject& record);
};

template <class... T> List<RecordType> RecordTypes() { return {RecordType::Of<T>()...}; }

// Keeps the player's records of the types that `SupportedTOs` lists.
class IPlayerStateController {
public:
    virtual ~IPlayerStateController() = default;

    virtual const List<RecordType>& SupportedTOs() const = 0;
    // Returns the stored record of that type with the id. Logs an error if the type isn't supported.
    virtual Ptr<ITransferObject> GetTO(TypeKey type, std::string_view id) const = 0;
    virtual List<Ptr<ITransferObject>> GetAllTOs(TypeKey type) const = 0;
    // Stores the record in place of the one with the same id. If its id has changed, pass the old one as `idToRemove`, so that the record
    // isn't kept twice.
    virtual void UpdateData(const Ptr<ITransferObject>& record, std::string_view idToRemove = {}) = 0;
    virtual void ClearData() = 0;
    virtual void Destroy() = 0;

    template <class T> Ptr<T> GetTO(std::string_view id) const { return Cast<T>(GetTO(KeyOfType<T>(), id)); }
    template <class T> List<Ptr<T>> GetAllTOs() const {
        List<Ptr<T>> all;
        for (const auto& record : GetAllTOs(KeyOfType<T>())) all.Add(Cast<T>(record));
        return all;
    }
    template <class T> void UpdateData(const List<Ptr<T>>& records) {
        for (const auto& record : records) UpdateData(record);
    }
};

}
