/*
 * Stores records in one dictionary per supported type, each keyed by the record's id. The
 * constructor creates these dictionaries up front, so a type without an entry is an unsupported
 * one, not an empty one. Updates first work out the type that a record belongs to, and reads go
 * through `RecordsOf`, which logs unsupported types.
 */
#include "framework/core/state/BasePlayerStateController.h"

#include "engine/core/TypeName.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

namespace {
constexpr const char* Unsupported = "TO type [{0}] is not supported by this controller";
}

BasePlayerStateController::BasePlayerStateController(List<RecordType> types) : supportedTOs(std::move(types)) {
    // Reads the member because `types` has already been moved from.
    for (const RecordType& type : supportedTOs) storedTOsDic.Ensure(type.key);
}

const BasePlayerStateController::Records* BasePlayerStateController::RecordsOf(TypeKey type) const {
    const Records* records = storedTOsDic.Find(type);
    if (!records) GameEngine::LogError(Unsupported, type->FullName());
    return records;
}

// Null has two causes: an unsupported type, which is logged, or an unknown id, which is not.
Ptr<ITransferObject> BasePlayerStateController::GetTO(TypeKey type, std::string_view id) const {
    const Records* records = RecordsOf(type);
    const Ptr<ITransferObject>* record = records ? records->Find(id) : nullptr;
    return record ? *record : nullptr;
}

List<Ptr<ITransferObject>> BasePlayerStateController::GetAllTOs(TypeKey type) const {
    List<Ptr<ITransferObject>> all;
    if (const Records* records = RecordsOf(type))
        for (const auto& entry : *records) all.Add(entry.value);
    return all;
}

TypeKey BasePlayerStateController::IsSupportedType(const ITransferObject& record) const {
    for (const RecordType& type : supportedTOs)
        if (*type.exact == typeid(record)) return type.key;
    // Runs only after no exact match was found. In a single pass, a base class listed before its
    // subclass would claim the subclass's records.
    for (const RecordType& type : supportedTOs)
        if (type.accepts(record)) return type.key;
    return nullptr;
}

// `record` must not be null, as it is dereferenced at once.
void BasePlayerStateController::UpdateData(const Ptr<ITransferObject>& record, std::string_view idToRemove) {
    const ITransferObject& content = *record;
    Records* records = storedTOsDic.Find(IsSupportedType(content));
    if (!records) return GameEngine::LogError(Unsupported, FullTypeName(typeid(content)));

    Ptr<ITransferObject> kept = record; // keeps the record alive if `record` refers to the entry that is removed
    // Removal comes before `Set`, so a record whose own id equals `idToRemove` is still stored.
    // With "a" to remove and a record with id "b", "a" goes and "b" is added or replaced.
    if (!idToRemove.empty()) records->Remove(idToRemove);
    records->Set(content.TOId(), std::move(kept));
}

void BasePlayerStateController::ClearData() {
    // Empties the records but keeps the entry of each type, so the types stay supported.
    for (const RecordType& type : supportedTOs)
        if (Records* records = storedTOsDic.Find(type.key)) records->Clear();
}

void BasePlayerStateController::Destroy() {
    ClearData();
    // Drops the type entries too. After this, every lookup reports its type as unsupported.
    storedTOsDic.Clear();
}

}
