/*
 * Cooks small projects in a temporary folder and checks the bundles, the built-in pack, the served
 * files and the faults. A test writes sources with `Write`, runs `Cook`, and looks at the returned
 * `Result` or reads the output back through `BuiltIn`, `RowOf` and `NeedsOf`. Source, output and
 * cache stay in place between the cooks of one test, so a later cook shows what is reused,
 * repeated or forgotten. `KitStage` adds the ending ".testkit", with which one short file makes a
 * bundle with a name of its own.
 */
#include "tools/cook/Cook.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ProjectFolder.h"
#include "tools/cook/Stage.h"

#include <chrono>
#include <filesystem>

namespace Com::Velquor::Cook {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A stage of the cook for files that end in ".testkit". It turns each into a template, which it caches, and the description of a bundle.
class KitStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".testkit"}; }
    bool Expands() const override { return true; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        // The key holds the raw bytes, so "{ }" and "{  }" are two entries although they mean the
        // same JSON. The tests about reuse count on this to change a kit without changing its
        // meaning.
        const Bytes same = kitchen.Cached({"test kit", source.bytes}, [&] { return source.bytes; });
        // Parsing under the kit's own path makes a fault name the ".testkit" file and its line,
        // not the template that is made from it.
        kitchen.AddSource(source, source.id + ".template.jsonc", JsonValue::ParseFile(same, source.path));
        kitchen.AddSource(source, source.id + ".bundle.jsonc", R"({ "storage": "CDN", "loading": "OnDemand" })");
    }
};
COOK_STAGE(KitStage)

class CookTest : public EngineTest {
protected:
    // Other templates use "plain" as their base, and its height of 20 is how a test recognises it
    // after loading.
    CookTest() { Write("content/plain.template.jsonc", R"({ "size": [10, 20] })"); }

    void Write(const std::string& path, std::string_view text) { Files::Write(options.source + "/" + path, text); }
    Result Cook() { return Cook::Run(options); }

    // Needs a cook that has written the pack with this entry. An entry may be compressed or not,
    // so the signature decides.
    JsonValue BuiltIn(std::string_view id) {
        const std::string bytes(*Bundle::Open(options.out + "/builtin.pack")->Find("text", id));
        return JsonValue::Parse(Gzip::HasSignature(bytes) ? Gzip::Decompress(bytes) : bytes);
    }
    static JsonValue RowOf(const JsonValue& rows, std::string_view id) {
        return rows.Items().Find([&](const JsonValue& row) { return row["Id"].AsText() == id; });
    }
    // Finds the bundle's file through the index, since the tests don't know its full path. The
    // slash in the comparison keeps a name such as "hud" from matching "game-hud".
    std::vector<std::string> NeedsOf(const std::string& bundle) {
        const auto index = FromJson<CookedIndex>(*Files::Read(options.out + "/cooked.json"));
        return Bundle::Open(options.out + "/" + index->bundles.Find([&](const auto& file) { return file.ends_with("/" + bundle); }))
            ->Needs();
    }

    Options options{TemporaryFolder() + "/project", TemporaryFolder() + "/cooked", TemporaryFolder() + "/cache"};
};

// A folder without a bundle description is named after its path, so "game/slots" becomes
// "game-slots". The kit names its folder "Reef", and the subfolder "bonus" belongs to it too, as
// the row for "pearl" shows.
TEST_F(CookTest, FoldersBecomeBundlesThatKnowWhatTheyNeed) {
    Write("content/builtin/Popups/Alert.template.jsonc", R"({ "base": "plain" })");
    Write("game/slots/reel.template.jsonc", R"({ "base": "plain" })");
    Write("game/slots/spare.template.jsonc", R"({ "base": "meter" })");
    Write("game/hud/meter.template.jsonc", "{}");
    Write("game/reef/Reef.testkit", R"({ "children": { "left": { "base": "reel" } } })");
    Write("game/reef/bonus/pearl.template.jsonc", "{}");
    ASSERT_THAT(Cook().faults, IsEmpty());

    // Needs are passed on from bundle to bundle. Reef uses only "reel" from game-slots, but
    // "spare" in the same bundle is based on "meter", so Reef needs game-hud as well. The built-in
    // "plain" is not listed.
    EXPECT_THAT(NeedsOf("Reef"), ElementsAre("game-hud", "game-slots"));
    EXPECT_THAT(NeedsOf("game-hud"), IsEmpty());
    // Reef is not among the streaming bundles, because its kit asks for the storage "CDN".
    EXPECT_EQ(Files::FoldersIn(options.out + "/streaming/AssetBundles/Android"), (List<std::string>{"game-hud", "game-slots"}));

    const auto config = BuiltIn("gc");
    EXPECT_EQ(RowOf(config["AssetsManifest"], "pearl")["BundleId"], "Reef");
    EXPECT_EQ(RowOf(config["AssetsManifest"], "Alert")["Path"], "Popups/Alert");
    EXPECT_EQ(RowOf(config["AssetsManifest"], "Alert")["StorageType"], "Local");
    EXPECT_EQ(RowOf(config["AssetsBundles"], "Reef")["LoadingType"], "OnDemand");
    EXPECT_EQ(RowOf(config["AssetsBundles"], "game-hud")["LoadingType"], "PreLoad");

    CookedContent::SetFolder(options.out);
    ASSERT_TRUE(CookedContent::MountAll());
    // The height comes through three places: "left" in Reef is based on "reel" in game-slots,
    // which is based on "plain" in the built-in content with the size [10, 20]. This works only
    // after the bundles are mounted.
    EXPECT_EQ(Template::Load("Reef")->Instantiate()->FindChild("left")->LocalRect().Height(), 20);
}

