#include "backend/GameConfig.h"
#include "engine/core/JsonScanner.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Parse.h"
#include "framework/core/config/ConfigRecords.h"
#include <cstring>
#include <mutex>

namespace Com::Velquor::Server {
namespace {

template <class T> T Expect(const std::optional<T>& value, const std::string& key) {
    if (!value) Throw("The setting " + key + " is of another kind");
    return *value;
}

}

GameConfig::Document::Document(std::string json) : json(std::move(json)), byName(SplitJson(this->json)) {}

void GameConfig::Use(std::string json) {
    document = std::make_shared<const Document>(std::move(json));
    tables.clear();
}

// Keeps the latest unpacked file, as a test process starts many backends that read the same one.
std::shared_ptr<const GameConfig::Document> GameConfig::Unpacked(const std::string& packed) {
    static std::mutex mutex;
    static std::string lastPacked;
    static std::shared_ptr<const Document> last;
    const std::lock_guard lock(mutex);
    if (!last || packed != lastPacked) {
        last = std::make_shared<const Document>(Gzip::Decompress(packed));
        lastPacked = packed;
    }
    return last;
}

const GameConfig::Document& GameConfig::Tables() {
    if (document) return *document;
    const std::string folder = cdnFolder + "/ClientConfigs";
    std::string newest;
    for (const std::string& name : Files::FilesIn(folder))
        if (name.starts_with("game_config_") && strverscmp(name.c_str(), newest.c_str()) > 0) newest = name;
    const auto bytes = newest.empty() ? std::nullopt : Files::Read(Files::Combine(folder, newest));
    if (!bytes) Throw("There is no cooked configuration in " + folder);
    document = Unpacked(*bytes);
    return *document;
}

const std::string& GameConfig::Setting(const std::string& key) { return Row<Pelmont::SettingVO>("Settings", key).Value; }

std::int64_t GameConfig::WholeSetting(const std::string& key) { return Expect(Parse::Long(Setting(key)), key); }

double GameConfig::RealSetting(const std::string& key) { return Expect(Parse::Double(Setting(key)), key); }

bool GameConfig::FlagSetting(const std::string& key) { return Expect(Parse::Bool(Setting(key)), key); }

}
