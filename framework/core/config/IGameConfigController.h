#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/TypeKey.h"
#include "framework/core/config/ConfigRecords.h"

namespace Com::Velquor::Pelmont {

// The rows of a table, in the order in which they were loaded.
using RowsById = Dictionary<std::string, Ptr<IValueObject>>;
// Returns the rows by their ids. Throws if two of them have the same.
RowsById IndexRows(const List<Ptr<IValueObject>>& rows);

template <class T> Ptr<T> RowAs(const Ptr<IValueObject>& row) {
    T* typed = QuickCast<T>(row.Get());
    return typed ? Ptr<T>(typed, row.GetKeeper()) : nullptr;
}

// Holds the rows of one configuration table.
class IGameConfigController {
public:
    virtual ~IGameConfigController() = default;

    virtual TypeKey SupportedVO() const = 0;
    // All rows by their ids, in the order in which they were loaded.
    virtual const RowsById& Rows() const = 0;

    virtual void Init() = 0;
    virtual void Destroy() = 0;
    // Called before the rows of a downloaded configuration replace the present ones.
    virtual void ClearData() = 0;
    // Called when all tables are filled: the place to build indexes.
    virtual void OnParentConfigParsed() = 0;
    virtual void UpdateData(RowsById rows) = 0;
    void UpdateData(const List<Ptr<IValueObject>>& rows) { UpdateData(IndexRows(rows)); }

    // The row with that id. Null, without an error, if the table has none.
    template <class T> Ptr<T> GetVO(std::string_view id) const {
        const Ptr<IValueObject>* row = Rows().Find(id);
        return row ? RowAs<T>(*row) : nullptr;
    }
    Ptr<IValueObject> GetSupportedVOById(std::string_view id) const { return GetVO<IValueObject>(id); }
    template <class T> Dictionary<std::string, Ptr<T>> GetAllVOs() const {
        Dictionary<std::string, Ptr<T>> all;
        for (const auto& [id, row] : Rows()) all.Set(id, RowAs<T>(row));
        return all;
    }
    template <class T> List<Ptr<T>> GetVOList() const {
        List<Ptr<T>> all;
        all.Reserve(Rows().Count());
        for (const auto& entry : Rows()) all.Add(RowAs<T>(entry.value));
        return all;
    }
};

}
