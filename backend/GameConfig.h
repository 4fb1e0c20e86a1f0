#pragma once
#include "engine/core/Json.h"
#include <any>
#include <map>
#include <memory>
#include <typeindex>

namespace Com::Velquor::Server {

// The cooked configuration that the client also reads. A table is mapped to its row class when it is first asked for.
class GameConfig {
public:
    explicit GameConfig(std::string cdnFolder) : cdnFolder(std::move(cdnFolder)) {}

    // Takes these tables in place of the newest cooked ones.
    void Use(JsonValue document);

    // By id, in the table's order; empty for an unknown table. Of two rows with one id the first counts, as in the client.
    template <class T> const Dictionary<std::string, Ptr<T>>& Rows(const std::string& table) {
        using Table = Dictionary<std::string, Ptr<T>>;
        const JsonValue& document = Document();
        std::any& cached = tables[{table, typeid(T)}];
        if (!cached.has_value()) {
            Table rows;
            for (const JsonValue& row : document[table].Items())
                if (const std::string& id = row["Id"].AsText(); !rows.Contains(id)) rows.Set(id, FromJsonValue<T>(row));
            cached = std::move(rows);
        }
        return *std::any_cast<Table>(&cached);
    }
    // These throw when there is no such row, or the setting is of another kind.
    template <class T> const T& Row(const std::string& table, const std::string& id) {
        const Ptr<T>* row = Rows<T>(table).Find(id);
        if (!row) Throw("The table " + table + " has no row " + id);
        return **row;
    }
    const std::string& Setting(const std::string& key);
    std::int64_t WholeSetting(const std::string& key);
    double RealSetting(const std::string& key);
    bool FlagSetting(const std::string& key);

    const JsonValue& Document();

private:
    std::string cdnFolder;
    std::shared_ptr<const JsonValue> document;
    std::map<std::pair<std::string, std::type_index>, std::any> tables;
};

}