// Features may write rows in a short form, as an object from id to value or to fields, and the
// cook turns them into lists of rows with an "Id". A list as a value is joined with "&", so [10,
// 2.5, "max"] becomes "10&2.5&max", and true becomes the text "true".
TEST_F(CookTest, RowsAndTextsOfAllFeaturesAreJoinedAndServed) {
    Write("game/a/a.rows.jsonc",
          R"({ "Settings": { "ConfigVersion": "9.6.0.7", "BetLevelUnlockLevels": [10, 2.5, "max"], "AllowClans": true } })");
    Write("game/b/b.rows.jsonc",
          R"({ "AssetsManifest": [{ "Id": "Other", "Path": "plain" }], "AssetBundleCache": { "Big": { "MaxSizeInMB": 5 } } })");
    Write("game/b/b.texts.jsonc", R"({ "Buy": "BUY", "Names": ["Lucky"] })");
    ASSERT_THAT(Cook().faults, IsEmpty());

    const auto config = BuiltIn("gc"), texts = BuiltIn("JSON/Localization/EN-US");
    EXPECT_EQ(RowOf(config["Settings"], "BetLevelUnlockLevels")["Value"], "10&2.5&max");
    EXPECT_EQ(RowOf(config["Settings"], "AllowClans")["Value"], "true");
    // The source row gives no type, so the cook has filled this in.
    EXPECT_EQ(RowOf(config["AssetsManifest"], "Other")["AssetType"], "SceneObject");
    EXPECT_EQ(RowOf(config["AssetBundleCache"], "Big")["MaxSizeInMB"], 5);
    EXPECT_EQ(RowOf(texts["Strings"], "Buy")["Value"], "BUY");
    // A list of texts becomes a table of its own, in which a text is both the id and the value of
    // its row.
    EXPECT_EQ(RowOf(texts["Names"], "Lucky")["Value"], "Lucky");

    const auto served = [&](const std::string& path) {
        return JsonValue::Parse(Gzip::Decompress(Files::Read(options.out + "/cdn/" + path).value()));
    };
    // The name of the config follows the "ConfigVersion" from the rows above, with underscores for
    // dots. The texts have a version of their own, which that setting doesn't change.
    EXPECT_TRUE(served("ClientConfigs/game_config_9_6_0_7.bytes") == config);
    EXPECT_TRUE(served("ClientConfigs/Localization/EN-US_9_6_0_1.bytes") == texts);
}

TEST_F(CookTest, AMachinesFilesBeginWithItsTitleOrItsPrefix) {
    Write("game/machines/kit/plain.machine.jsonc", Files::Read(ProjectFolder() + "/game/machines/kit/plain.machine.jsonc").value());
    Write("game/machines/z/PeakPrize/PeakPrize.machine.jsonc", R"({ "prefix": "PP_", "symbols": { "A": { "count": 9 } } })");
    // The first name begins with the title "PeakPrize", the second with the prefix "PP_", and the
    // third with neither, so only the third is a fault.
    for (const char* name : {"PeakPrizeCap", "PP_Cap", "snowCap"})
        Write(Format("game/machines/z/PeakPrize/{0}.template.jsonc", name), "{}");
    auto faults = Cook().faults;
    ForgetErrors(); // the test's project lacks the files that a machine's look needs
    // Drops the faults about other things. The phrase must match the cook's message, or the list
    // ends up empty and the check below fails.
    std::erase_if(faults, [](const std::string& fault) { return fault.find("begin with its title") == fault.npos; });
    EXPECT_THAT(faults, ElementsAre(testing::HasSubstr("snowCap.template.jsonc:1")));
}

