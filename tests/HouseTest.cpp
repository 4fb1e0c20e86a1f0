#include "tests/support/ProjectFolder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <unordered_set>

namespace {

namespace fs = std::filesystem;

bool StartsWithAny(std::string_view text, std::initializer_list<std::string_view> starts) {
    return std::ranges::any_of(starts, [&](std::string_view start) { return text.starts_with(start); });
}

bool IsRecordHeader(std::string_view header) {
    const auto endings = {"VO.h", "TO.h", "ServiceResponse.h", "Records.h", "Enum.h", "game/Corvane.h"};
    return std::ranges::any_of(endings, [&](std::string_view ending) { return header.ends_with(ending); });
}

// The folders from the lowest up. A file may include its own folder and lower ones. "game/" stands for the files that lie directly in it.
const std::vector<std::vector<std::string_view>> Floors = {{"game/"},
                                                           {"game/settings/"},
                                                           {"game/data/"},
                                                           {"game/casino/config/"},
                                                           {"game/analytics/"},
                                                           {"game/casino/"},
                                                           {"game/notifications/", "game/terms/", "game/firstuse/"},
                                                           {"game/profile/"},
                                                           {"game/hud/"},
                                                           {"game/slots/"},
                                                           {"game/lobby/"},
                                                           {"game/machines/"},
                                                           {"game/features/"},
                                                           {"game/cheats/", "game/gallery/"}};

struct Room {
    int floor = -1; // -1 for a folder that isn't in `Floors`
    std::string_view folder;
};

Room RoomOf(std::string_view file) {
    if (std::ranges::count(file, '/') == 1) return {0, "game/"};
    for (int floor = 1; floor < int(Floors.size()); ++floor)
        for (std::string_view folder : Floors[floor])
            if (file.starts_with(folder)) return {floor, folder};
    return {};
}

bool MayIncludeInGame(std::string_view file, std::string_view header) {
    const Room from = RoomOf(file), to = RoomOf(header);
    if (from.floor < 0 || to.floor < 0) return false;
    if (header.ends_with("Contract.h") || file == "game/CorvaneEngine.cpp") return true;
    if (file.ends_with("Contract.h")) return to.floor == 0 || IsRecordHeader(header);
    return to.floor < from.floor || to.folder == from.folder;
}

// The rules of the table in docs/architecture.md.
bool MayInclude(std::string_view file, std::string_view header) {
    const bool isOfBackend = file.ends_with(".backend.cpp") || file.ends_with(".backend.h");
    if (header.ends_with(".backend.h")) return isOfBackend;
    if (file.starts_with("backend/") || isOfBackend)
        return StartsWithAny(header, {"engine/core/", "engine/net/", "rules/", "backend/"}) || IsRecordHeader(header);
    if (file.starts_with("engine/")) return header.starts_with("engine/");
    if (file.starts_with("rules/")) return StartsWithAny(header, {"engine/core/", "rules/"});
    if (file.starts_with("framework/")) return StartsWithAny(header, {"engine/", "framework/"});
    if (file.starts_with("game/"))
        return header.starts_with("game/") ? MayIncludeInGame(file, header) : StartsWithAny(header, {"engine/", "rules/", "framework/"});
    return StartsWithAny(header, {"engine/", "rules/", "tools/"}) || IsRecordHeader(header);
}

// The name of the feature's folder; empty for a file outside game/features/.
std::string FeatureOf(std::string_view file) {
    constexpr std::string_view features = "game/features/";
    if (!file.starts_with(features)) return "";
    return std::string(file.substr(features.size(), file.find('/', features.size()) - features.size()));
}

// Calls `look(file, line)` for each line of the sources below `top`.
template <class Look> void ForEachLine(const char* top, Look look) {
    const fs::path root = Com::Velquor::ProjectFolder();
    for (const auto& entry : fs::recursive_directory_iterator(root / top)) {
        if (const auto kind = entry.path().extension(); kind != ".h" && kind != ".cpp" && kind != ".def") continue;
        const std::string file = entry.path().lexically_relative(root);
        std::ifstream in(entry.path());
        for (std::string line; std::getline(in, line);) look(file, line);
    }
}

template <class Look> void ForEachInclude(const char* top, Look look) {
    ForEachLine(top, [&](const std::string& file, const std::string& line) {
        if (line.starts_with("#include \"")) look(file, line.substr(10, line.find('"', 10) - 10));
    });
}

TEST(HouseTest, NoIncludePointsUpTheHouse) {
    int includes = 0;
    for (const char* top : {"engine", "rules", "framework", "game", "backend", "tools"})
        ForEachInclude(top, [&](const std::string& file, const std::string& header) {
            EXPECT_TRUE(MayInclude(file, header)) << file << " includes " << header;
            ++includes;
        });
    EXPECT_GT(includes, 0);
}

// A feature stands on another if it includes more of it than its contract, records and state.
TEST(HouseTest, NoFeaturesStandOnEachOtherInACircle) {
    // For each feature, the features on which it stands, and for each of these an include that shows it.
    std::map<std::string, std::map<std::string, std::string>> standsOn;
    ForEachInclude("game/features", [&](const std::string& file, const std::string& header) {
        const std::string from = FeatureOf(file), to = FeatureOf(header);
        const bool isOpen = header.ends_with("Contract.h") || header.ends_with("State.h") || IsRecordHeader(header);
        if (!to.empty() && to != from && !isOpen && file.find(".backend.") == std::string::npos)
            standsOn[from][to] = file + " includes " + header;
    });

    // Removes the features that stand on no other, again and again. Those that are left are in a circle, or stand on one.
    for (std::size_t removed = 1; removed > 0;) {
        removed = std::erase_if(standsOn, [](const auto& feature) { return feature.second.empty(); });
        for (auto& [feature, ground] : standsOn)
            removed += std::erase_if(ground, [&](const auto& other) { return !standsOn.contains(other.first); });
    }
    for (const auto& [feature, ground] : standsOn)
        for (const auto& [other, include] : ground) ADD_FAILURE() << include;
}

TEST(HouseTest, TheGameReadsASettingInOneWay) {
    ForEachLine("game", [](const std::string& file, const std::string& line) {
        for (const char* other : {"SettingsConfigController()->", "= CorvaneEngine::SettingsConfigController()", "Settings::Int(",
                                  "Settings::Float(", "Settings::Flag(", "Settings::Text("})
            EXPECT_EQ(line.find(other), std::string::npos) << file << " has " << other << "; see docs/architecture.md";
    });
}

// Machines are left out: they declare all settings that the configuration has for them, used or not.
TEST(HouseTest, EverySettingOutsideTheMachinesHasAReader) {
    const std::regex declaration(R"(SETTING(?:_AT)?\([\w:]+, (\w+)(?:, (\w+))?)");
    const auto isInWord = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
    std::map<std::string, std::vector<std::string>> settings; // for each setting's key: the key, and the name of the function that reads it
    std::unordered_set<std::string> words;
    for (const char* top : {"framework", "game", "backend"})
        ForEachLine(top, [&](const std::string& file, const std::string& line) {
            const auto end = std::ranges::search(line, std::string_view("// ")).begin();
            if (std::smatch found; line.find("SETTING") != std::string::npos) {
                const bool isDeclared = !line.starts_with('#') && std::regex_search(line.begin(), end, found, declaration);
                if (!isDeclared || file.starts_with("game/machines/")) return;
                const std::string getter = found[1], key = found[2].matched ? found[2].str() : getter;
                settings[key].insert(settings[key].end(), {getter, key});
                return;
            }
            for (auto at = std::find_if(line.begin(), end, isInWord); at != end; at = std::find_if(at, end, isInWord)) {
                const auto start = std::exchange(at, std::find_if_not(at, end, isInWord));
                words.emplace(start, at);
            }
        });
    // These two settings are declared although nothing reads them: the game has no legacy sockets, and no popup that introduces a season.
    for (const char* unused : {"UseLegacySockets", "SeasonFUEPopupAssetId"}) EXPECT_EQ(settings.erase(unused), 1) << unused;
    for (const auto& [key, names] : settings)
        EXPECT_TRUE(std::ranges::any_of(names, [&](const auto& name) { return words.contains(name); })) << key << " is never read";
}

}
