#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Json.h"
#include <any>
#include <map>
#include <memory>
#include <typeindex>

namespace Com::Velquor::Server {

// The cooked configuration that the client also reads. A table is read when it is first asked for.
class GameConfig {
public:
    explicit GameConfig(std::string cdnFolder) : cdnFolder(std::move(cdnFolder)) {}

    // Uses the tables in `json` instead of the newest cooked file.
    void Use(std::string json);
    const std::string& Text() { return Tables().json; }

    // The table's rows by id, in their order; empty for an unknown table. If two rows have the same id, the first counts, as in the client.
    template <class T> const Dictionary<std::string, Ptr<T>>& Rows(const std::string& table) {
        using Table = Dictionary<std::string, Ptr<T>>;
        std::any& cached = tables[{table, typeid(T)}];
        if (!cached.has_value()) {
            List<Ptr<T>> list;
            if (const std::string_view* json = Tables().byName.Find(table)) ReadJson(*json, &list, TypeOf<List<Ptr<T>>>());
            Table rows;
            for (const Ptr<T>& row : list)
                if (row && !rows.Contains(row->Id)) rows.Set(row->Id, row);
            cached = std::move(rows);
        }
        return *std::any_cast<Table>(&cached);
    }
    // The following functions throw if there is no such row, or if the setting is of another kind, such as a text in place of a number.
    template <class T> const T& Row(const std::string& table, const std::string& id) {
        const Ptr<T>* row = Rows<T>(table).Find(id);
        if (!row) Throw("The table " + table + " has no row " + id);
        return **row;
    }
    const std::string& Setting(const std::string& key);
    std::int64_t WholeSetting(const std::string& key);
    double RealSetting(const std::string& key);
    bool FlagSetting(const std::string& key);

private:
    struct Document {
        explicit Document(std::string json);

        const std::string json;
        const Dictionary<std::string, std::string_view> byName;
    };

    // The newest cooked configuration, unless `Use` has set another.
    const Document& Tables();
    static std::shared_ptr<const Document> Unpacked(const std::string& packed);

    std::string cdnFolder;
    std::shared_ptr<const Document> document;
    std::map<std::pair<std::string, std::type_index>, std::any> tables;
};

}
