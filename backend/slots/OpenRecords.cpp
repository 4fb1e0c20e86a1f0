/*
 * Compares each open record with a copy from its last save, and writes the fields that differ, or
 * that `Insist` has named, back to the JSON. Records of several classes may be open on one JSON,
 * so `Find` saves the others before it hands one out, and a save that changes the JSON marks its
 * other records for `Open` to read again. `Detach` keeps the copies independent, as changes behind
 * a shared Ptr would go unnoticed.
 */
#include "backend/slots/OpenRecords.h"

#include <cstring>

namespace Com::Velquor::Server {

namespace {

// Compares by content at every depth. Dictionaries are compared entry by entry in their order, so
// the same entries in another order count as a change.
bool AreSame(const Type& type, const void* a, const void* b) {
    switch (type.kind) {
    case FieldKind::Text: return FieldOps::As<std::string>(a) == FieldOps::As<std::string>(b);
    case FieldKind::Custom: return type.write(a) == type.write(b);
    case FieldKind::Record:
        return type.fields().all.All([&](const Field& field) { return AreSame(*field.type, field.In(a), field.In(b)); });
    case FieldKind::Ptr:
    case FieldKind::Optional:
    case FieldKind::List:
    case FieldKind::Dictionary:
        if (type.count(a) != type.count(b)) return false;
        for (int i = 0; i < type.count(a); ++i) {
            if (type.kind == FieldKind::Dictionary && type.keyAt(a, i) != type.keyAt(b, i)) return false;
            if (type.at(a, i) != type.at(b, i) && !AreSame(*type.element, type.at(a, i), type.at(b, i))) return false;
        }
        return true;
    default: return std::memcmp(a, b, type.size) == 0;
    }
}

// Whether the type contains a Ptr, by which a copy shares objects with the original.
bool HasParts(const Type& type) {
    if (type.kind == FieldKind::Record) return type.fields().all.Any([](const Field& field) { return HasParts(*field.type); });
    // Stops at a Ptr without looking into its element, so a class that refers to itself through a
    // Ptr causes no endless recursion.
    return type.kind == FieldKind::Ptr || (type.element && HasParts(*type.element));
}

}

bool OpenRecords::Opened::Save() {
    if (!Before()) return false;
    auto& changed = const_cast<JsonValue&>(json); // allowed: `Before()` is only set by `Change`, which takes a JSON that isn't const
    // Such a value has no fields to write one by one, so its whole JSON is replaced.
    if (type.kind != FieldKind::Record) {
        if (AreSame(type, Now(), Before())) return false;
        changed = WriteJsonValue(Now(), type);
        return true;
    }
    bool isChanged = false;
    for (const Field& field : type.fields().all) {
        const void* value = field.In(Now());
        if (AreSame(*field.type, value, field.In(Before())) && !insisted.Contains(value)) continue;
        changed.Set(field.key, WriteJsonValue(value, *field.type));
        isChanged = true;
    }
    insisted.Clear();
    return isChanged;
}

// Writes a changed record back to its JSON. If the same JSON is also open as a record of another class, marks that record as out of date,
// so that it is read again before its next use.
void OpenRecords::Save(Opened& changed, bool closes) {
    const bool isChanged = changed.Save();
    // Without its copy, a closed record is skipped by later saves. Otherwise the copy is renewed,
    // or the next save would write the same changes again.
    if (closes) changed.Close();
    else if (isChanged) changed.Remember();
    if (!isChanged || records.size() == 1) return;
    for (const auto& opened : records)
        if (&opened->json == &changed.json && opened.get() != &changed) opened->isCurrent = false;
}

OpenRecords::Opened* OpenRecords::Find(const JsonValue& json, const Type& type) {
    Opened* found = nullptr;
    for (const auto& opened : records) {
        if (&opened->json != &json) continue;
        if (&opened->type == &type) found = opened.get();
        else Save(*opened);
    }
    // Checked after the loop, as saving another record may just have marked this one. `Open` will
    // read it anew, which would discard its own changes if they weren't saved first.
    if (found && !found->isCurrent) Save(*found);
    return found;
}

List<Field> OpenRecords::PartsOf(const Type& type) {
    // A value that isn't a record is passed off as a single field at offset 0, so that `Remember`
    // can detach it like any other.
    if (type.kind != FieldKind::Record) return HasParts(type) ? List<Field>{{{}, 0, &type}} : List<Field>();
    return type.fields().all.Where([](const Field& field) { return HasParts(*field.type); });
}

void OpenRecords::Detach(const Type& type, void* copy) {
    switch (type.kind) {
    case FieldKind::Record:
        for (const Field& field : type.fields().all) Detach(*field.type, field.In(copy));
        return;
    case FieldKind::Ptr:
        if (type.count(copy)) {
            Keeper keeper;
            void* own = type.element->make(keeper);
            CopyValue(*type.element, own, type.at(copy, 0));
            // The new object still shares any deeper Ptr with the original, so it is detached too.
            Detach(*type.element, own);
            type.set(copy, own, std::move(keeper));
        }
        return;
    case FieldKind::Optional:
    case FieldKind::List:
    case FieldKind::Dictionary:
        for (int i = 0, count = type.count(copy); i < count; ++i) Detach(*type.element, type.at(copy, i));
        return;
    default: return;
    }
}

void OpenRecords::Insist(const void* field) {
    for (const auto& opened : records)
        if (const auto* start = static_cast<const char*>(opened->Now()); field >= start && field < start + opened->type.size)
            opened->insisted.Add(field);
}

JsonValue& OpenRecords::ByName(JsonValue& json) {
    for (const auto& opened : records) {
        if (&opened->json != &json) continue;
        Save(*opened);
        // Needed even if nothing was saved, as the caller is about to change the JSON behind the
        // record's back.
        opened->isCurrent = false;
    }
    return json;
}

void OpenRecords::Save() {
    for (const auto& opened : records) Save(*opened);
}

void OpenRecords::Close() {
    for (const auto& opened : records) Save(*opened, true);
}

}
