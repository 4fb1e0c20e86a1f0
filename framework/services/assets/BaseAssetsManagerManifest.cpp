/*
 * Installs the manifest, which gives each listed asset a version and a CRC, and derives the paths
 * and hashes of bundles from it. InitAssetsManifest takes it from the disk or else from the
 * built-in resources, and SyncManifest downloads another version when asked to. Both ways go
 * through PopulateAssetsManifestFromText, which replaces `manifestEntries` and `manifestVersion`.
 * The lookups share these entries and find a bundle by the key from BundleKey, so they return
 * empty values for a bundle that the installed manifest doesn't have.
 */
#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/net/PatientHttp.h"
#include "framework/core/GameEngine.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/BaseAssetsManager.h"
#include "framework/services/assets/manifest/AssetsManifestRecords.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

std::string BaseAssetsManager::PlatformFolderName() const { return GameEngine::IsAndroid() ? "Android" : GameEngine::IsIOS() ? "iOS" : ""; }

// `cdnBaseURL` must end with a slash, as the platform is appended to it directly.
std::string BaseAssetsManager::CdnPlatformURL() const { return cdnBaseURL + GameEngine::CurrentPlatform() + "/"; }

void BaseAssetsManager::UpdateCdnUrl(const std::string& url) {
    SetCdnBaseURL(url);
    GameEngine::LogEntry("Updated IAssetsManager CDN URL to [{0}]", Url::Mask(url));
}

void BaseAssetsManager::InitAssetsManifest() {
    GameTimeLogger::LogTime("BaseAssetsManager.InitAssetsManifest");
    // Returns false for a missing, empty or damaged manifest, so that the next source is tried. A
    // damaged one leaves the installed entries as they are, because the text is parsed before they
    // are replaced.
    const auto install = [this](std::string_view from, const std::string& path, const std::string& text) {
        if (text.empty()) return false;
        GameEngine::LogEntry("Initializing assets manifest from {0} [{1}]", from, path);
        try {
            PopulateAssetsManifestFromText(text);
            return true;
        } catch (const JsonError& error) {
            GameEngine::LogWarning("The assets manifest [{0}] is damaged: {1}", path, error.what());
            return false;
        }
    };
    // An intact manifest on the disk wins over the built-in one, whichever versions they have.
    if (install("persistent disk", persistentAssetsManifestPath, Files::Read(persistentAssetsManifestPath).value_or(""))) return;
    const auto builtIn = Resources::Bytes(CookedContent::TextKind, defaultAssetsManifestPath);
    if (builtIn && install("bundle", defaultAssetsManifestPath, std::string(builtIn->view))) return;
    GameEngine::LogEntry("Could not find a local assets manifest, waiting for manifest sync operation.");
}

void BaseAssetsManager::PopulateAssetsManifestFromText(const std::string& jsonText, bool writeToDisk) {
    auto start = ServerTime::Now();
    BaseAssetsManifestSerializer manifest;
    // An empty text is neither parsed nor checked for a version. Whoever passes text from a file
    // or the network must refuse an empty one first, as InitAssetsManifest and
    // DownloadManifestFile do.
    if (jsonText.empty()) {
        manifest.Sync(manifestEntries);
    } else {
        // Cleared so that the check below accepts only a version that comes from the text.
        manifest.Version.clear();
        ReadJson(jsonText, &manifest, TypeOf<BaseAssetsManifestSerializer>());
        if (manifest.Version.empty()) throw JsonError({}, "it has no version");
    }
    GameEngine::LogElapsed("Serialize assets manifest from JSON completed.", start);

    start = ServerTime::Now();
    // The old entries are gone from here on, so whatever can refuse the text has to come before.
    // If two entries have the same `AssetId`, the later one wins.
    manifestEntries.Clear();
    for (const auto& entry : manifest.AssetsManifestEntriesList)
        if (entry) manifestEntries.Set(entry->AssetId, entry);
    manifestVersion = manifest.Version;
    try {
        // A failed write isn't passed on to the caller, since the manifest is already installed in
        // memory.
        if (writeToDisk && !persistentAssetsManifestPath.empty()) Files::Write(persistentAssetsManifestPath, jsonText);
    } catch (const FileError& error) {
        GameEngine::LogWarning("The assets manifest is not stored, so the next start downloads it again: {0}", error.what());
    }
    GameEngine::DebugMsg("Create assets manifest from serializer time {0}ms", (ServerTime::Now() - start).TotalMilliseconds());
    GameEngine::LogEntry("Populated assets manifest version [{0}]", manifestVersion);
}

void BaseAssetsManager::SyncManifest(const std::string& version, ManifestSyncDelegate onSuccess, ManifestSyncDelegate onFail) {
    GameTimeLogger::LogTime("BaseAssetsManager.SyncManifest");
    if (version == manifestVersion) onSuccess(version);
    else Start(DownloadManifestFile(version, std::move(onSuccess), std::move(onFail)));
}