TEST_F(CookTest, AFaultNamesFileAndLineAndNothingIsWritten) {
    // These three files stay for all cases. They hold the setting and the text that later cases
    // define a second time, and a template outside the built-in content that built-in content may
    // not use.
    Write("game/a/first.rows.jsonc", R"({ "Settings": { "SDFPS": 1 } })");
    Write("game/a/first.texts.jsonc", R"({ "Taken": "!" })");
    Write("game/a/feature.template.jsonc", "{}");
    const struct {
        std::string path, text, place, problem;
    } cases[] = {
        {"game/z/x.template.jsonc", "{\n\"size\": [1,, 2] }", ":2:", ""},
        {"game/z/x.template.jsonc", "{\n\n\"sice\": 1 }", ":3:", "sice"},
        {"game/z/x.template.jsonc", "{\n\"component\": \"Nobody\" }", ":2:", "Nobody"},
        {"game/z/x.template.jsonc", "{\n\"base\": \"nothing\" }", ":2:", "nothing"},
        {"game/z/x.template.jsonc", "{\n\"sprite\": \"unpainted\" }", ":2:", "unpainted"},
        {"game/z/x.template.jsonc", "{\n\"params\": { \"title\": \"@Unsaid\" } }", ":2:", "no text \"Unsaid\""},
        {"game/z/X.testkit", "{ \"size\": 1,\n\"children\": { \"a\": {},\n\"b\": { \"sice\": 1 } } }", ":3:", "sice"},
        {"game/z/plain.template.jsonc", "{}", ":1:", "content/plain.template.jsonc"},
        {"content/x.template.jsonc", R"({ "base": "feature" })", ":1:", "built-in content cannot use"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": {\n\"SDFPS\": 2 } }", ":2:", "first at game/a/first.rows.jsonc:1"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": [{ \"Id\": \"HDFPS\",\n\"Valeu\": \"\" }] }", ":2:", "Valeu"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": [\n{ \"Value\": \"\" }] }", ":2:", "\"Id\""},
        {"game/z/x.rows.jsonc", "{ \"Setings\": {\n\"a\": 1 } }", ":2:", "Setings"},
        {"game/z/x.rows.jsonc", "{ \"AudioManifest\": [\n{ \"Id\": \"a\", \"Path\": \"unheard\" }] }", ":2:", "unheard"},
        {"game/z/x.texts.jsonc", "{\n\"Taken\": \"?\" }", ":2:", "first at game/a/first.texts.jsonc:1"},
        {"game/z/x.texts.jsonc", "{\n\"Number\": 5 }", ":2:", "text"},
        {"game/z/x.text.jsonc", "{}", ":1:", "ending"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": {\n\"HDFSP\": 1 } }", ":2:", "HDFSP"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": {\n\"HDFPS\": \"many\" } }", ":2:", "number"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": {\n\"AllowBingo\": \"many\" } }", ":2:", "true or false"},
        {"game/z/x.rows.jsonc", "{ \"InboxTemplate\": { \"a\": {\n\"AssetId\": \"unpainted\" } } }", ":2:", "unpainted"},
        {"game/z/x.bundle.jsonc", "{\n\"storage\": \"Cloud\" }", ":2:", "Bundled"},
        {"game/z/x.rows.jsonc", "{ \"Settings\": {\n\"BlackjackBustAudioId\": \"unheard\" } }", ":2:", "no sound \"unheard\""},
        {"game/z/x.rows.jsonc", "{ \"SlotsSymbol\": [\n{ \"Id\": \"a\", \"SymbolSoundId\": \"unheard\" }] }",
         ":2:", "no sound \"unheard\""},
        {"game/z/x.template.jsonc", "{\n\"params\": { \"line\": \"PlayAudioClip(unheard) + pulse\" } }", ":2:", "no sound \"unheard\""},
        {"game/machines/z/Reef/ReefX.template.jsonc", "{\n\"params\": { \"symbolSettings\": [\"Perl\"] } }", ":2:", "no setting \"Perl\""},
        {"game/machines/z/shared.template.jsonc", "{\n\"params\": { \"symbolSettings\": [\"Perl\"] } }", ":2:", "no setting \"Perl\""},
        {"game/machines/z/shared.template.jsonc", "{\n\"params\": { \"lamp\": \"Red\", \"lampSetting\": \"${lamp}Perl\" } }",
         ":2:", "no setting"},
        {"game/z/x.bmp", "", ":1:", "no stage"},
    };
    for (const auto& [path, text, place, problem] : cases) {
        Write(path, text);
        // Exactly one fault may come out, so a mistake that sets off further faults fails the case
        // too.
        EXPECT_THAT(Cook().faults, ElementsAre(AllOf(testing::StartsWith(path + place), testing::HasSubstr(problem)))) << text;
        // Without this, the fault would still be there in the cooks of the later cases that use
        // another path.
        Files::Delete(options.source + "/" + path);
    }
    // The output folder was never made, since each cook above had a fault and `keepsGoing` was not
    // set.
    EXPECT_FALSE(Files::FolderExists(options.out));
    ForgetErrors();
}

