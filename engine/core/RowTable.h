#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor {

// The name of a configuration table and the record type of its rows. Each ConfigTable has one, so that the content build can check the
// rows.
struct RowTable {
    RowTable(const char* name, const Type& rowType) : name(name), rowType(rowType), next(std::exchange(first, this)) {}
    RowTable(const RowTable&) = delete;

    // Null if no feature in this program has defined the table.
    static const RowTable* Find(std::string_view name) {
        for (const RowTable* table = first; table; table = table->next)
            if (table->name == name) return table;
        return nullptr;
    }

    static inline constinit const RowTable* first = nullptr;
    const char* name;
    const Type& rowType;
    const RowTable* next;
};

}
