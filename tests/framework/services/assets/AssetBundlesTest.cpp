/*
 * Follows asset bundles from the published files through manifest, download, cache and unpacking
 * to loaded assets. Tests publish bundles, damage files or order faults from the backend, then
 * load and compare the answers, the number of downloads and what lies on disk. Restart drops what
 * is in memory, so a load after it shows what was really stored. Since answers and downloads are
 * read separately, a test can tell a bundle from the cache or the app from one that was fetched
 * again.
 */
#include "engine/assets/BundleCache.h"
#include "engine/assets/Bundles.h"
#include "engine/core/files/Aside.h"
#include "engine/core/files/Files.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/bundles/IAssetBundleCacheManager.h"
#include "framework/services/assets/bundles/IBundleLoadErrorLog.h"
#include "tests/framework/services/assets/AssetsTest.h"

namespace Com::Velquor::Pelmont {
namespace {

// Keeps the status codes alone, which is enough to count reports and to tell a 404 from others.
struct ErrorLog : Object, IBundleLoadErrorLog {
    void LogBundleLoadError(const std::string&, const std::string&, std::int64_t code) override { codes.Add(code); }
    void Destroy() override {}

    List<std::int64_t> codes;
};

// Holds the flag for the length of a scope. The destructor resets it even when a failed ASSERT
// leaves the test early, so later tests are not affected.
struct FreeThreads : AsideThreads {
    FreeThreads() { areFree = true; }
    ~FreeThreads() { areFree = false; }
};

class AssetBundlesTest : public AssetsTest {
protected:
    // Members are initialized before this body runs, so the log already exists although it is
    // declared further down.
    AssetBundlesTest() { GameEngine::RegisterService<IBundleLoadErrorLog>(reported); }

