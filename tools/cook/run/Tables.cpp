#include "tools/cook/run/Tables.h"

#include "engine/assets/DefaultRows.h"
#include "engine/core/Json.h"
#include "engine/core/RowTable.h"
#include "engine/core/text/Format.h"
#include "engine/platform/Device.h"
#include "tools/cook/run/Harvest.h"

namespace Com::Velquor::Cook {

namespace {

constexpr const char* ConfigVersionKey = "ConfigVersion";
constexpr const char* TextsVersionKey = "LocalizationVersion";
constexpr const char* BundleCacheId = "Default"; // on the player's device; all bundles share it

// The kinds of asset, each with the table in which its assets are listed. If assets of several kinds have the same id in one table, the id
// stands for the kind that comes first here.
struct AssetKind {
    std::string_view kind, table, assetType;
};
constexpr AssetKind AssetKinds[] = {
    {"template", "AssetsManifest", "SceneObject"},
    {"sprite", "AssetsManifest", "Sprite"},
    {"material", "AssetsManifest", "Material"},
    {"style", "AssetsManifest", "Material"},
    {"texture", "AssetsManifest", "Texture2d"},
    {"text", "AssetsManifest", "Text"},
    {"sound", "AudioManifest", ""},
    {"atlas", "SpriteAtlasManifest", ""},
};

// Makes the row with the first version number of the configuration or of the texts, whichever `key` names. The number is just above the
// app's own version, as the client refuses a lower one.
JsonValue FirstVersion(const char* key) { return JsonValue::Object({{"Id", key}, {"Value", DeviceFacts().appVersion + ".1"}}); }

std::string ValueIn(const JsonValue& rows, std::string_view id) {
    return rows.Items().Find([&](const JsonValue& row) { return row["Id"].AsText() == id; })["Value"].AsText();
}

class ConfigBuilder {
public:
    explicit ConfigBuilder(Harvest& harvest) : harvest(harvest) {}

    JsonValue Build() {
        for (auto& row : harvest.rows) AddContentRow(row);
        for (const auto& kind : AssetKinds)
            for (const auto& entry : harvest.entries)
                if (entry.kind == kind.kind) AddAssetRow(kind, entry);
        for (const auto& [id, plan] : harvest.bundles) AddBundleRow(id, plan);
        Add("AssetBundleCache",
            JsonValue::Object(
                {{"Id", BundleCacheId}, {"Path", "bundle_caches/Default"}, {"ExpireDelayInDays", 90}, {"MaxSizeInMB", 1024}}));

        Add("Settings", FirstVersion(ConfigVersionKey));
        for (const auto& defaults : DefaultRows::All())
            for (auto& row : defaults.make()) Add(defaults.table, std::move(row));

        JsonValue config = JsonValue::Object();
        for (auto& [name, table] : tables) config.Set(name, std::move(table.rows));
        return config;
    }

private:
    struct Table {
        JsonValue rows = JsonValue::Array();
        std::set<std::string> ids;
    };

    // Adds a row, unless the table already has one of that id: the rows that authors have written come first, and replace those that the
    // cook would make.
    void Add(std::string_view name, JsonValue row) {
        Table& table = tables[std::string(name)];
        if (table.ids.insert(row["Id"].AsText()).second) table.rows.Add(std::move(row));
    }

    void AddContentRow(Row& row) {
        try {
            const RowTable* table = RowTable::Find(row.table);
            if (!table) return harvest.Blame(row, Format("no feature declares the table \"{0}\"", row.table));
            Keeper record;
            ReadJsonValue(row.fields, table->rowType.make(record), table->rowType, {.isStrict = true});
            if (std::ranges::count(AssetKinds, row.table, &AssetKind::table) > 0) AddDescribedAsset(row);
            else Add(row.table, row.fields);
        } catch (const JsonError& error) {
            if (error.place.empty()) harvest.Blame(row, error.problem);
            else harvest.faults.insert(error.what());
        }
    }

