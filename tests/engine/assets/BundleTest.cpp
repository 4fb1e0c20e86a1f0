/*
 * Writes small bundles in memory and checks what becomes of their entries: how they answer as
 * resources while held, what remains after unloading, which damage is refused, and how a cache on
 * disk chooses what to keep. The fixture's reef serves most tests as the sample, both as raw bytes
 * and as an opened bundle. The cache tests also move the wall clock by hand, because age decides
 * there which bundles go.
 */
#include "engine/assets/BundleCache.h"
#include "engine/assets/Bundles.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/values/DateTime.h"
#include "engine/scene/Template.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

class BundleTest : public EngineTest {
protected:
    // Declared first, since crc and reef are computed from it. The entries are out of order on
    // purpose, and one has a zero byte, which is why its length is given.
    const std::string file =
        Bundle::Write("reef", {"sea"}, {{"text", "b", std::string_view("\0\xff", 2)}, {"sprite", "a", "A"}, {"text", "a", ""}});
    const std::uint32_t crc = Digest::Crc32(file);
    const Bundle::Shared reef = Bundle::FromBytes(file);
    const Hash128 first = Hash128::Of("1"), second = Hash128::Of("2");
};

TEST_F(BundleTest, ItsEntriesAreResourcesWhileItIsHeldAndItsBytesOutliveIt) {
    const auto path = TemporaryFolder() + "/reef";
    Files::Write(path, file);
    Bundles::Hold(Bundle::Open(path, crc));
    // The entries are first read after this, so an open bundle must not need its path any more.
    Files::Delete(path);

    EXPECT_EQ(Bundles::Find("reef")->Needs(), std::vector<std::string>{"sea"});
    // The ids come sorted, though b was written before a.
    EXPECT_EQ(Resources::Ids("text"), (List<std::string>{"a", "b"}));
    EXPECT_FALSE(Resources::Has("sprite", "b"));
    const auto bytes = Resources::Bytes("text", "b");

    Bundles::Unload("reef");
    // The bytes are looked at after a further frame, to show that whoever holds them keeps them
    // alive.
    Step();
    EXPECT_FALSE(Resources::Has("text", "b"));
    EXPECT_EQ(bytes->view, std::string_view("\0\xff", 2));
}

TEST_F(BundleTest, ANewerOneAnswersForAllThatItHasUntilItGoes) {
    const auto textOf = [](const char* id) {
        const auto bytes = Resources::Bytes("text", id);
        return bytes ? std::string(bytes->view) : "none";
    };
    Bundles::Hold(Bundle::FromBytes(Bundle::Write("shore", {}, {{"text", "sand", "old"}, {"text", "shell", "old"}})));
    EXPECT_EQ(textOf("sand") + textOf("shell") + textOf("crab"), "oldoldnone");
    // Now tide answers for sand, but shell, which it lacks, still comes from shore. Unloading tide
    // uncovers the old sand again.
    Bundles::Hold(Bundle::FromBytes(Bundle::Write("tide", {}, {{"text", "crab", "new"}, {"text", "sand", "new"}})));
    EXPECT_EQ(textOf("sand") + textOf("shell") + textOf("crab"), "newoldnew");
    Bundles::Unload("tide");
    EXPECT_EQ(textOf("sand") + textOf("shell") + textOf("crab"), "oldoldnone");
}

TEST_F(BundleTest, WhatWasReadFromItIsFreedOverSomeFrames) {
    std::vector<std::string> ids;
    for (char letter = 'a'; letter <= 'z'; ++letter) ids.emplace_back(1, letter);
    std::vector<Bundle::Entry> entries;
    for (const std::string& id : ids) entries.push_back({Template::ResourceKind, id, "{}"});
    Bundles::Hold(Bundle::FromBytes(Bundle::Write("window", {}, entries)));
    // Refs don't keep the templates alive, so they can show which ones still exist.
    List<Ref<Template>> templates;
    for (const std::string& id : ids) templates.Add(Template::Load(id).Get());
    const auto left = [&] { return templates.Count([](const Ref<Template>& one) { return bool(one); }); };

    Bundles::Unload("window");
    EXPECT_FALSE(Template::Find("a"));
    Step();
    // The name is gone at once, but the objects go little by little: at most 5 of the 26 in the
    // first frame, so that a big bundle doesn't hold one up.
    EXPECT_GT(left(), 20);
    StepSeconds(1);
    EXPECT_EQ(left(), 0);
}