    Ptr<ErrorLog> reported = Create<ErrorLog>();
};

TEST_F(AssetBundlesTest, TheManifestIsDownloadedOnceAndKeptForTheNextStart) {
    // The packed manifest is what a start falls back on when no stored one can be read. It is used
    // here before the first download and again below, after the stored file has been cut off.
    Resources::Add("text", "default_manifest", R"({ "Version": "packed" })");
    Restart();
    EXPECT_EQ(assets->ManifestVersion(), "packed");

    Publish("reef");
    EXPECT_TRUE(WasLogged("Asset manifest download completed Time[ 00h:"));
    Restart();
    // Forgetting the earlier requests makes the check below speak for the time after the restart:
    // asking for the version already stored must succeed without any request.
    backend->ForgetRequests();
    Sync("1");
    EXPECT_EQ(heard, List<std::string>{"1 ok"});
    Step(5);
    EXPECT_TRUE(backend->Requests().IsEmpty());

    Files::Write(storedManifest, "{ \"Vers");
    Restart();
    EXPECT_EQ(assets->ManifestVersion(), "packed");
}

TEST_F(AssetBundlesTest, ABrokenManifestFailsTheSyncAndChangesNothing) {
    Publish("reef");
    const auto stored = Files::Read(storedManifest);
    // Four ways to be unusable: no text, JSON that breaks off, an object without content, and
    // entries of the wrong type.
    const Dictionary<std::string, std::string> files = {{"empty", ""},
                                                        {"cut", R"({ "Version": "cut", "Assets)"},
                                                        {"blank", "{}"},
                                                        {"shape", R"({ "Version": "s", "AssetsManifestEntriesList": 3 })"}};
    for (const auto& [version, text] : files) Files::Write(cooked + "/cdn/AssetsManifest/Android/" + version + ".json", text);

    // Nothing was written for absent. The last name would lead back into the same folder to
    // version 1, so it has to be refused for its form and not for a missing file.
    for (const std::string version : {"empty", "cut", "blank", "shape", "absent", "../Android/1"}) {
        Sync(version);
        EXPECT_EQ(Answers(), version + " failed");
        ExpectError("Error downloading assets manifest version [" + version + "]", 1);
    }
    EXPECT_EQ(assets->ManifestVersion(), "1");
    EXPECT_EQ(assets->AssetsManifestEntriesDic().Count(), 1);
    // The stored file must keep its exact content, or a failed sync would spoil the next start.
    EXPECT_EQ(Files::Read(storedManifest), stored);
}

TEST_F(AssetBundlesTest, ASecondStartLoadsFromTheCacheUnlessThatCopyIsDamaged) {
    Publish("reef");
    LoadBundle("reef");
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef ok, reef ok");

    Restart();
    // With the view gone from memory, the load that follows has to go to the disk.
    EXPECT_FALSE(Resources::Has("template", "reefView"));
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef ok");
    EXPECT_EQ(Downloads("reef"), 1);

    Restart();
    // The cached file lies under bundle name, version and bundle name again. Overwriting it must
    // lead to a new download instead of a failure, which makes two in all.
    Files::Write(Format("{0}/reef/{1}/reef", BundleCaches::Default()->Path(), assets->GetAssetVersion("AssetBundles/Android/reef")), "rot");
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef ok");
    EXPECT_EQ(Downloads("reef"), 2);
}

TEST_F(AssetBundlesTest, ADamagedBundleIsTriedFourTimesAndABrokenLineCostsOnlyTime) {
    // The number in a fault says how many downloads it spoils. Damage on 3 of them leaves the
    // fourth try to succeed, while 4 use up all tries. A cut line is treated more patiently and
    // fails after 12. A refusal by status ends at once. Damaged content is not reported to the
    // error log, but the refused and the lost bundle are.
    const struct {
        std::string id, fault;
        bool loads;
        int downloads, reports;
    } cases[] = {
        {"mended", "damage mended 3", true, 4, 0}, {"rotten", "damage rotten 4", false, 4, 0}, {"refused", "http refused", false, 1, 1},
        {"severed", "cut severed 3", true, 4, 0},  {"silent", "silence silent", true, 2, 0},   {"lost", "cut lost 12", false, 12, 1},
    };
    for (const auto& [id, fault, loads, downloads, reports] : cases) {
        SCOPED_TRACE(id);
        Publish(id);
        backend->Command("fail " + fault);
        LoadBundle(id);
        EXPECT_EQ(Answers(), id + (loads ? " ok" : " failed"));
        EXPECT_EQ(Downloads(id), downloads);
        // Taking the codes out also empties the list, so the next case starts counting from zero.
        EXPECT_EQ(std::exchange(reported->codes, {}).Count(), reports);
        EXPECT_EQ(BaseAssetBundle::IsBundleCached(id), loads);
        EXPECT_EQ(Resources::Has("template", id + "View"), loads);
        if (reports) ExpectError("download had an error", 1);
        if (!loads) ExpectError("Failed to load bundle [" + id + "]", 1);

        // The fault is used up by now, so a bundle that failed must load on a new request: a
        // failure is not remembered.
        LoadBundle(id);
        EXPECT_EQ(Answers(), id + " ok");
    }
}

TEST_F(AssetBundlesTest, AFileThatLiesTruncatedOnTheCdnIsTriedFourTimesAndNeverCached) {
    Publish("reef");
    const std::string whole = *Files::Read(BundleFile("cdn", "reef"));
    // The server delivers this half as a complete file, so the damage shows in the content and not
    // as a broken line. That is why it ends after 4 downloads and not after 12.
    Files::Write(BundleFile("cdn", "reef"), whole.substr(0, whole.size() / 2));
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef failed");
    EXPECT_EQ(Downloads("reef"), 4);
    EXPECT_FALSE(BaseAssetBundle::IsBundleCached("reef"));
    ExpectError("Failed to load bundle [reef]", 1);
}

TEST_F(AssetBundlesTest, AMissingBundleIsReportedWithItsStatus) {
    Publish("reef");
    Files::Delete(BundleFile("cdn", "reef"));
    LoadBundle("reef");
    LoadBundle("unknown");
    // The unknown bundle has no id to ask for, so it fails without a request, ahead of reef, and
    // adds no status to the log.
    EXPECT_EQ(Answers(), "unknown failed, reef failed");
    EXPECT_EQ(reported->codes, List<std::int64_t>{404});
    ExpectError("Could not find an bundle id for [unknown]", 1);
    ExpectError("reef");
}

TEST_F(AssetBundlesTest, ABundleOfTheAppIsUnpackedOnceForEachVersionAndFallsBackToTheCdn) {
    for (const std::string storage : {"Bundled", "Local"}) {
        SCOPED_TRACE(storage);
        const std::string id = "lobby" + storage;
        const auto unpacked = TemporaryFolder() + "/recompressed_bundled_assets/" + id;
        Publish(id, {.storage = storage});
        LoadBundle(id);
        EXPECT_EQ(Answers(), id + " ok");
        Restart();
        // Without the file of the app, the second load can succeed only from the copy unpacked by
        // the first, as the download count stays 0.
        Files::Delete(BundleFile("streaming", id));
        LoadBundle(id);
        EXPECT_EQ(Answers(), id + " ok");
        EXPECT_EQ(Downloads(id), 0);

        Restart();
        // New content means a new version, for which the unpacked copy no longer fits. With the
        // file of the app deleted too, the CDN is what remains.
        Publish(id, {.storage = storage, .content = "newer than the app"});
        Files::Delete(BundleFile("streaming", id));
        LoadBundle(id);
        EXPECT_EQ(Answers(), id + " ok");
        EXPECT_EQ(Downloads(id), 1);
        // The folder of the old version must be gone, or unpacked copies would pile up with each
        // version.
        EXPECT_EQ(Files::FoldersIn(unpacked), List<std::string>{assets->GetAssetVersion("AssetBundles/Android/" + id)});
        EXPECT_TRUE(WasLogged("Retrying from CDN"));
        EXPECT_TRUE(reported->codes.IsEmpty());
        ExpectError("Trying to download now", 1);
    }
}

TEST_F(AssetBundlesTest, AnUnpackedBundleThatAPowerCutHasDamagedIsUnpackedAnew) {
    Publish("lobby", {.storage = "Bundled"});
    const auto unpacked = TemporaryFolder() + "/recompressed_bundled_assets/lobby/" + assets->GetAssetVersion("AssetBundles/Android/lobby");
    for (const char* left : {"", "rot"}) {
        // Puts a broken leftover exactly where the unpacked copy of this version belongs, once
        // empty and once with wrong content. Its mere existence must not be taken as proof that
        // unpacking was finished.
        Files::Write(unpacked + "/lobby", left);
        LoadBundle("lobby");
        EXPECT_EQ(Answers(), "lobby ok");
        EXPECT_EQ(Files::Read(unpacked + "/lobby"), Files::Read(BundleFile("streaming", "lobby")));
        // Otherwise the second round would find the bundle in memory and never look at the
        // leftover.
        Restart();
    }
    EXPECT_EQ(Downloads("lobby"), 0);
}

TEST_F(AssetBundlesTest, ALargeBundleOfTheAppIsUnpackedAsideWhileFramesGoBy) {
    // The content of 1048576 blanks makes unpacking long enough to be done aside.
    Publish("lobby", {.storage = "Bundled", .content = std::string(1 << 20, ' ')});
    const FreeThreads threads;
    LoadBundle("lobby");
    const std::int64_t asked = Clock::Frame();
    // The limit on steps keeps a lost answer from hanging the test.
    ASSERT_TRUE(StepUntil([&] { return !heard.IsEmpty(); }, 36'000));
    EXPECT_EQ(Answers(), "lobby ok");
    // More than one frame has to pass between request and answer, which shows that unpacking did
    // not hold up the frame that asked.
    EXPECT_GT(Clock::Frame(), asked + 1);
}

TEST_F(AssetBundlesTest, OnAFullDiskBundlesStillLoad) {
    Publish("lobby", {.storage = "Bundled"});
    Publish("reef");
    // Comes after publishing, which has to write files itself. From here to the end of the test
    // nothing can be unpacked or cached, so the occupied space stays 0.
    const Files::SimulatedFullDisk fullDisk;
    LoadBundle("lobby");
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef ok, lobby ok");
    EXPECT_EQ(Downloads("lobby"), 0);
    EXPECT_EQ(assets->AssetBundleCacheManager()->TotalCacheOccupied(), 0);
    ExpectError("Trying to download now", 1);
}

TEST_F(AssetBundlesTest, NamesFromDownloadedTablesNeverLeaveTheirFolder) {
    // Three values try to climb out of their folder: a bundle id, a version and the path of a
    // cache. The manifest has to be written before the restart, which reads it.
    Files::Write(storedManifest, R"({ "Version": "x", "AssetsManifestEntriesList": [
        { "AssetId": "AssetBundles/Android/..", "Version": "ab" }, { "AssetId": "AssetBundles/Android/reef", "Version": "../.." }] })");
    AddRows(R"({ "AssetsBundles": [{ "Id": "..", "StorageType": "Local" }, { "Id": "reef", "StorageType": "CDN" }],
                 "AssetBundleCache": [{ "Id": "Main", "Path": "../outside", "MaxSizeInMB": 1 }] })");
    Restart();
    assets->AssetBundleCacheManager()->Init(true, TemporaryFolder() + "/caches");
    LoadBundle("..");
    LoadBundle("reef");
    EXPECT_EQ(Answers(), ".. failed, reef failed");
    EXPECT_TRUE(Files::Exists(storedManifest));
    EXPECT_FALSE(Files::FolderExists(TemporaryFolder() + "/outside"));
    // The names are refused before a request is built from them, not after the server has
    // answered.
    EXPECT_TRUE(backend->Requests().IsEmpty());
    ExpectError("Failed to construct asset bundle path", 2);
    ExpectError("bundle");
}

TEST_F(AssetBundlesTest, NeededBundlesLoadAlongAlsoInACircleAndStayWithTheirUser) {
    // reef needs both others, and these need each other. Loading must neither wait forever on that
    // circle nor fail because of it.
    Publish("reef", {.needs = {"reels", "sea"}});
    Publish("reels", {.needs = {"sea"}});
    Publish("sea", {.needs = {"reels"}});
    Publish("cave");
    // The fault hits a bundle that was not asked for directly, yet it fails reef, which can't be
    // used without it. It is spent after that, so the second load works.
    backend->Command("fail http sea");
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef failed");
    ForgetErrors();

    LoadBundle("reef");
    LoadBundle("cave");
    // The order of the two answers is left open, so each is looked for on its own.
    EXPECT_THAT(Answers(), AllOf(testing::HasSubstr("reef ok"), testing::HasSubstr("cave ok")));
    EXPECT_TRUE(assets->IsIdle());
    assets->UnloadAllAssetsBundles(false, {"reef"});
    // Sparing reef spares what it needs, directly or through others, while cave goes.
    EXPECT_THAT(Bundles::HeldNames(), testing::UnorderedElementsAre("reef", "reels", "sea"));
}

TEST_F(AssetBundlesTest, OnlyAForcedUnloadingTakesManualAndUnknownBundles) {
    Publish("lobby", {.destruction = "Manual"});
    Publish("reef");
    // This bundle is held without the asset manager having loaded it, so an ordinary unloading
    // leaves it alone, just like the one marked Manual.
    Bundles::Hold(Bundle::FromBytes(Bundle::Write("stray", {}, {})));
    LoadAsset("lobbyView", "lobby");
    LoadAsset("reefView", "reef");
    Answers();

    assets->UnloadAllAssetsBundles();
    EXPECT_EQ(assets->LoadedAssetsIDs(), List<std::string>{"lobbyView"});
    EXPECT_EQ(Bundles::HeldNames(), (List<std::string>{"stray", "lobby"}));
    assets->UnloadAllAssetsBundles(true);
    EXPECT_TRUE(Bundles::HeldNames().IsEmpty());
}

TEST_F(AssetBundlesTest, OutdatedVersionsGoWhenTheSettingSaysSo) {
    const auto cachedVersions = [] { return Files::FoldersIn(BundleCaches::Default()->Path() + "/reef").Count(); };
    for (const char* content : {"old", "new"}) {
        // Lets go of the old content first, so that the second round really loads the new version
        // and both end up in the cache.
        assets->UnloadAllAssetsBundles();
        Publish("reef", {.content = content});
        LoadBundle("reef");
        Answers();
    }
    EXPECT_EQ(cachedVersions(), 2);
    SetSetting("DeleteOutdatedAssetBundleCacheOnDestroy", true);
    // With the setting on, unloading also clears old versions from the disk. One remains, and the
    // check below shows that it is the current one.
    assets->UnloadAllAssetsBundles();
    EXPECT_EQ(cachedVersions(), 1);
    EXPECT_TRUE(BaseAssetBundle::IsBundleCached("reef"));
}

TEST_F(AssetBundlesTest, TheDefaultCacheMigratesIntoTheCachesOfTheRows) {
    AddRows(R"({ "AssetBundleCache": [{ "Id": "Main", "Path": "caches/main", "ExpireDelayInDays": 7, "MaxSizeInMB": 100 }] })");
    Publish("reef");
    Publish("cave");
    const auto migrate = [&] {
        return assets->AssetBundleCacheManager()->MigrateDefaultCache(TemporaryFolder(), {this, [this] { heard.Add("moved"); }});
    };
    // Nothing has been cached yet, so there is nothing to move and no callback comes.
    EXPECT_FALSE(migrate());
    LoadBundle("reef");
    EXPECT_EQ(Answers(), "reef ok");

    Restart();
    EXPECT_TRUE(migrate());
    EXPECT_EQ(Answers(), "moved");
    // From here on the caches of the rows are in use. reef is found there after the move without a
    // second download, and cave goes there directly, so the default cache stays empty.
    assets->AssetBundleCacheManager()->Init(true, TemporaryFolder());
    LoadBundle("reef");
    LoadBundle("cave");
    EXPECT_EQ(Answers(), "reef ok, cave ok");
    EXPECT_EQ(Downloads("reef"), 1);
    EXPECT_EQ(BundleCaches::Default()->SpaceOccupied(), 0);

    const auto cache = BundleCaches::All().First();
    EXPECT_EQ(Files::FoldersIn(TemporaryFolder() + "/caches/main"), (List<std::string>{"cave", "reef"}));
    // 7 days are 7 * 86400 = 604800 seconds, and 100 MB are 100 * 1048576 = 104857600 bytes.
    EXPECT_EQ(cache->ExpirationDelay(), 604800);
    EXPECT_EQ(cache->MaximumSize(), 104857600);
    EXPECT_THAT(assets->AssetBundleCacheManager()->ServiceReport(), testing::HasSubstr("main/reef Number of Cached Bundles: 1"));
    EXPECT_THAT(assets->ServiceReport(), testing::HasSubstr("Number of Cached Bundles: 2"));
}

TEST_F(AssetBundlesTest, BackgroundBundlesComeOneByOneByPriorityAndCachedOnesAreSkipped) {
    for (const char* id : {"first", "low", "high", "mid", "high2", "cached"}) Publish(id);
    LoadBundle("cached");
    Answers();
    Restart();

    using enum AssetLoadPriorityEnum;
    // first starts at once because nothing else is waiting. The rest go by priority, and equal
    // ones in the order of their requests, so high comes before high2. The second request for low
    // neither raises its priority nor brings another answer.
    const std::pair<std::string, AssetLoadPriorityEnum> requests[] = {{"first", Low}, {"low", Low},    {"high", High},  {"cached", Highest},
                                                                      {"mid", Mid},   {"high2", High}, {"low", Highest}};
    for (const auto& [id, priority] : requests) assets->LazyLoadBundle(id, priority, Hear<Ptr<IAssetBundle>>(id));
    ASSERT_TRUE(StepUntil([&] { return Downloads("high") > 0; }));
    // When the download of high has begun, that of mid must not have, since background bundles
    // don't overlap.
    EXPECT_EQ(Downloads("mid"), 0);
    EXPECT_EQ(Answers(), "first, high, high2, mid, low");
    // A bundle already on disk gains nothing from loading ahead, so it is neither loaded nor
    // answered, despite its top priority.
    EXPECT_FALSE(assets->IsBundleLoaded("cached"));
}

}
}
