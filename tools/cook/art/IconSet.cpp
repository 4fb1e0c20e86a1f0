#include "tools/cook/art/IconSet.h"

#include "engine/core/JsonValue.h"
#include "tools/cook/art/Formula.h"

#include <glib.h>

namespace Com::Velquor::Cook {

namespace {

// Whether the icon shows real money. Such icons aren't used, as the game's coins are worth none.
bool ShowsCurrencySign(std::string_view name) {
    return name.starts_with("money-") || name.ends_with("-banknote") || name.ends_with("-yen") || name == "bank" ||
           name == "heavy-dollar-sign" || name == "currency-exchange";
}

}

IconSet::IconSet(const std::filesystem::path& packages) : path(packages / "@iconify-json/fluent-emoji/icons.json") {}

IconSet::~IconSet() {
    if (file) g_mapped_file_unref(file);
}

// Finds where each icon and alias stands in the file. They are the entries that begin with two tabs. Looking for those is quicker than
// parsing 100 MB of JSON.
void IconSet::Index() {
    std::scoped_lock lock(mutex);
    if (file) return;
    file = g_mapped_file_new(path.c_str(), false, nullptr);
    if (!file) throw ArtError("the icon set is missing: run npm ci");
    std::string_view text(g_mapped_file_get_contents(file), g_mapped_file_get_length(file)), name;
    std::size_t opening = 0;
    for (std::size_t at = text.find('\n'); at != text.npos; at = text.find('\n', at + 1)) {
        std::string_view line = text.substr(at + 1);
        if (line.starts_with("\t\t\"")) {
            name = line.substr(3, line.find('"', 3) - 3);
            opening = text.find('{', at);
        } else if (line.starts_with("\t\t}")) {
            entries[name] = text.substr(opening, at + 4 - opening);
        }
    }
}

void IconSet::Require(const std::string& name) {
    if (ShowsCurrencySign(name)) throw ArtError("the icon \"" + name + "\" shows a currency sign");
    if (known.contains(name)) return;
    Index();
    if (entries.contains(name)) return;
    std::string similar;
    for (const auto& entry : entries)
        if (similar.size() < 120 && entry.first.find(name) != name.npos) similar.append(" ").append(entry.first);
    throw ArtError("unknown icon \"" + name + "\"" + (similar.empty() ? "" : ": there are" + similar));
}

std::string IconSet::Names() {
    Index();
    std::string names;
    for (const auto& entry : entries) names.append(entry.first) += '\n';
    return names;
}

void IconSet::Know(std::string_view names) {
    for (std::size_t end; (end = names.find('\n')) != names.npos; names.remove_prefix(end + 1)) known.emplace(names.substr(0, end));
}

std::string IconSet::Svg(const std::string& name) {
    Require(name);
    Index();
    const JsonValue entry = JsonValue::Parse(entries.at(name));
    std::string body = entry.Contains("parent") ? Svg(entry["parent"].AsText()) : entry["body"].AsText();
    if (entry.Contains("hFlip")) body = R"-(<g transform="matrix(-1 0 0 1 32 0)">)-" + body + "</g>";
    return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">)" + body + "</svg>";
}

}
