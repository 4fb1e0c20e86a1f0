#include "framework/core/config/BaseGameConfigSerializer.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/IGameConfigManager.h"
#include "framework/core/config/LateTable.h"

namespace Com::Velquor::Pelmont {

namespace {

// The rows of a table that can outlive a game, and the text they come from: a restart reads only the tables that have changed.
struct LastingRows {
    bool AreIn(std::string_view text) const { return HashOf(text.substr(0, length)) == hash; }

    std::size_t length, hash;
    RowsById rows;
};

auto& Lasting() {
    static auto& lasting = *new Dictionary<const ConfigTable*, LastingRows>;
    return lasting;
}

// Where the tables of the latest document lie. A game that starts anew mostly finds the same one, and walks over no row that it doesn't
// read.
struct TablePlaces {
    struct Part {
        std::string table;
        std::size_t start, length; // from its name to that of the next
    };
    explicit TablePlaces(std::string_view json = {}) : length(json.size()), hash(HashOf(json)) {}
    bool operator==(const TablePlaces& other) const { return length == other.length && hash == other.hash; }

    std::size_t length, hash;
    List<Part> parts;
};

// What follows the rows in its text belongs to the next table.
std::string_view RowsIn(std::string_view text) {
    const std::size_t start = text.find('['), end = text.rfind(']');
    return start == text.npos ? std::string_view() : text.substr(start, end + 1 - start);
}

bool IsLate(std::string_view table) {
    return LateTable::All().Any([&](const LateTable* late) { return late->name == table; });
}

void TakeRows(IGameConfigSerializer::Table& table, const ConfigTable::RowList& list, std::string_view text) {
    // Refusing the whole document for one doubled row would restart the game for ever, once its version is required.
    for (int i = 0; i < list.Count(); ++i)
        if (!table.rows.Add(list.At(i)))
            GameEngine::LogError("Two rows have the id [{0}] in table [{1}]; the first is kept", list.At(i)->VOId(),
                                 table.declaration->table.name);
    if (table.declaration->rowsOutliveGame && !text.empty()) Lasting().Set(table.declaration, {text.size(), HashOf(text), table.rows});
}

}

bool RowsById::Add(const Ptr<IValueObject>& row) {
    if (!row) return true;
    if (!all) all = Create<All>();
    else if (all.GetShare().Get()->users > 1) all = Create<All>(*all);
    Ptr<IValueObject>& place = all->Ensure(row->VOId());
    if (place) return false;
    place = row;
    return true;
}

const RowsById::All& RowsById::Read() const {
    static const All none;
    return all ? *all : none;
}

RowsById IndexRows(const List<Ptr<IValueObject>>& rows) {
    RowsById indexed;
    for (const auto& row : rows)
        if (!indexed.Add(row)) Throw(Format("Two rows have the id [{0}]", row->VOId()));
    return indexed;
}

void IGameConfigSerializer::Table::Read() {
    if (unread.empty()) return;
    const std::string text = std::exchange(unread, {});
    const auto list = declaration->makeRowList();
    const JsonTarget target = list->Target();
    const std::string_view rows = RowsIn(text);
    if (rows.empty()) return;
    ReadJson(rows, target.value, *target.type);
    TakeRows(*this, *list, text);
}

BaseGameConfigSerializer::BaseGameConfigSerializer() {
    for (const ConfigTable* declaration : ConfigTable::All()) tables.Add({declaration, {}, {}});
}

BaseGameConfigSerializer::BaseGameConfigSerializer(std::string_view json) : BaseGameConfigSerializer() {
    Dictionary<std::string, Table*> byName;
    for (Table& table : tables) byName.Set(table.declaration->table.name, &table);

    struct ReadTable {
        Table* table;
        Ptr<ConfigTable::RowList> list; // empty for a late table
        std::string_view text;          // from its name to that of the next
    };
    List<ReadTable> read;
    // Where the rows of a table go, if they are to be read now. The text may reach beyond the table.
    const auto open = [&](std::string_view name, std::string_view text) {
        Table* table = byName.Get(name);
        if (!table) return JsonTarget();
        const LastingRows* known = Lasting().Find(table->declaration);
        if (known && known->AreIn(text)) {
            table->rows = known->rows;
            return JsonTarget();
        }
        if (!text.empty() && IsLate(name)) {
            read.Add({table, nullptr, text});
            return JsonTarget();
        }
        return read.Add({table, table->declaration->makeRowList(), text}).list->Target();
    };

    static auto& latest = *new TablePlaces;
    if (TablePlaces seen(json); seen == latest && !latest.parts.IsEmpty()) {
        for (const TablePlaces::Part& part : latest.parts) {
            const std::string_view text = json.substr(part.start, part.length);
            if (const JsonTarget target = open(part.table, text); target.value && !RowsIn(text).empty())
                ReadJson(RowsIn(text), target.value, *target.type);
        }
    } else {
        Object reader;
        bool isPlain = true;
        ReadJsonMembers(json, {&reader, [&](std::string_view name) {
                                   // A name with escapes lies elsewhere, and ends no text.
                                   const std::size_t start = name.data() - json.data();
                                   if (start >= json.size()) {
                                       isPlain = false;
                                       return open(name, {});
                                   }
                                   if (!read.IsEmpty())
                                       read.Last().text = read.Last().text.substr(0, name.data() - read.Last().text.data());
                                   if (!seen.parts.IsEmpty()) seen.parts.Last().length = start - seen.parts.Last().start;
                                   seen.parts.Add({std::string(name), start, json.size() - start});
                                   return open(name, json.substr(start));
                               }});
        if (isPlain) latest = std::move(seen);
    }

    for (const auto& [table, list, text] : read)
        if (list) TakeRows(*table, *list, text);
        else table->unread = text;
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
