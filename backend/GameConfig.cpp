#include "backend/GameConfig.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Parse.h"
#include "framework/core/config/ConfigRecords.h"
#include <cstring>

namespace Com::Velquor::Server {
namespace {

template <class T> T Expect(const std::optional<T>& value, const std::string& key) {
    if (!value) Throw("The setting " + key + " is of another kind");
    return *value;
}

}

void GameConfig::Use(JsonValue newDocument) {
    document = std::move(newDocument);
    tables.clear();
}

const JsonValue& GameConfig::Document() {
    if (!document.IsNull()) return document;
    const std::string folder = cdnFolder + "/ClientConfigs";
    std::string newest;
    for (const std::string& name : Files::FilesIn(folder))
        if (name.starts_with("game_config_") && strverscmp(name.c_str(), newest.c_str()) > 0) newest = name;
    const auto bytes = newest.empty() ? std::nullopt : Files::Read(Files::Combine(folder, newest));
    if (!bytes) Throw("There is no cooked configuration in " + folder);
    return document = JsonValue::Parse(Gzip::Decompress(*bytes));
}

const std::string& GameConfig::Setting(const std::string& key) { return Row<Pelmont::SettingVO>("Settings", key).Value; }

std::int64_t GameConfig::WholeSetting(const std::string& key) { return Expect(Parse::Long(Setting(key)), key); }

double GameConfig::RealSetting(const std::string& key) { return Expect(Parse::Double(Setting(key)), key); }

bool GameConfig::FlagSetting(const std::string& key) { return Expect(Parse::Bool(Setting(key)), key); }

}
