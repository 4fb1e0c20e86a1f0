#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>

struct _GMappedFile;

namespace Com::Velquor::Cook {

// The coloured vector icons by name. Their file has 100 MB, so it is mapped and only the entries that are asked for get parsed.
class IconSet {
public:
    explicit IconSet(const std::filesystem::path& packages);
    ~IconSet();

    // A whole SVG document, 32 units square.
    std::string Svg(const std::string& name);
    // Throws for an unknown name and offers names that contain it.
    void Require(const std::string& name);

    // `Names` answers all names, a line for each. An icon set that gets them by `Know` need not look through the file.
    std::string Names();
    void Know(std::string_view names);

private:
    void Index();

    std::filesystem::path path;
    std::mutex mutex;
    _GMappedFile* file = nullptr;
    std::map<std::string_view, std::string_view> entries;
    std::set<std::string, std::less<>> known;
};

}