TEST_F(BundleTest, EveryCutAndEveryChangedByteIsRefused) {
    for (std::size_t i = 0; i < file.size(); ++i) {
        // A cut has to be noticed without a checksum. A changed byte is tried with the checksum,
        // which differs after a change of any single bit.
        EXPECT_THROW(Bundle::FromBytes(file.substr(0, i)), BundleError) << i;
        auto changed = file;
        changed[i] ^= 1;
        EXPECT_THROW(Bundle::FromBytes(changed, crc), BundleError) << i;
    }
    EXPECT_THROW(Bundle::FromBytes(file + "x"), BundleError);
    EXPECT_THROW(Bundle::Open(TemporaryFolder()), BundleError);
}

TEST_F(BundleTest, AFullCacheDropsWhatWasUsedLongestAgoAndThenWhatHasExpired) {
    WallClock::Set(DateTime(2026, 1, 1));
    BundleCache cache(TemporaryFolder());
    // Room for exactly two copies of the sample.
    cache.SetMaximumSize(2 * std::int64_t(file.size()));
    cache.SetExpirationDelay(3600);
    // A minute passes before a store, so no two bundles have the same age.
    const auto store = [&](const char* name) {
        WallClock::Advance(TimeSpan::FromMinutes(1));
        return cache.Store(name, first, reef);
    };
    store("old");
    store("unused");
    WallClock::Advance(TimeSpan::FromMinutes(1));
    // Loading counts as use. It makes unused the one that has waited longest, although old was
    // stored earlier, so unused has to make room for new.
    EXPECT_TRUE(cache.Load("old", first, crc));
    store("new");
    EXPECT_EQ(Files::FoldersIn(cache.Path()), (List<std::string>{"new", "old"}));

    cache.SetMaximumSize(1 << 20);
    // With the minute that store() adds, 3570 seconds have passed since new was stored, less than
    // the limit of 3600. The last use of old was a minute before that, 3630 seconds ago, so it has
    // expired.
    WallClock::Advance(TimeSpan::FromSeconds(3600 - 90));
    store("newest");
    EXPECT_EQ(Files::FoldersIn(cache.Path()), (List<std::string>{"new", "newest"}));

    cache.SetMaximumSize(10);
    // A bundle larger than the whole cache is refused before anything is dropped for it, so new
    // survives.
    EXPECT_FALSE(store("huge"));
    EXPECT_TRUE(cache.Contains("new", first));
}

TEST_F(BundleTest, ACacheKeepsVersionsApartDropsDamagedOnesAndStaysInItsFolder) {
    BundleCache cache(TemporaryFolder() + "/cache");
    cache.Store("reef", first, reef);
    cache.Store("reef", second, reef);
    // The version named here is the one that stays.
    cache.ClearVersions("reef", second);
    EXPECT_FALSE(cache.Contains("reef", first));
    EXPECT_TRUE(cache.Load("reef", second, crc));

    // A wrong checksum stands in for damage on disk. The load fails and also deletes the copy, so
    // the space is free again.
    EXPECT_FALSE(cache.Load("reef", second, crc + 1));
    EXPECT_EQ(cache.SpaceOccupied(), 0);

    // A neighbour of the cache folder, which a name with two dots would reach. Storing and
    // clearing must both refuse such names, leaving player in place and no folder called escaped.
    Files::Write(TemporaryFolder() + "/player/state", "dear");
    EXPECT_FALSE(cache.Store("../escaped", first, reef));
    EXPECT_FALSE(cache.ClearVersions(".."));
    EXPECT_EQ(Files::FoldersIn(TemporaryFolder()), (List<std::string>{"cache", "player"}));
}

}
}
