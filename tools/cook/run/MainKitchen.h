#pragma once
#include "tools/cook/run/ContentCache.h"
#include "tools/cook/run/Harvest.h"
#include "tools/cook/run/Workers.h"

#include <deque>
#include <mutex>

namespace Com::Velquor::Cook {

// Gives each content file to the stage that can cook it (see Stage.h), and collects what the stages make.
class MainKitchen final : public Kitchen {
public:
    MainKitchen(std::string cacheFolder, std::filesystem::path packages);

    // Cooks the files. The result refers to them, so it is valid only for as long as this object.
    Harvest& CookAll(std::vector<Source> files);
    const ContentCache& Cache() const { return cache; }
    // The text of a fault for the author of the content. If the fault is in a generated file, names the place in the content from which
    // that line comes.
    std::string AsWritten(const std::string& fault) const;

    void AddEntry(const Source& from, int line, std::string_view kind, std::string_view id, Bytes bytes) override;
    void AddRow(const Source& from, int line, std::string_view table, JsonValue row) override;
    void AddText(const Source& from, int line, std::string_view key, std::string_view text, std::string_view sheet) override;
    void AddSource(const Source& from, std::string_view name, const JsonValue& content) override;
    void Report(const Fault& fault) override;
    const Source* FindSource(std::string_view name) const override;
    std::vector<const Source*> Sources(std::string_view ending) const override;
    const std::filesystem::path& Packages() const override { return packages; }
    bool IsLoadedAtStart(const std::string& bundle) const override;
    Bytes Cached(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) override;
    void ForEach(std::size_t count, const std::function<void(std::size_t)>& work) override;

private:
    // Moves the files in `newcomers` to `sources`, and returns them. Reports a file whose name is already taken.
    std::vector<const Source*> Admit();
    void Expand();
    void PlanBundle(const Source& source);
    std::string BundleOf(const std::string& folder) const;
    Stage* StageOf(const Source& source) const;

    std::filesystem::path packages;
    ContentCache cache;
    Workers workers;
    std::vector<std::unique_ptr<Stage>> stages = Stage::CreateAll();
    std::map<std::string, Stage*> stagesByEnding;

    // These members don't change while stages run in parallel, so any thread may read them.
    std::deque<Source> sources;
    std::map<std::string_view, const Source*> sourcesByName;
    std::map<std::string, std::string> bundlesByFolder;
    bool isExpanding = true;

    std::mutex mutex;
    std::vector<Source> newcomers;
    Harvest harvest;
};

}
