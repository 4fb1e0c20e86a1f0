/*
 * Runs the stages over the content and gathers what they make in one harvest. Stages that expand
 * go first, in generations, because the files they make may need cooking too. Then the bundle
 * files are read, and the remaining files are cooked in batches, one for each bundle and stage.
 * Workers add results at the same time, so the mutex guards the harvest's lists and the new files.
 * Their order is not fixed until `Harvest::Settle` sorts them.
 */
#include "tools/cook/run/MainKitchen.h"

#include "engine/core/files/Files.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "tools/cook/run/Project.h"

namespace Com::Velquor::Cook {

namespace {

constexpr std::string_view BundleEnding = ".bundle.jsonc";
// Ends the expansion if stages keep making files: in the 16th generation `AddSource` refuses new
// ones, so there is no 17th.
constexpr int MaxGenerations = 16;

bool IsBuiltIn(const std::string& folder) { return folder == "content" || folder.starts_with("content/"); }

// Whether other files may have the same name as this one, because nothing refers to a file of its kind by name.
bool MayShareItsName(const Source& source) {
    return source.name.ends_with(".rows.jsonc") || source.name.ends_with(".texts.jsonc") || source.id.find('/') != std::string::npos;
}

// Notes for each line of a generated file from which line of the content it was made, so that errors can name that one. If a value has no
// such line, the one of the object or list around it is taken.
void NotePlaces(const JsonValue& value, Place place, std::vector<Place>& places) {
    if (!value.File().empty()) place = {value.File(), value.Line()};
    // One place is noted for each line of the printed JSON, so this must match how `ToText(true)`
    // breaks lines. For {"a": 1, "b": [2]} there are six: the opening brace, "a", "b" with its
    // bracket, 2, and the two closing lines. An empty object or array has one line.
    places.push_back(place);
    if (value.Count() == 0) return;
    if (value.IsArray())
        for (const JsonValue& item : value.Items()) NotePlaces(item, place, places);
    else
        for (const JsonValue::Member& member : value.Members()) NotePlaces(member.value, place, places);
    places.push_back(place);
}

}

MainKitchen::MainKitchen(std::string cacheFolder, std::filesystem::path packages)
    : packages(std::move(packages)), cache(std::move(cacheFolder)) {
    for (const auto& stage : stages)
        for (const auto& ending : stage->Endings())
            if (!stagesByEnding.emplace(ending, stage.get()).second) throw std::logic_error("Two stages cook *" + ending);
}

Harvest& MainKitchen::CookAll(std::vector<Source> files) {
    newcomers = std::move(files);
    Expand();
    // Has to come after `Expand`, so that generated bundle files count, and before the batches,
    // because `BundleOf` looks up the folders that are noted here.
    for (const Source* source : Sources(BundleEnding)) CookReporting(*this, *source, [&] { PlanBundle(*source); });

    std::map<std::pair<std::string, Stage*>, std::vector<const Source*>> batches;
    for (const Source* source : Sources("")) {
        Stage* stage = StageOf(*source);
        if (!stage) Report(Fault(*source, 1, "no stage cooks files with this ending"));
        else if (!stage->Expands() && !source->name.ends_with(BundleEnding)) batches[{BundleOf(source->folder), stage}].push_back(source);
    }
    // Copied into a vector because the workers pick their job by index.
    const std::vector jobs(batches.begin(), batches.end());
    ForEach(jobs.size(), [&](std::size_t i) {
        const auto& job = jobs[i];
        CookReporting(*this, *job.second.front(), [&] { job.first.second->CookBundle(*this, job.first.first, job.second); });
    });
    return harvest;
}

std::vector<const Source*> MainKitchen::Admit() {
    // Threads add files in any order. Sorted by path, the same one of two files with the same name
    // is admitted in each run.
    std::ranges::sort(newcomers, {}, &Source::path);
    std::vector<const Source*> admitted;
    for (auto& newcomer : std::exchange(newcomers, {})) {
        if (const Source* first = FindSource(newcomer.name); first && !MayShareItsName(newcomer)) {
            Report(Fault(newcomer, 1, "there is a file of this name already: " + first->path));
            continue;
        }
        // Pointers to the sources are handed out from here on, so they must stay where they are
        // when more are added.
        const Source& source = sources.emplace_back(std::move(newcomer));
        // Keeps the first source if files share a name, so `FindSource` returns that one.
        sourcesByName.emplace(source.name, &source);
        admitted.push_back(&source);
    }
    return admitted;
}

void MainKitchen::Expand() {
    for (int generation = 1; !newcomers.empty(); ++generation) {
        const auto admitted = Admit();
        // Set before the workers start, as they read it without the lock.
        isExpanding = generation < MaxGenerations;
        ForEach(admitted.size(), [&](std::size_t i) {
            const Source& source = *admitted[i];
            if (Stage* stage = StageOf(source); stage && stage->Expands())
                CookReporting(*this, source, [&] { stage->CookFile(*this, source); });
        });
    }
    // From now on entries are accepted and new files are refused.
    isExpanding = false;
}

void MainKitchen::PlanBundle(const Source& source) {
    if (IsBuiltIn(source.folder) || source.id == BuiltIn) throw Fault(source, 1, "content/ is the built-in pack, and only that");
    // Bundle files are read in order of their paths, so the later one gets the fault.
    if (!bundlesByFolder.emplace(source.folder, source.id).second) throw Fault(source, 1, "a folder has one bundle file at most");

    BundlePlan& plan = harvest.bundles[source.id];
    const JsonValue json = source.Json();
    AllowKeys(json, {"storage", "loading", "destruction"});
    // Leaves the field as it is if the key is missing, so that the defaults of `BundlePlan` hold.
    const auto read = [&](std::string_view key, std::string& field, std::initializer_list<std::string_view> allowed) {
        const JsonValue* value = json.Find(key);
        if (!value) return;
        if (std::ranges::find(allowed, value->AsText()) == allowed.end())
            value->Fail(Format("\"{0}\" is one of {1}", key, Text::Join(allowed, ", ")));
        field = value->AsText();
    };
    read("loading", plan.loading, {"PreLoad", "LazyLoad", "OnDemand"});
    // A bundle with the storage "Bundled" is always loaded at the start. So one that is to be loaded later needs another storage.
    if (plan.loading != "PreLoad") plan.storage = "Local";
    // Read after the loading, so that the file's own word wins: "OnDemand" alone gives the storage
    // "Local", but together with "CDN" it gives "CDN".
    read("storage", plan.storage, {"Local", "Bundled", "CDN"});
    read("destruction", plan.destruction, {"Auto", "Manual", "Indestructible"});
}

std::string MainKitchen::BundleOf(const std::string& folder) const {
    if (IsBuiltIn(folder)) return BuiltIn;
    // The nearest folder with a bundle file decides, starting with the file's own. If there is
    // none, each folder is its own bundle: "machines/fruit" becomes "machines-fruit".
    for (std::filesystem::path above = folder; !above.empty(); above = above.parent_path())
        if (const auto named = bundlesByFolder.find(above); named != bundlesByFolder.end()) return named->second;
    return Text::Replace(folder, "/", "-");
}

// The stage that cooks the file. If several endings fit its name, the longest decides.
Stage* MainKitchen::StageOf(const Source& source) const {
    // Goes from the first dot to the last, so "a.rows.jsonc" is looked up as ".rows.jsonc" and
    // then as ".jsonc".
    for (auto point = source.name.find('.'); point != std::string::npos; point = source.name.find('.', point + 1))
        if (const auto found = stagesByEnding.find(source.name.substr(point)); found != stagesByEnding.end()) return found->second;
    return nullptr;
}

void MainKitchen::AddEntry(const Source& from, int line, std::string_view kind, std::string_view id, Bytes bytes) {
    // An entry needs its bundle at once, but the bundle files are read after the expansion.
    if (isExpanding) throw Fault(from, line, "a stage that expands gives files, rows and texts, but no entries");
    const std::scoped_lock lock(mutex);
    harvest.entries.push_back({{&from, line}, BundleOf(from.folder), std::string(kind), std::string(id), std::move(bytes)});
}

void MainKitchen::AddRow(const Source& from, int line, std::string_view table, JsonValue row) {
    const std::scoped_lock lock(mutex);
    harvest.rows.push_back({{&from, line}, std::string(table), std::move(row)});
}

void MainKitchen::AddText(const Source& from, int line, std::string_view key, std::string_view text, std::string_view sheet) {
    const std::scoped_lock lock(mutex);
    harvest.texts.push_back({{&from, line}, std::string(sheet), std::string(key), std::string(text)});
}

void MainKitchen::AddSource(const Source& from, std::string_view name, const JsonValue& content) {
    if (!isExpanding)
        throw Fault(from, 1, Format("\"{0}\" comes too late: from a stage that does not expand, or from one that never ends", name));
    if (!Files::IsSafeName(name)) throw Fault(from, 1, Format("\"{0}\" is no file name", name));
    // A text becomes the file as it is. Other values are printed over several lines, which
    // `NotePlaces` counts on.
    Source source = Project::SourceIn(from.folder, std::string(name), content.IsText() ? content.AsText() : content.ToText(true));
    if (!content.IsText()) NotePlaces(content, {}, source.places);
    // The "#" marks a generated file, and `AsWritten` recognises it by that.
    source.path = from.path + "#" + source.name;
    const std::scoped_lock lock(mutex);
    newcomers.push_back(std::move(source));
}

void MainKitchen::Report(const Fault& fault) {
    const std::scoped_lock lock(mutex);
    harvest.faults.insert(fault.what());
}

std::string MainKitchen::AsWritten(const std::string& fault) const {
    const std::size_t pathEnd = fault.find(':'), lineEnd = fault.find(':', pathEnd + 1);
    if (lineEnd == fault.npos || fault.find('#') > pathEnd) return fault;
    const auto source = std::ranges::find(sources, fault.substr(0, pathEnd), &Source::path);
    // Lines count from 1 and places from 0. A line that is no number gives -1, which the next
    // check turns away.
    const int index = Parse::Int(fault.substr(pathEnd + 1, lineEnd - pathEnd - 1)).value_or(0) - 1;
    if (source == sources.end() || index < 0 || index >= std::ssize(source->places) || source->places[index].file.empty()) return fault;
    const Place& place = source->places[index];
    // The place may be in a generated file itself, so this goes on until it reaches one that
    // isn't.
    return AsWritten(Format("{0}:{1}{2}", place.file, place.line, fault.substr(lineEnd)));
}

const Source* MainKitchen::FindSource(std::string_view name) const {
    const auto found = sourcesByName.find(name);
    return found == sourcesByName.end() ? nullptr : found->second;
}

std::vector<const Source*> MainKitchen::Sources(std::string_view ending) const {
    std::vector<const Source*> found;
    for (const auto& source : sources)
        if (source.name.ends_with(ending)) found.push_back(&source);
    // The sources are stored by generation, so they are sorted here to give callers one order by
    // path.
    std::ranges::sort(found, {}, &Source::path);
    return found;
}

// Whether the game loads the bundle at its start. A bundle without a *.bundle.jsonc file is one of those.
bool MainKitchen::IsLoadedAtStart(const std::string& bundle) const {
    const auto planned = harvest.bundles.find(bundle);
    // Compares with a fresh plan's storage, so the default is written in one place.
    return planned == harvest.bundles.end() || planned->second.storage == BundlePlan().storage;
}

Bytes MainKitchen::Cached(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) {
    // The key must contain whatever affects the result, because `make` isn't called if there is a
    // result under that key.
    return cache.Get(key, make);
}

void MainKitchen::ForEach(std::size_t count, const std::function<void(std::size_t)>& work) {
    workers.ForEach(count, [&](std::size_t i) {
        // An exception becomes a fault, so that the other items are still cooked and their faults
        // are found in the same run.
        try {
            work(i);
        } catch (const std::exception& error) {
            const std::scoped_lock lock(mutex);
            harvest.faults.insert(error.what());
        }
    });
}

}
