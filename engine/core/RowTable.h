#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor {

// A table of the configuration and the record that its rows are. Features declare theirs; the cook checks their rows against them.
struct RowTable {
    RowTable(const char* name, const Type& rowType) : name(name), rowType(rowType), next(std::exchange(first, this)) {}
    RowTable(const RowTable&) = delete;

    // Null when no feature of this program owns the table.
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
