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

    // The icon as a whole SVG document, 32 units wide and high.
    std::string Svg(const std::string& name);
    // Throws if there is no such icon. The message lists icons whose names contain this one.
    void Require(const std::string& name);

    // `Names` returns the names of all icons, a line for each. Store them and give them to `Know` in a later run, which then needn't search
    // the large file for them.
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