// Takes its arguments by value, because the routine goes on after SyncManifest has returned, when
// references could dangle. Ends with one of the two callbacks, which gets the version that was
// asked for.
Routine BaseAssetsManager::DownloadManifestFile(std::string version, ManifestSyncDelegate onSuccess, ManifestSyncDelegate onFail) {
    // Remains the error if the name is refused. The version becomes part of the URL, so nothing is
    // requested in that case.
    std::string error = "That is no version.";
    if (Files::IsSafeName(version)) {
        const auto start = ServerTime::Now();
        GameTimeLogger::LogTime("BaseAssetsManager.DownloadManifestFile - Start");
        const auto location = ManifestPlatformRoot() + version + ".json";
        GameEngine::LogEntry("Downloading assets manifest from [{0}]", Url::Mask(location));
        Answer<HttpResponse> response;
        Http::GetPatiently(location, response);
        co_await response;
        GameTimeLogger::LogTime("BaseAssetsManager.DownloadManifestFile - Download Complete");
        GameEngine::LogElapsed("Asset manifest download completed", start);

        error = response.value.error;
        // Without this, an empty file would count as a success, as PopulateAssetsManifestFromText
        // doesn't throw for an empty text.
        if (error.empty() && response.value.body.empty()) error = "The file is empty.";
        try {
            // The version inside the file must be the one in its name. SyncManifest compares with
            // the former, so if they differ, the next sync downloads the file again.
            if (error.empty()) PopulateAssetsManifestFromText(response.value.body, true);
        } catch (const JsonError& damage) {
            error = damage.what();
        }
    }
    if (!error.empty()) GameEngine::LogError("Error downloading assets manifest version [{0}]\n{1}", version, error);
    (error.empty() ? onSuccess : onFail)(version);
}

// With the root `bundles/`, the bundle `ui` has the key `bundles/Android/ui` on Android. The
// manifest must list it under exactly this key.
std::string BaseAssetsManager::BundleKey(const IAssetBundleVO& bundle) const {
    return localResourcesAssetsBundleRoot + PlatformFolderName() + "/" + bundle.VOId();
}

Ptr<BaseAssetManifestEntry> BaseAssetsManager::ManifestEntry(const IAssetBundleVO& bundle) const {
    const auto entry = manifestEntries.Get(BundleKey(bundle));
    if (!entry) GameEngine::LogWarning("Unable to find Asset Manfiest Entry for bundle " + bundle.VOId());
    return entry;
}

// Returns 0 for a bundle without an entry, which can't be told from an entry whose CRC is 0.
std::uint32_t BaseAssetsManager::BundleCRC(const IAssetBundleVO& bundle) const {
    const auto entry = ManifestEntry(bundle);
    return entry ? entry->CRC : 0;
}

// Caches and unpacked copies are looked up by this hash, so a bundle's older copies no longer
// match once the manifest has a new `Version` for it.
Hash128 BaseAssetsManager::BundleHash(const IAssetBundleVO& bundle) const {
    const auto entry = ManifestEntry(bundle);
    return entry ? Hash128::Parse(entry->Version) : Hash128();
}

// Expects a whole key, as BundleKey makes it, not the bundle's id.
std::string BaseAssetsManager::GetAssetVersion(const std::string& bundleKey) const {
    if (const auto entry = manifestEntries.Get(bundleKey)) return entry->Version;
    GameEngine::LogError("Could not find BaseAssetManifestEntry for [{0}]", bundleKey);
    return {};
}

std::string BaseAssetsManager::AssetBundlePath(const IAssetBundleVO& bundle, AssetStorageTypeEnum storageType, bool useWebFormat) const {
    using enum AssetStorageTypeEnum;
    // A row marked `Bundled` is treated as `CDN`, but only if the caller passes None. If the
    // caller passes `Bundled` itself, no case below matches, and the result is empty.
    if (storageType == None) storageType = bundle.StorageType() == Bundled ? CDN : bundle.StorageType();
    const auto key = BundleKey(bundle);
    const auto entry = manifestEntries.Get(key);
    if (!entry) {
        GameEngine::LogError("Failed to find asset bundle in manifest {0}", key);
        return {};
    }

    // Refuses names that could lead out of the bundles' folder. They come from downloaded tables, and folders with these names are deleted
    // with all in them.
    if (Files::IsSafeName(bundle.VOId()) && Files::IsSafeName(entry->Version)) {
        // For the key `bundles/Android/ui` and the version `5f`, this is
        // `bundles/Android/ui/5f/ui`. The CDN and the streaming folder share this layout.
        const auto path = key + "/" + entry->Version + "/" + bundle.VOId();
        if (storageType == CDN) return cdnBaseURL + path;
        const auto file = CookedContent::StreamingFolder() + "/" + path;
        // Escaping also encodes the slashes, which have to remain separators, so they are put
        // back: `/data/ui` becomes `%2fdata%2fui` and then `/data/ui` again.
        if (storageType == Local) return useWebFormat ? "file://" + Text::Replace(Url::Escape(file), "%2f", "/") : file;
    }
    GameEngine::LogError("Failed to construct asset bundle path for bundle [{0}]", bundle.VOId());
    return {};
}

}
