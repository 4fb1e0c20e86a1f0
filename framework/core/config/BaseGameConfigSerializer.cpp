#include "framework/core/config/BaseGameConfigSerializer.h"

#include "engine/core/JsonScanner.h"
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/IGameConfigManager.h"

namespace Com::Velquor::Pelmont {

namespace {

// Adds the row. Returns false, and adds nothing, if there already is a row with its id.
bool AddTo(RowsById& rows, const Ptr<IValueObject>& row) {
    if (!row) return true;
    Ptr<IValueObject>& place = rows.Ensure(row->VOId());
    if (place) return false;
    place = row;
    return true;
}

RowsById ReadRows(const ConfigTable& declaration, std::string_view text) {
    const auto list = declaration.makeRowList();
    const auto target = list->AsJson();
    ReadJson(text, target.list, *target.type);
    RowsById rows;
    // If two rows have one id, the second is left out, but the document stays valid. If it were refused, the game would download it and
    // restart for ever, once the backend requires its version.
    for (int i = 0; i < list->Count(); ++i)
        if (!AddTo(rows, list->At(i)))
            GameEngine::LogError("Two rows have the id [{0}] in table [{1}]; the first is kept", list->At(i)->VOId(),
                                 declaration.table.name);
    return rows;
}

// Returns the rows that `text` contains. They are read only once: if the game starts again in the same process with the same text, it gets
// the same rows.
RowsById LastingRowsOf(const ConfigTable& declaration, std::string_view text) {
    struct Known {
        std::size_t length = 0, hash = 0;
        RowsById rows;
    };
    static auto& all = *new Dictionary<const ConfigTable*, Known>;
    Known& known = all.Ensure(&declaration);
    if (const std::size_t hash = HashOf(text); known.length != text.size() || known.hash != hash)
        known = {text.size(), hash, ReadRows(declaration, text)};
    return known.rows;
}

}

RowsById IndexRows(const List<Ptr<IValueObject>>& rows) {
    RowsById indexed;
    for (const auto& row : rows)
        if (!AddTo(indexed, row)) Throw(Format("Two rows have the id [{0}]", row->VOId()));
    return indexed;
}

BaseGameConfigSerializer::BaseGameConfigSerializer() {
    for (const ConfigTable* declaration : ConfigTable::All()) tables.Add({declaration, {}});
}

BaseGameConfigSerializer::BaseGameConfigSerializer(std::string_view json) : BaseGameConfigSerializer() {
    const Dictionary<std::string, std::string_view> texts = SplitJson(json);
    for (Table& table : tables)
        if (const std::string_view* text = texts.Find(table.declaration->table.name))
            table.rows =
                table.declaration->rowsOutliveGame ? LastingRowsOf(*table.declaration, *text) : ReadRows(*table.declaration, *text);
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
        const auto rows = list->AsJson();
        const std::string text = WriteJson(rows.list, *rows.type, pretty);

        if (json.size() > 1) json += ',';
        if (pretty) AppendFormat(json, "\n    \"{0}\": {1}", table.declaration->table.name, Text::Replace(text, "\n", "\n    "));
        else AppendFormat(json, "\"{0}\":{1}", table.declaration->table.name, text);
    }
    return json + (pretty ? "\n}" : "}");
}

}
