#include "tests/support/ProjectFolder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

bool StartsWithAny(std::string_view text, std::initializer_list<std::string_view> starts) {
    return std::ranges::any_of(starts, [&](std::string_view start) { return text.starts_with(start); });
}

bool IsRecordHeader(std::string_view header) {
    const auto endings = {"VO.h", "TO.h", "ServiceResponse.h", "Records.h", "Enum.h", "game/Corvane.h"};
    return std::ranges::any_of(endings, [&](std::string_view ending) { return header.ends_with(ending); });
}

// The table in docs/architecture.md.
bool MayInclude(std::string_view file, std::string_view header) {
    const bool isShare = file.ends_with(".backend.cpp") || file.ends_with(".backend.h");
    if (header.ends_with(".backend.h")) return isShare;
    if (file.starts_with("backend/") || isShare)
        return StartsWithAny(header, {"engine/core/", "engine/net/", "rules/", "backend/"}) || IsRecordHeader(header);
    if (file.starts_with("engine/")) return header.starts_with("engine/");
    if (file.starts_with("rules/")) return StartsWithAny(header, {"engine/core/", "rules/"});
    if (file.starts_with("framework/")) return StartsWithAny(header, {"engine/", "framework/"});
    if (file.starts_with("game/")) return StartsWithAny(header, {"engine/", "rules/", "framework/", "game/"});
    return StartsWithAny(header, {"engine/", "rules/", "tools/"}) || IsRecordHeader(header);
}

TEST(HouseTest, NoIncludePointsUpTheHouse) {
    const fs::path root = Com::Velquor::ProjectFolder();
    int includes = 0;
    for (const char* top : {"engine", "rules", "framework", "game", "backend", "tools"})
        for (const auto& entry : fs::recursive_directory_iterator(root / top)) {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
            const std::string file = entry.path().lexically_relative(root);
            std::ifstream in(entry.path());
            for (std::string line; std::getline(in, line);) {
                if (!line.starts_with("#include \"")) continue;
                const std::string header = line.substr(10, line.find('"', 10) - 10);
                EXPECT_TRUE(MayInclude(file, header)) << file << " includes " << header;
                ++includes;
            }
        }
    EXPECT_GT(includes, 0);
}

}