    // Adds a row that an author has written for an asset, for instance to give it a second id. The columns that the row lacks are filled
    // in.
    void AddDescribedAsset(const Row& row) {
        const JsonValue &path = row.fields[row.fields.Contains("Path") ? "Path" : "Id"], &type = row.fields["AssetType"];
        for (const auto& kind : AssetKinds) {
            if (kind.table != row.table || (type.IsText() && type.AsText() != kind.assetType)) continue;
            if (const Entry* entry = harvest.Find(kind.kind, path.AsText())) return AddAssetRow(kind, *entry, row.fields, row);
        }
        harvest.Blame(row, Format("there is nothing named \"{0}\" that a row of {1} could stand for", path.AsText(), row.table));
    }

    void AddAssetRow(const AssetKind& kind, const Entry& entry) {
        AddAssetRow(kind, entry, JsonValue::Object({{"Id", entry.id.substr(entry.id.rfind('/') + 1)}}), entry);
    }

    void AddAssetRow(const AssetKind& kind, const Entry& entry, const JsonValue& given, const Origin& origin) {
        // An id must not be in two of the three tables of assets: the service looks it up in all of them, and would find only one row.
        const std::string& id = given["Id"].AsText();
        const auto& [table, first] = assetIds.try_emplace(id, kind.table, origin).first->second;
        if (table != kind.table)
            return harvest.Blame(origin, Format("the {0} \"{1}\" has the id of an asset at {2}", kind.kind, id, first.Place()));

        const bool isBuiltIn = entry.bundle == BuiltIn;
        JsonValue row = JsonValue::Object({{"Id", id},
                                           {"Path", entry.id},
                                           {"StorageType", isBuiltIn ? "Local" : "Bundled"},
                                           {"BundleId", isBuiltIn ? "" : entry.bundle},
                                           {"AssetExtension", "." + entry.kind}});
        if (!isBuiltIn && harvest.bundles[entry.bundle].storage == "CDN") row.Set("StorageType", "CDN");
        if (kind.kind == "sound") row.Merge(JsonValue::Object({{"Channel", "SFX"}, {"Volume", 1}}));
        else if (kind.kind == "atlas") row.Set("LoadingType", "BundleOrRequested");
        else row.Set("AssetType", kind.assetType);
        row.Merge(given);
        Add(kind.table, std::move(row));
    }

    void AddBundleRow(const std::string& id, const BundlePlan& plan) {
        Add("AssetsBundles", JsonValue::Object({{"Id", id},
                                                {"StorageType", plan.storage},
                                                {"LoadingType", plan.loading},
                                                {"DestructionType", plan.destruction},
                                                {"LoadPriority", "Mid"},
                                                {"UnloadAllAssetsOnDestroy", true},
                                                {"CacheId", BundleCacheId}}));
    }

    Harvest& harvest;
    std::map<std::string, Table> tables;
    std::map<std::string, std::pair<std::string_view, Origin>> assetIds;
};

}

JsonValue BuildConfig(Harvest& harvest) { return ConfigBuilder(harvest).Build(); }

JsonValue BuildTexts(const Harvest& harvest) {
    JsonValue sheets = JsonValue::Object({{"Strings", JsonValue::Array()}});
    for (const auto& text : harvest.texts) sheets.Ensure(text.sheet).Add(JsonValue::Object({{"Id", text.key}, {"Value", text.text}}));
    if (std::ranges::count(harvest.texts, TextsVersionKey, &LocalizedText::key) == 0)
        sheets.Ensure("Strings").Add(FirstVersion(TextsVersionKey));
    return sheets;
}

std::string ConfigVersionOf(const JsonValue& config) { return ValueIn(config["Settings"], ConfigVersionKey); }
std::string TextsVersionOf(const JsonValue& texts) { return ValueIn(texts["Strings"], TextsVersionKey); }

}
