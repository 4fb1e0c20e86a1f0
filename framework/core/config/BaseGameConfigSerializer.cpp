#include "framework/core/config/BaseGameConfigSerializer.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/IGameConfigManager.h"

namespace Com::Velquor::Pelmont {

namespace {

// False, and the first stays, when there is a row of that id.
bool AddRow(RowsById& rows, const Ptr<IValueObject>& row) {
    if (!row) return true;
    Ptr<IValueObject>& place = rows.Ensure(row->VOId());
    if (place) return false;
    place = row;
    return true;
}

// A restart mostly reads the document that was read last, and takes over the rows that can outlive a game.
struct LastDocument {
    std::size_t hash = 0;
    Dictionary<const ConfigTable*, RowsById> tables;
};

}

RowsById IndexRows(const List<Ptr<IValueObject>>& rows) {
    RowsById indexed;
    for (const auto& row : rows)
        if (!AddRow(indexed, row)) Throw(Format("Two rows have the id [{0}]", row->VOId()));
    return indexed;
}

BaseGameConfigSerializer::BaseGameConfigSerializer() {
    for (const ConfigTable* declaration : ConfigTable::All()) tables.Add({declaration, {}});
}

BaseGameConfigSerializer::BaseGameConfigSerializer(std::string_view json) : BaseGameConfigSerializer() {
    static LastDocument& last = *new LastDocument;
    if (const std::size_t hash = HashOf(json); hash != last.hash) last = {hash, {}};

    Dictionary<std::string, Ptr<ConfigTable::RowList>> lists;
    for (Table& table : tables)
        if (const RowsById* known = last.tables.Find(table.declaration)) table.rows = *known;
        else lists.Set(table.declaration->table.name, table.declaration->makeRowList());

    Object reader;
    ReadJsonMembers(json, {&reader, [&](std::string_view name) {
                               const auto* list = lists.Find(name);
                               return list ? (*list)->Target() : JsonTarget();
                           }});

    for (Table& table : tables) {
        const auto* read = lists.Find(table.declaration->table.name);
        if (!read) continue;
        const ConfigTable::RowList& list = **read;
        // Refusing the whole document for one doubled row would restart the game for ever, once its version is required.
        for (int i = 0; i < list.Count(); ++i)
            if (!AddRow(table.rows, list.At(i)))
                GameEngine::LogError("Two rows have the id [{0}] in table [{1}]; the first is kept", list.At(i)->VOId(),
                                     table.declaration->table.name);
        if (table.declaration->rowsOutliveGame) last.tables.Set(table.declaration, table.rows);
    }
}

std::string BaseGameConfigSerializer::GetVersion() const {
    for (const Table& table : tables)
        if (table.declaration->rowKey == KeyOfType<SettingVO>())
            if (const auto* row = table.rows.Find("ConfigVersion")) return RowAs<SettingVO>(*row)->Value;
    return {};
}

void BaseGameConfigSerializer::Sync(const IGameConfigManager& store) {
    for (Table& table : tables) {
        const IGameConfigController* owner = store.FindOwner(table.declaration->rowKey);
        table.rows = owner ? owner->Rows() : RowsById();
    }
}

std::string BaseGameConfigSerializer::Stringify(bool pretty) const {
    std::string json = "{";
    for (const Table& table : tables) {
        const auto list = table.declaration->makeRowList();
        for (const auto& entry : table.rows) list->Add(entry.value);
        const JsonTarget rows = list->Target();
        const std::string text = WriteJson(rows.value, *rows.type, pretty);

        if (json.size() > 1) json += ',';
        if (pretty) AppendFormat(json, "\n    \"{0}\": {1}", table.declaration->table.name, Text::Replace(text, "\n", "\n    "));
        else AppendFormat(json, "\"{0}\":{1}", table.declaration->table.name, text);
    }
    return json + (pretty ? "\n}" : "}");
}

}
