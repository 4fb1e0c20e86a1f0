/*
 * Lists the files that the cook works on, and loads them on request. The constructor walks four
 * folders below the root and, if a packages folder is given, adds fonts from it. The list is then
 * fixed: both the fingerprint and the loading go through it, so only a new Project notices an
 * added file.
 */
#include "tools/cook/run/Project.h"

#include "engine/assets/Hash128.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "tools/cook/art/Fonts.h"

namespace Com::Velquor::Cook {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view PathRoot = "content/builtin/";

// Whether a file of this name is content, and not code, a document, or something that an editor or a merge has left behind.
bool IsContent(std::string_view name) {
    static constexpr std::string_view others[] = {".h", ".cpp", ".inc", ".def", ".md", ".play", "~", ".orig", ".rej"};
    return !name.starts_with('.') && std::ranges::none_of(others, [&](auto ending) { return name.ends_with(ending); });
}

// A missing file doesn't throw, but gets fixed fallback values for size and time, so its appearing
// or vanishing changes the stamp.
std::string StampOf(const fs::path& file) {
    std::error_code missing;
    return Format("{0} {1} {2}\n", file.string(), fs::file_size(file, missing),
                  fs::last_write_time(file, missing).time_since_epoch().count());
}

}

Project::Project(const fs::path& root, const fs::path& packages) : packages(packages) {
    if (!fs::is_directory(root / "content")) throw std::runtime_error("There is no folder \"content\" in " + root.string());
    for (const char* folder : {"content", "engine", "framework", "game"}) AddFolder(root, folder);
    if (!packages.empty()) AddFonts();
}

Source Project::SourceIn(const std::string& folder, const std::string& name, std::string bytes) {
    const std::string path = folder + "/" + name;
    // The id ends at the name's first dot. Below PathRoot it keeps the subfolders:
    // "content/builtin/ui/gold.style.json" gives "ui/gold", but "game/shop/gold.style.json" just
    // "gold".
    const std::size_t idStart = path.starts_with(PathRoot) ? PathRoot.size() : folder.size() + 1;
    // Starts after the folder, as a folder's name may contain a dot too. Without any dot, the id
    // runs to the end.
    const std::size_t idEnd = path.find('.', folder.size());
    return {path, folder, name, path.substr(idStart, idEnd - idStart), std::move(bytes)};
}

void Project::AddFolder(const fs::path& root, const std::string& folder) {
    for (const auto& name : Files::FilesIn(root / folder))
        if (IsContent(name)) files.push_back({root / folder / name, SourceIn(folder, name)});
    for (const auto& name : Files::FoldersIn(root / folder)) AddFolder(root, folder + "/" + name);
}

void Project::AddFonts() {
    const auto add = [&](const Typeface& font, std::string_view id) {
        // The font is read from the packages, but poses as a file directly in "content", so its id
        // is the given one.
        files.push_back({packages / font.File(), SourceIn("content", Format("{0}.woff2", id))});
    };
    for (const Typeface& font : Fonts)
        if (font.name != "text" && font.messages.empty()) add(font, font.package);
    // Adds five weights, "baloo-2-400" to "baloo-2-800".
    for (int weight = 400; weight <= 800; weight += 100) add({"text", "baloo-2", weight}, Format("baloo-2-{0}", weight));
}

std::string Project::ProgramStamp() { return StampOf("/proc/self/exe"); }

std::string Project::Fingerprint() const {
    std::string stamps = ProgramStamp() + StampOf(packages / ".package-lock.json");
    for (const auto& file : files) stamps += StampOf(file.location);
    return Hash128::Of(stamps).ToString();
}

std::vector<Source> Project::Read() const {
    std::vector<Source> sources;
    for (const auto& [location, source] : files) {
        auto bytes = Files::Read(location);
        if (!bytes) throw std::runtime_error("Cannot read " + location.string());
        // Fills a copy, so that the list itself never holds the bytes.
        sources.emplace_back(source).bytes = std::move(*bytes);
    }
    return sources;
}

}
