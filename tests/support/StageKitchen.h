/*
 * Stands in for the full cook, so that a stage can be tested without a bundle on disk. A test
 * fills `files` and calls `Run`, which turns them into sources and hands each matching stage the
 * ones it claims. The stage calls back through the overrides, which store entries, rows and faults
 * in public members for the test to check. Subclasses override the callbacks to keep more.
 */
#pragma once
#include "tests/support/ProjectFolder.h"
#include "tools/cook/Stage.h"

#include <algorithm>
#include <map>

namespace Com::Velquor::Cook {

// Runs one stage of the cook on files given as text, in one thread, and keeps the results.
class StageKitchen : public Kitchen {
public:
    std::map<std::string, std::string> files;   // by name
    std::map<std::string, std::string> entries; // what goes into the bundle, by "<kind> <id>"
    std::map<std::string, JsonValue> rows;      // by id
    std::string faults;
    std::vector<std::string> made; // what had to be made, as it was not in the cache
    bool isLoadedAtStart = false;

    // Runs the stage for files with this ending. Clears the results of earlier runs, but not the cache.
    void Run(const std::string& ending) {
        // Pointers that `FindSource` or `Sources` gave out point into `sources`, so they end with
        // the next run.
        sources.clear(), entries.clear(), rows.clear(), faults.clear(), made.clear();
        // The fourth value is the name up to its first dot: "plain.machine.jsonc" gives "plain". A
        // name without a dot is taken whole.
        for (const auto& [name, bytes] : files) sources.push_back({name, "", name, name.substr(0, name.find('.')), bytes});
        // The ending only selects the stage. The stage then gets the files for all of its endings,
        // not just for this one.
        for (const auto& stage : Stage::CreateAll())
            if (std::ranges::count(stage->Endings(), ending)) stage->CookBundle(*this, "test", ClaimedBy(*stage));
    }

    void AddEntry(const Source&, int, std::string_view kind, std::string_view id, Bytes bytes) override {
        entries[std::string(kind) + " " + std::string(id)] = std::string(bytes);
    }
    // The table is ignored here, so of two rows with the same id the later one stays, even if they
    // belong to different tables.
    void AddRow(const Source&, int, std::string_view, JsonValue row) override { rows[row["Id"].AsText()] = row; }
    void AddText(const Source&, int, std::string_view, std::string_view, std::string_view) override {}
    void AddSource(const Source&, std::string_view, const JsonValue&) override {}
    // Faults are collected rather than thrown, one after the other, so a test can compare the
    // whole text.
    void Report(const Fault& fault) override { faults += fault.what() + std::string("\n"); }

    const Source* FindSource(std::string_view name) const override {
        auto found = std::ranges::find(sources, name, &Source::name);
        return found == sources.end() ? nullptr : &*found;
    }
    std::vector<const Source*> Sources(std::string_view ending) const override {
        std::vector<const Source*> found;
        for (const Source& source : sources)
            if (source.name.ends_with(ending)) found.push_back(&source);
        return found;
    }
    const std::filesystem::path& Packages() const override { return packages; }
    bool IsLoadedAtStart(const std::string&) const override { return isLoadedAtStart; }

    Bytes Cached(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) override {
        // All parts of the key count: a change in any of them makes the result anew.
        std::vector<std::string> whole(key.begin(), key.end());
        if (!cache.contains(whole)) {
            // If `make` throws, nothing is stored or noted in `made`, and the next call with this
            // key tries again.
            cache.emplace(whole, make());
            // Notes only the first word of the key's first part: "atlas 3" would be noted as
            // "atlas".
            made.push_back(whole[0].substr(0, whole[0].find(' ')));
        }
        return cache.at(whole);
    }
    void ForEach(std::size_t count, const std::function<void(std::size_t)>& work) override {
        for (std::size_t i = 0; i < count; ++i) {
            // A fault ends only its own piece of work, and the rest still runs. Other exceptions
            // pass through to the test.
            try {
                work(i);
            } catch (const Fault& fault) {
                Report(fault);
            }
        }
    }

private:
    std::vector<const Source*> ClaimedBy(const Stage& stage) const {
        std::vector<const Source*> claimed = Sources("");
        // Drops the files that match none of the stage's endings. The others keep their order,
        // which is by name, as `files` is a sorted map.
        std::erase_if(claimed, [&](const Source* source) {
            return std::ranges::none_of(stage.Endings(), [&](const std::string& ending) { return source->name.ends_with(ending); });
        });
        return claimed;
    }

    std::vector<Source> sources;
    // Outlives each `Run`, so after a second run `made` shows what a change of the files caused to
    // be made again.
    std::map<std::vector<std::string>, std::string> cache;
    std::filesystem::path packages = ProjectFolder() + "/node_modules";
};

}
