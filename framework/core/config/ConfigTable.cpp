#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Pelmont {

const List<const ConfigTable*>& ConfigTable::All() {
    static const auto& all = *new List<const ConfigTable*>([] {
        Dictionary<std::string, const ConfigTable*> byName;
        for (const ConfigTable* declared = first; declared; declared = declared->next) {
            const ConfigTable*& chosen = byName.Ensure(declared->table.name);
            if (!chosen || declared->hasOwnController) chosen = declared;
        }
        auto tables = byName.Values();
        tables.Sort([](const ConfigTable* a, const ConfigTable* b) {
            return std::pair(a->hookOrder, std::string_view(a->table.name)) < std::pair(b->hookOrder, std::string_view(b->table.name));
        });
        return tables;
    }());
    return all;
}

}