TEST_F(CookTest, ATemplateIsBuiltAgainWhenAnythingThatItUsesHasChanged) {
    const auto faultsWith = [&](const std::string& path, const char* text) {
        Write(path, text);
        return Cook().faults;
    };
    // "shell" is based on "pearl" and adds to its child "gloss", so a change to "pearl" can make
    // "shell" right or wrong although its own file stays the same.
    Write("game/reef/shell.template.jsonc", R"({ "base": "pearl", "children": { "gloss": { "size": 8 } } })");
    ASSERT_THAT(faultsWith("game/hud/pearl.template.jsonc", R"({ "params": { "hue": 1 } })"), IsEmpty());
    // A change to an unrelated file makes the cook run again while both templates stay as they
    // were.
    ASSERT_THAT(faultsWith("game/a/a.texts.jsonc", "{}"), IsEmpty());
    EXPECT_THAT(NeedsOf("game-reef"), ElementsAre("game-hud")) << "it was not built, but is still known";

    EXPECT_THAT(faultsWith("game/hud/pearl.template.jsonc", R"({ "params": { "hue": 1 }, "children": { "gloss": { "hue": 2 } } })"),
                testing::SizeIs(2));
    // "pearl" has no "gloss" now, so "shell" simply brings the child itself, and both are fine
    // again.
    EXPECT_THAT(faultsWith("game/hud/pearl.template.jsonc", "{}"), IsEmpty());
    EXPECT_THAT(faultsWith("game/reef/crab.template.jsonc", R"({ "sprite": "unpainted" })"), testing::SizeIs(1));
    // The extra space is enough to change the texts file. The fault comes from "crab", which has
    // not changed since the last cook but must be reported again.
    EXPECT_THAT(faultsWith("game/a/a.texts.jsonc", "{ }"), testing::SizeIs(1)) << "a fault stays until it is mended";
    ForgetErrors();
}

// "pages" has a Pager but no "content" in its viewport. That is no fault, because "Whole" is based
// on it and supplies the object. "Broken" is no base for anything and misspells the name, so it is
// reported.
TEST_F(CookTest, AViewThatFindsNoObjectForAReferenceIsAFaultUnlessItsTemplateIsABase) {
    Write("game/z/pages.template.jsonc", R"({ "Pager": {}, "children": { "viewport": {} } })");
    Write("game/z/Whole.template.jsonc", R"({ "base": "pages", "children": { "viewport": { "children": { "content": {} } } } })");
    EXPECT_THAT(Cook().faults, IsEmpty());
    Write("game/z/Broken.template.jsonc", R"({ "base": "pages", "children": { "viewport": { "children": { "contents": {} } } } })");
    EXPECT_THAT(Cook().faults, ElementsAre("game/z/Broken.template.jsonc:1: the Pager on [Broken] finds no content"));
}

// The art file fails, so there is no sprite "pearl" for the three templates that use it, in the
// same folder, below it and elsewhere. Only the cause is reported, not these three. The
// misspelling in "other" has nothing to do with it and must still appear.
TEST_F(CookTest, AFaultyFileIsNotHiddenByWhatItsNeighboursMissOfIt) {
    Write("game/z/pearl.art.jsonc", R"({ "pearl": { "recipe": "nothing" } })");
    Write("game/z/shell.template.jsonc", R"({ "sprite": "pearl" })");
    Write("game/z/reef/mussel.template.jsonc", R"({ "sprite": "pearl" })");
    Write("game/a/clam.template.jsonc", R"({ "sprite": "pearl" })");
    Write("game/a/other.template.jsonc", R"({ "sice": 1 })");
    EXPECT_THAT(Cook().faults,
                ElementsAre(testing::StartsWith("game/a/other.template.jsonc"), testing::StartsWith("game/z/pearl.art.jsonc")));
    ForgetErrors();
}

