/*
 * Writes a harvest as the files that the game and the backend read, and keeps the cooked folder in
 * step with it. `Deliver` groups the entries by bundle, and writes bundles, configuration, texts,
 * environment and server files before the built-in pack and the index, which need results of the
 * earlier steps. `OutputFolder` notes each path that it is given, also if the file on disk can
 * stay. `Finish` has to come after the last write, because it deletes the last run's files that
 * were not noted, and then records the new fingerprint.
 */
#include "tools/cook/run/Delivery.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/assets/Hash128.h"
#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "tools/cook/run/ContentCache.h"
#include "tools/cook/run/Harvest.h"
#include "tools/cook/run/Tables.h"

#include <future>

namespace Com::Velquor::Cook {

namespace {

constexpr const char* RecordFile = "last-run.txt";
// Entries of this kind are written into the folder "server", which only the backend reads.
constexpr std::string_view ServerKind = "server";
// The backend's address in the environment file that comes with the app. The client uses that file if it can't download one.
constexpr const char* LocalBackend = "http://127.0.0.1:8080/";

std::string OnCdn(std::string_view path) { return Files::Combine(CookedContent::CdnSubfolder, path); }
std::string InApp(std::string_view path) { return Files::Combine(CookedContent::StreamingSubfolder, path); }

using EntriesByBundle = std::map<std::string_view, std::vector<const Entry*>>;

std::vector<Bundle::Entry> ContentOf(const std::vector<const Entry*>& entries) {
    std::vector<Bundle::Entry> content;
    for (const Entry* entry : entries) content.push_back({entry->kind, entry->id, entry->bytes});
    return content;
}

// Writes the bundles and returns their manifest. If an earlier run has already written a bundle with the same content, that file is kept.
std::string DeliverBundles(const Harvest& harvest, EntriesByBundle& entriesOf, ContentCache& cache, CookedIndex& index, OutputFolder& out) {
    const std::string platform = DeviceFacts().platform;
    JsonValue manifest = JsonValue::Array();
    for (const auto& [id, plan] : harvest.bundles) {
        const std::vector<std::string> needs(plan.needs.begin(), plan.needs.end());
        std::string file, stamps = Text::Join(needs, " ");
        // The stamps stand for what goes into the bundle, so that it can be looked up in the cache
        // without being packed.
        for (const Entry* entry : entriesOf[id]) stamps += Format("\n{0} {1} {2}", entry->kind, entry->id, entry->bytes.Stamp());
        // Packs the bundle at the first call and keeps the result for the later ones. If the
        // cached row and the files are there already, it isn't called at all. The return type must
        // be written out: without it the lambda would return a copy, and the reference that the
        // function hands on would dangle.
        const std::function<const std::string&()> bytes = [&]() -> const std::string& {
            if (file.empty()) file = Bundle::Write(id, needs, ContentOf(entriesOf[id]));
            return file;
        };
        const auto key = Format("AssetBundles/{0}/{1}", platform, id);
        // The row is found by what goes into the bundle, but describes the bytes that come out. If
        // the way of packing or the form of the row changes, the text "bundle 1" must change too,
        // or old rows are still found.
        const auto row = JsonValue::Parse(cache.Get({"bundle 1", key, stamps}, [&] {
            return JsonValue::Object({{"AssetId", key},
                                      {"Version", Hash128::Of(bytes()).ToString()},
                                      {"CRC", Digest::Crc32(bytes())},
                                      {"Hash", Digest::Md5Hex(bytes())}})
                .ToText();
        }));
        const auto path = Format("{0}/{1}/{2}", key, row["Version"].AsText(), id);
        // Each bundle goes to the CDN folder, and those with another storage than "CDN" also go
        // into the app.
        out.WriteVersion(index.bundles.Add(OnCdn(path)), bytes);
        if (plan.storage != "CDN") out.WriteVersion(InApp(path), bytes);
        manifest.Add(row);
    }
    // The version is taken from the rows, so the same bundles give the same manifest under the
    // same name.
    index.manifestVersion = Hash128::Of(manifest.ToText()).ToString().substr(0, 12);
    const auto text = JsonValue::Object({{"Version", index.manifestVersion}, {"AssetsManifestEntriesList", manifest}}).ToText();
    out.Write(OnCdn(Format("AssetsManifest/{0}/{1}.json", platform, index.manifestVersion)), text);
    return text;
}

void DeliverEnvironment(OutputFolder& out) {
    const std::string version = DeviceFacts().appVersion, path = "Environment/" + version + ".json";
    const auto description = JsonValue::Object({{"Version", version},
                                                {"Gateway", Format("{0}gateway/", LocalBackend)},
                                                {"LoggerGateway", Format("{0}logger/", LocalBackend)},
                                                {"Cdn", JsonValue::Array({Format("{0}{1}/", LocalBackend, CookedContent::CdnSubfolder)})},
                                                {"AllowDetailedLogToServer", false},
                                                {"MaxLogToServerErrorCount", 100}});
    out.Write(InApp(path), description.ToText(true));
    out.Write(OnCdn(path), description.ToText(true));
}

}

void Deliver(const Harvest& harvest, const JsonValue& config, const JsonValue& texts, const std::string& cacheFolder, OutputFolder& out) {
    EntriesByBundle entriesOf;
    // The keys are views of strings in the harvest and the values point to its entries, so the
    // harvest must not change while this map is used.
    for (const auto& entry : harvest.entries)
        if (entry.kind != ServerKind) entriesOf[entry.bundle].push_back(&entry);
    ContentCache cache(cacheFolder);
    // `DeliverBundles` fills in the bundles and the manifest's version later, so the index can't
    // be written before that.
    CookedIndex index{.configVersion = ConfigVersionOf(config), .localizationVersion = TextsVersionOf(texts)};
    // Compresses the configuration while the bundles are written. If that throws, the future's
    // destructor still waits for the thread, so `config` isn't used after its end.
    auto packing = std::async(std::launch::async, [&] { return Gzip::Compress(config.ToText()); });
    const auto manifest = DeliverBundles(harvest, entriesOf, cache, index, out);
    const auto packedConfig = packing.get(), plainTexts = texts.ToText();
    // The dots of the version are replaced, so "1.2" becomes "1_2" and the one dot left is that of
    // the ending.
    out.Write(OnCdn("ClientConfigs/game_config_" + Text::Replace(index.configVersion, ".", "_") + ".bytes"), packedConfig);
    out.Write(OnCdn("ClientConfigs/Localization/EN-US_" + Text::Replace(index.localizationVersion, ".", "_") + ".bytes"),
              Gzip::Compress(plainTexts));
    DeliverEnvironment(out);
    for (const auto& entry : harvest.entries)
        if (entry.kind == ServerKind) out.Write(Format("{0}/{1}.json", ServerKind, entry.id), entry.bytes);

    auto builtIn = ContentOf(entriesOf[BuiltIn]);
    for (const Bundle::Entry made : {Bundle::Entry{CookedContent::TextKind, "gc", packedConfig},
                                     Bundle::Entry{CookedContent::TextKind, "JSON/Localization/EN-US", plainTexts},
                                     Bundle::Entry{CookedContent::TextKind, "JSON/AssetsManifest/default_assets_manifest", manifest}}) {
        // The search covers entries of other bundles as well. Files are already written here, but
        // a fault leaves no new fingerprint, since that is recorded in `Finish`.
        if (const Entry* same = harvest.Find(made.kind, made.id)) throw Fault(*same->source, 1, "the cook makes this resource itself");
        builtIn.push_back(made);
    }
    out.Write(CookedContent::BuiltInFile, Bundle::Write(BuiltIn, {}, std::move(builtIn)));
    out.Write(CookedContent::IndexFile, ToJson(index, true));
}

List<std::string> OutputFolder::LastRun() const { return Text::Split(Files::Read(Files::Combine(folder, RecordFile)).value_or(""), '\n'); }

void OutputFolder::Record(const std::string& fingerprint, const List<std::string>& files) const {
    Files::Write(Files::Combine(folder, RecordFile), fingerprint + "\n" + Text::Join(files, "\n"));
}

bool OutputFolder::IsUpToDate(const std::string& fingerprint) const {
    auto lines = LastRun();
    // The first line is taken off, so that what remains are paths. The files are looked for, not
    // read. An empty fingerprint marks an unfinished run, so none may be passed in.
    return lines.TakeAt(0) == fingerprint &&
           lines.All([&](const std::string& path) { return Files::Exists(Files::Combine(folder, path)); });
}

void OutputFolder::Write(const std::string& path, std::string_view bytes) {
    if (!Files::IsSafePath(path)) throw std::runtime_error("\"" + path + "\" cannot name a cooked file");
    // If this run is interrupted, the mixture of old and new files must not count as up to date: so the old fingerprint is cleared first.
    if (!std::exchange(isWriting, true))
        if (auto lines = LastRun(); !lines.TakeAt(0).empty()) Record("", lines);
    // Noted even if the file stays as it is, because `Finish` would delete it otherwise.
    written.Add(path);
    const auto file = Files::Combine(folder, path);
    const auto old = MappedFile::Open(file);
    if (!old || old->Bytes() != bytes) Files::Write(file, bytes);
}

void OutputFolder::WriteVersion(const std::string& path, const std::function<const std::string&()>& bytes) {
    // The version in the path stands for the content, so a file of that name needs no comparison.
    if (Files::Exists(Files::Combine(folder, path))) written.Add(path);
    else Write(path, bytes());
}

void OutputFolder::Finish(const std::string& fingerprint) {
    auto lines = LastRun();
    lines.RemoveAt(0);
    const std::set<std::string_view> kept(written.begin(), written.end());
    for (const std::string& path : lines) {
        // The paths come from a file on disk, so one that `Write` would refuse is not deleted
        // either.
        if (kept.contains(path) || !Files::IsSafePath(path)) continue;
        // Deletes the file, and then each folder that is empty without it.
        std::error_code notEmpty;
        // For "a/b/c.json" this tries the file, then "a/b", then "a". It stops at the first folder
        // that still holds something, or if the file is gone already, and doesn't reach the cooked
        // folder itself.
        std::filesystem::path stale = path;
        while (!stale.empty() && std::filesystem::remove(folder / stale, notEmpty)) stale = stale.parent_path();
    }
    // Comes after the deletions, so that the list of old files is not lost before they are gone.
    Record(fingerprint, written);
}

}
