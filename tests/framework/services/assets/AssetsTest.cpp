/*
 * Builds small bundles, writes them to folders that play the CDN and the app's own content, and
 * has a real BaseAssetsManager load them from there. Publish adds rows and a new manifest version
 * to what earlier calls left, then syncs the service to it. The load helpers pass delegates that
 * note a text in `heard`; Answers lets time run until one is there and empties the list. Restart
 * replaces only the service, so folder, backend and stored manifest carry over.
 */
#include "tests/framework/services/assets/AssetsTest.h"

#include "engine/assets/CookedContent.h"
#include "engine/assets/Hash128.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Pelmont {

// `cooked` is declared ahead of `backend` in the class, so it is already built when the backend
// takes it here.
AssetsTest::AssetsTest() : backend(Create<TestBackend>(cooked)) {
    CookedContent::SetFolder(cooked);
    Restart();
}

void AssetsTest::TearDown() {
    FrameworkTest::TearDown();
    assets = nullptr;
}

void AssetsTest::Restart() {
    GameEngine::GameServicesManager()->UnregisterService<IAssetsManager>(true);
    // The new service is built from the same `storedManifest` path before the assignment lets go
    // of the old one.
    assets = Create<BaseAssetsManager>(backend->Core().CdnUrl(), "AssetBundles/", "default_manifest", storedManifest);
    GameEngine::RegisterService<IAssetsManager>(assets);
}

void AssetsTest::Publish(const std::string& id, Published options) {
    const std::string view = id + "View", sprite = id + "Sprite", material = id + "Material", atlas = id + "Atlas";
    // Doubled braces come out of Format as single ones. For "reef", both "atlas" and "page" become
    // "reefAtlas", the name that the atlas entry and the texture entry share.
    const auto spriteRecord = Format(R"({{ "atlas": "{0}", "width": 4, "height": 4, "frame": {{ "page": "{0}" }} }})", atlas);
    const auto atlasRecord = Format(R"({{ "sprites": ["{0}"] }})", sprite);
    const auto file = Bundle::Write(id, options.needs,
                                    {{"template", view, "{}"},
                                     {"sprite", sprite, spriteRecord},
                                     {"material", material, "{}"},
                                     {"atlas", atlas, atlasRecord},
                                     {"texture", atlas, options.content}});
    // The version is the hash of the file's bytes, so changed content goes to a folder of its own
    // and the earlier file stays beside it.
    const auto key = "AssetBundles/Android/" + id, version = Hash128::Of(file).ToString();
    Files::Write(Format("{0}/cdn/{1}/{2}/{3}", cooked, key, version, id), file);
    if (options.storage != "CDN") Files::Write(Format("{0}/streaming/{1}/{2}/{3}", cooked, key, version, id), file);

    const auto row = [&](const std::string& asset, const std::string& type, const std::string& extension) {
        return JsonValue::Object({{"Id", asset},
                                  {"Path", asset},
                                  {"AssetType", type},
                                  {"StorageType", "CDN"},
                                  {"BundleId", id},
                                  {"AssetExtension", extension},
                                  {"LoadingType", "BundleOrRequested"}});
    };
    const auto bundleRow =
        JsonValue::Object({{"Id", id}, {"StorageType", options.storage}, {"DestructionType", options.destruction}, {"CacheId", "Main"}});
    AddRows(JsonValue::Object({{"AssetsBundles", JsonValue::Array({bundleRow})},
                               {"AssetsManifest", JsonValue::Array({row(view, "SceneObject", ".template"), row(sprite, "Sprite", ".sprite"),
                                                                    row(material, "Material", ".material")})},
                               {"SpriteAtlasManifest", JsonValue::Array({row(atlas, "", ".atlas")})}})
                .ToText());

    manifestEntries.Add(JsonValue::Object({{"AssetId", key}, {"Version", version}, {"CRC", Digest::Crc32(file)}}));
    // The list only grows, so its count gives every call a new version: the first Publish makes
    // "1", the second "2", which repeats the first entry.
    const auto manifestVersion = std::to_string(manifestEntries.Count());
    Files::Write(Format("{0}/cdn/AssetsManifest/Android/{1}.json", cooked, manifestVersion),
                 JsonValue::Object({{"Version", manifestVersion}, {"AssetsManifestEntriesList", manifestEntries}}).ToText());
    Sync(manifestVersion);
    ASSERT_EQ(Answers(), manifestVersion + " ok");
}

void AssetsTest::LoadBundle(const std::string& id) {
    assets->LoadBundle(id, Hear<Ptr<IAssetBundle>>(id + " ok"), Hear<Ptr<IAssetBundle>>(id + " failed"));
}

void AssetsTest::LoadAsset(const std::string& id, const std::string& name) {
    assets->LoadAsset(id, Hear<Ptr<IGameAsset>>(name + " ok"), Hear<Ptr<IGameAsset>>(name + " failed"));
}

void AssetsTest::Sync(const std::string& version) {
    assets->SyncManifest(version, Hear<std::string>(version + " ok"), Hear<std::string>(version + " failed"));
}

std::string AssetsTest::Answers() {
    // If no answer comes before StepUntil gives up, the result is an empty text, which tests use
    // to show that nobody was called.
    if (StepUntil([&] { return !heard.IsEmpty(); })) Step(20);
    return Text::Join(std::exchange(heard, {}), ", ");
}

std::string AssetsTest::BundleFile(const std::string& subfolder, const std::string& id) const {
    const auto key = "AssetBundles/Android/" + id;
    return Format("{0}/{1}/{2}/{3}/{4}", cooked, subfolder, key, assets->GetAssetVersion(key), id);
}

}
