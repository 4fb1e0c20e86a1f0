#pragma once
#include "tools/cook/Stage.h"

#include <map>
#include <set>

namespace Com::Velquor::Cook {

constexpr const char* BuiltIn = "builtin";

// The place in the content that something comes from.
struct Origin {
    const Source* source = nullptr;
    int line = 1;

    std::string Place() const { return source->path + ":" + std::to_string(line); }
};

struct Entry : Origin {
    std::string bundle, kind, id;
    Bytes bytes;
};

struct Row : Origin {
    std::string table;
    JsonValue fields;
};

struct LocalizedText : Origin {
    std::string sheet, key, text;
};

// How the game loads, keeps and frees a bundle: the values of its row in the configuration. A "*.bundle.jsonc" file changes them.
struct BundlePlan {
    std::string storage = "Bundled", loading = "PreLoad", destruction = "Manual";
    std::set<std::string> needs;
};

// All that the cook's stages have made of the content: entries, rows and texts, and the faults that they have found.
struct Harvest {
    // Orders everything by file and line. If two entries, rows or texts have the same name, reports the second as a fault and drops it.
    void Settle();
    // Finds the entry with this kind and id, or returns null. Call it only after `Settle`.
    const Entry* Find(std::string_view kind, std::string_view id) const;
    void Blame(const Origin& origin, std::string_view message) { faults.insert(Fault(*origin.source, origin.line, message).what()); }
    // Reports the fault at the place of `where`, which may be in another file.
    void Blame(const Origin& origin, const JsonValue& where, const std::string& message) {
        if (where.File().empty()) Blame(origin, message);
        else faults.insert(JsonError(where.Place(), message).what());
    }

    std::vector<Entry> entries;
    std::vector<Row> rows;
    std::vector<LocalizedText> texts;
    std::map<std::string, BundlePlan> bundles; // all except the built-in pack
    std::set<std::string> faults;

private:
    std::map<std::pair<std::string_view, std::string_view>, const Entry*> entriesByKey;
};

}
