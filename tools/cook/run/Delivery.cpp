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
#include "tools/cook/run/Harvest.h"
#include "tools/cook/run/Tables.h"

namespace Com::Velquor::Cook {

namespace {

constexpr const char* RecordFile = "last-run.txt";
// Entries of this kind are for the backend alone, in the folder of that name.
constexpr std::string_view ServerKind = "server";
// Where the packed environment description sends a client that could not download one.
constexpr const char* LocalBackend = "http://127.0.0.1:8080/";

std::string OnCdn(std::string_view path) { return Files::Combine(CookedContent::CdnSubfolder, path); }
std::string InApp(std::string_view path) { return Files::Combine(CookedContent::StreamingSubfolder, path); }

std::vector<Bundle::Entry> EntriesOf(const Harvest& harvest, const std::string& bundle) {
    std::vector<Bundle::Entry> entries;
    for (const auto& entry : harvest.entries)
        if (entry.bundle == bundle && entry.kind != ServerKind) entries.push_back({entry.kind, entry.id, entry.bytes});
    return entries;
}

// Answers their manifest.
std::string DeliverBundles(const Harvest& harvest, CookedIndex& index, OutputFolder& out) {
    const std::string platform = DeviceFacts().platform;
    JsonValue entries = JsonValue::Array();
    for (const auto& [id, plan] : harvest.bundles) {
        const auto file = Bundle::Write(id, {plan.needs.begin(), plan.needs.end()}, EntriesOf(harvest, id));
        const auto key = Format("AssetBundles/{0}/{1}", platform, id), version = Hash128::Of(file).ToString();
        const auto path = Format("{0}/{1}/{2}", key, version, id);
        out.Write(index.bundles.Add(OnCdn(path)), file);
        if (plan.storage != "CDN") out.Write(InApp(path), file);
        entries.Add(
            JsonValue::Object({{"AssetId", key}, {"Version", version}, {"CRC", Digest::Crc32(file)}, {"Hash", Digest::Md5Hex(file)}}));
    }
    index.manifestVersion = Hash128::Of(entries.ToText()).ToString().substr(0, 12);
    const auto manifest = JsonValue::Object({{"Version", index.manifestVersion}, {"AssetsManifestEntriesList", entries}}).ToText();
    out.Write(OnCdn(Format("AssetsManifest/{0}/{1}.json", platform, index.manifestVersion)), manifest);
    return manifest;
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

void Deliver(const Harvest& harvest, const JsonValue& config, const JsonValue& texts, OutputFolder& out) {
    CookedIndex index{.configVersion = ConfigVersionOf(config), .localizationVersion = TextsVersionOf(texts)};
    const auto manifest = DeliverBundles(harvest, index, out);
    const auto packedConfig = Gzip::Compress(config.ToText()), plainTexts = texts.ToText();
    out.Write(OnCdn("ClientConfigs/game_config_" + Text::Replace(index.configVersion, ".", "_") + ".bytes"), packedConfig);
    out.Write(OnCdn("ClientConfigs/Localization/EN-US_" + Text::Replace(index.localizationVersion, ".", "_") + ".bytes"),
              Gzip::Compress(plainTexts));
    DeliverEnvironment(out);
    for (const auto& entry : harvest.entries)
        if (entry.kind == ServerKind) out.Write(Format("{0}/{1}.json", ServerKind, entry.id), entry.bytes);

    auto builtIn = EntriesOf(harvest, BuiltIn);
    for (const Bundle::Entry made : {Bundle::Entry{CookedContent::TextKind, "gc", packedConfig},
                                     Bundle::Entry{CookedContent::TextKind, "JSON/Localization/EN-US", plainTexts},
                                     Bundle::Entry{CookedContent::TextKind, "JSON/AssetsManifest/default_assets_manifest", manifest}}) {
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
    return lines.TakeAt(0) == fingerprint &&
           lines.All([&](const std::string& path) { return Files::Exists(Files::Combine(folder, path)); });
}

void OutputFolder::Write(const std::string& path, std::string_view bytes) {
    if (!Files::IsSafePath(path)) throw std::runtime_error("\"" + path + "\" cannot name a cooked file");
    // A run that is cut short must not leave a mixture that passes for the earlier content.
    if (written.IsEmpty())
        if (auto lines = LastRun(); !lines.TakeAt(0).empty()) Record("", lines);
    written.Add(path);
    if (const auto file = Files::Combine(folder, path); Files::Read(file) != bytes) Files::Write(file, bytes);
}

void OutputFolder::Finish(const std::string& fingerprint) {
    auto lines = LastRun();
    lines.RemoveAt(0);
    for (const std::string& path : lines) {
        if (written.Contains(path) || !Files::IsSafePath(path)) continue;
        // The file, then each folder that it leaves empty.
        std::error_code notEmpty;
        std::filesystem::path stale = path;
        while (!stale.empty() && std::filesystem::remove(folder / stale, notEmpty)) stale = stale.parent_path();
    }
    Record(fingerprint, written);
}

}