// The faulty row is left out and the rest is written: SDFPS keeps the value it had before, while
// HDFPS from the same file gets its new one. The second cook finds unchanged files but must not
// call itself up to date and lose the fault.
TEST_F(CookTest, KeepingGoingWritesTheRestAndReportsAgainNextTime) {
    options.keepsGoing = true;
    Write("game/a/a.rows.jsonc", R"({ "Settings": [{ "Id": "SDFPS", "Valeu": "1" }, { "Id": "HDFPS", "Value": "1" }] })");
    EXPECT_EQ(Cook().faults.size(), 1u);
    EXPECT_EQ(Cook().faults.size(), 1u);
    const auto settings = BuiltIn("gc")["Settings"];
    EXPECT_EQ(RowOf(settings, "SDFPS")["Value"], "18") << "the seed";
    EXPECT_EQ(RowOf(settings, "HDFPS")["Value"], "1");
}

TEST_F(CookTest, OnlyWhatHasChangedIsCookedAgainAndGetsANewVersion) {
    // A bundle's folder holds one folder for each version, so these names tell whether a bundle
    // got a new version.
    const auto versions = [&](const std::string& bundle) { return Files::FoldersIn(options.out + "/cdn/AssetBundles/Android/" + bundle); };
    Write("game/reef/Reef.testkit", "{}");
    Write("game/cave/Cave.testkit", "{ }");
    EXPECT_EQ(Cook().made, 2);
    const auto reef = versions("Reef"), cave = versions("Cave");
    EXPECT_TRUE(Cook().wasUpToDate);

    Write("game/cave/Cave.testkit", R"({ "scale": 2 })");
    const auto result = Cook();
    EXPECT_EQ(std::pair(result.made, result.reused), std::pair(1, 1));
    EXPECT_EQ(versions("Reef"), reef);
    // One folder means that the old version was deleted when the new one was written.
    EXPECT_EQ(versions("Cave").Count(), 1);
    EXPECT_NE(versions("Cave"), cave);
    EXPECT_EQ(Files::FilesIn(options.out + "/cdn/AssetsManifest/Android").Count(), 1);

    // The sources are unchanged here, so the cook has to notice that a file of its output is gone.
    Files::Delete(options.out + "/builtin.pack");
    EXPECT_FALSE(Cook().wasUpToDate);
    EXPECT_TRUE(Files::Exists(options.out + "/builtin.pack"));
}

// Using a cache entry makes it young again, and old entries are deleted only after the cook, so
// even an entry of 40 days can still be used by the cook that would otherwise delete it.
TEST_F(CookTest, WhatNoCookHasUsedForAMonthIsForgotten) {
    const auto waitAndCook = [&](int days, const char* cave) {
        // Instead of waiting, this sets the time of the cached files back. Ages add up over
        // several calls until a cook uses the file.
        for (const auto& file : std::filesystem::recursive_directory_iterator(options.cache))
            if (file.is_regular_file()) std::filesystem::last_write_time(file, file.last_write_time() - std::chrono::days(days));
        Write("game/cave/Cave.testkit", cave);
        return Cook().made;
    };
    Write("game/reef/Reef.testkit", "{}");
    Write("game/cave/Cave.testkit", "{ }");
    Cook();
    EXPECT_EQ(waitAndCook(20, "{  }"), 1);
    // "{ }" was last used 40 days ago, but this cook uses it before old entries are deleted, so
    // nothing is made.
    EXPECT_EQ(waitAndCook(20, "{ }"), 0) << "it is deleted after the cook";
    EXPECT_EQ(waitAndCook(20, "{  }"), 0);
    // Now "{ }" is 60 days old and "{  }" is 40, and this cook uses neither, so both are deleted.
    // The reef is 40 days old too, but it is used and stays. That is why the last cook has to make
    // "{ }" again, and only that.
    EXPECT_EQ(waitAndCook(40, "{   }"), 1);
    EXPECT_EQ(waitAndCook(1, "{ }"), 1) << "only the reef was in use";
}

}
}
