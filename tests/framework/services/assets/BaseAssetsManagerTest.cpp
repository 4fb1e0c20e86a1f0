/*
 * Checks how the assets service shares loads, counts uses, fails, batches and brings sprite
 * atlases, and how the view helpers build on it. The main fixture publishes "reef" and "cave", and
 * each test starts with the manifest synced and `heard` empty. Answers are compared as one joined
 * text, so their order and number are checked along with their content. The last two tests stand
 * apart: one holds loads back by hand, the other runs on the content that comes with the app.
 */
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/assets/BaseAssetEvent.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/assets/views/AssetsUtils.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "framework/ui/screens/IUIManager.h"
#include "tests/framework/services/assets/AssetsTest.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

class BaseAssetsManagerTest : public AssetsTest {
protected:
    BaseAssetsManagerTest() {
        Publish("reef");
        Publish("cave");
    }

    // The row's id and the template's path differ on purpose: "Bar" is what callers ask for,
    // "Parts/Bar" is the name that the instantiated object carries.
    void AddBuiltIn(const std::string& id) {
        AddTemplate("Parts/" + id, "{}");
        AddRows(Format(
            R"({{ "AssetsManifest": [{{ "Id": "{0}", "Path": "Parts/{0}", "AssetType": "SceneObject", "StorageType": "local" }}] }})", id));
    }

    void LoadBatch(const List<std::string>& ids) {
        assets->LoadAssetsBatch(ids, Hear<Ptr<IGameAssetsBatch>>("batch ok"), Hear<Ptr<IGameAssetsBatch>>("batch failed"));
    }
};

TEST_F(BaseAssetsManagerTest, OneLoadServesAllCallersButThoseWhoWithdraw) {
    // Kept in a variable because the same delegate has to be handed to UnloadAsset, which tells
    // the service whose request is withdrawn.
    const auto withdrawn = Hear<Ptr<IGameAsset>>("withdrawn");
    LoadAsset("reefView", "a");
    assets->LoadAsset("reefView", withdrawn, {});
    LoadAsset("reefView", "b");
    assets->UnloadAsset("reefView", withdrawn);
    EXPECT_EQ(Answers(), "a ok, b ok");
    EXPECT_EQ(Downloads("reef"), 1);

    LoadAsset("reefView", "c");
    // Read without a step in between: an asset that is already loaded answers inside the call.
    EXPECT_EQ(heard, List<std::string>{"c ok"});
}

TEST_F(BaseAssetsManagerTest, AnAssetStaysUntilEveryUseIsGivenBack) {
    GameEngine::AddEventListener(BaseAssetEvent::OnAssetDestroyed, Hear<const Ptr<IGameEvent>&>("destroyed"));
    LoadAsset("reefView", "a");
    Answers();
    EXPECT_EQ(assets->InstantiateSceneObjectFromAvailableSources("reefView")->Name(), "reefView");
    EXPECT_TRUE(assets->GetLoadedAsset<Template>("reefView"));
    EXPECT_FALSE(assets->GetLoadedAsset<Material>("reefView"));
    ExpectError("Invalid game asset type [Material] for asset [reefView] of type [SceneObject]", 1);

    // The load and the calls above hold two uses between them, so the first unload leaves the
    // asset in place and the second destroys it.
    assets->UnloadAsset("reefView");
    EXPECT_EQ(assets->NumberOfLoadedAssets(), 1);
    assets->UnloadAsset("reefView");
    EXPECT_EQ(assets->NumberOfLoadedAssets(), 0);
    EXPECT_EQ(Answers(), "destroyed");
}

TEST_F(BaseAssetsManagerTest, AFailedAssetCanBeAskedForAgain) {
    backend->Command("fail http reef");
    // The new request is made from inside the failure callback, so the service must be done with
    // the failed load by the time it calls back. Otherwise the second request would join a load
    // that has already ended.
    assets->LoadAsset("reefView", {}, {this, [this] { LoadAsset("reefView", "again"); }});
    LoadAsset("nothing", "unknown");
    // An id without a manifest row needs no download, so its failure is heard before the second
    // try for "reefView" succeeds. The first failure adds no text of its own.
    EXPECT_EQ(Answers(), "unknown failed, again ok");
    ExpectError("Could not find an IAssetManifestVO for [nothing]", 2);
    ExpectError("Failed to load asset [reefView]", 1);
    ExpectError("reef");
}

TEST_F(BaseAssetsManagerTest, WhoeverAsksIsAnsweredOnceThoughOthersUnloadMeanwhile) {
    // "sea" needs "cave", so the batch below waits for a chain of bundles while the unloads come
    // in between.
    Publish("sea", {.needs = {"cave"}});
    LoadBatch({"seaView", "reefView"});
    LoadAsset("reefView", "a");
    Step();
    assets->UnloadAsset("reefView");
    // Neither kind of unloading may take a bundle away from callers who still wait for it.
    for (const bool isForced : {false, true}) assets->UnloadAllAssetsBundles(isForced);
    // Which of the two answers comes first is left open, so only their presence is checked.
    EXPECT_THAT(Answers(), testing::AllOf(testing::HasSubstr("batch ok"), testing::HasSubstr("a ok")));
    EXPECT_EQ(heard.Count(), 0);
    EXPECT_TRUE(assets->IsIdle());

    // The same call that changed nothing during the loads does unload now that the service is
    // idle.
    assets->UnloadAllAssetsBundles();
    EXPECT_FALSE(assets->IsBundleLoaded("reef") || assets->IsBundleLoaded("sea"));

    // A bundle loaded ahead does not count as awaited in this sense: unloading drops the request,
    // and its delegate is never called.
    assets->LazyLoadBundle("cave", AssetLoadPriorityEnum::Low, Hear<Ptr<IAssetBundle>>("loaded ahead"));
    assets->UnloadAllAssetsBundles();
    EXPECT_EQ(Answers(), "");
}

TEST_F(BaseAssetsManagerTest, AssetsComeStraightFromALoadedBundleOrFromTheBuiltInResources) {
    EXPECT_FALSE(assets->IsAssetLoaded("reefSprite"));
    EXPECT_FALSE(assets->IsAssetCached("reefSprite"));
    EXPECT_FALSE(assets->InstantiateSceneObjectFromAvailableSources("reefView"));
    ExpectError("Could not load template [reefView]", 1);

    LoadBundle("reef");
    Answers();
    EXPECT_TRUE(assets->IsAssetLoaded("reefSprite") && assets->IsAssetCached("reefSprite"));
    EXPECT_EQ(assets->GetLoadedAsset<Sprite>("reefSprite")->Name(), "reefSprite");
    EXPECT_TRUE(assets->InstantiateSceneObjectFromAvailableSources("reefView"));
    // Assets taken straight from a loaded bundle do not enter the count of loaded assets, so there
    // is nothing to give back for them.
    EXPECT_EQ(assets->NumberOfLoadedAssets(), 0);

    AddBuiltIn("Bar");
    EXPECT_EQ(assets->InstantiateSceneObjectFromAvailableSources("Bar")->Name(), "Parts/Bar");
    // With `true` as the last argument the answer waits for a later step, even though a built-in
    // asset is there at once. Callers can then rely on not being called back inside their own
    // call.
    assets->LoadAsset("Bar", Hear<Ptr<IGameAsset>>("later"), {}, true);
    EXPECT_TRUE(heard.IsEmpty());
    EXPECT_EQ(Answers(), "later");
}

TEST_F(BaseAssetsManagerTest, ABatchAnswersOnceAndAFailedOneGivesBackOnlyWhatNobodyElseAwaits) {
    AddBuiltIn("Bar");
    backend->Command("fail http reef");
    LoadBatch({"Bar", "reefView", "caveView"});
    LoadAsset("caveView", "other");
    EXPECT_EQ(Answers(), "batch failed, other ok");
    // "Bar" and "caveView" had both been asked for by the failed batch. "Bar" is given back, but
    // "caveView" stays because the separate request also wants it.
    EXPECT_EQ(assets->LoadedAssetsIDs(), List<std::string>{"caveView"});
    ExpectError("Loading batch [Batch id: 0] failed. Failed to load asset [reefView].", 1);
    ExpectError("reef");

    // An id that occurs twice must not keep the batch waiting or make it answer twice.
    LoadBatch({"Bar", "reefView", "reefView", "caveSprite"});
    EXPECT_EQ(Answers(), "batch ok");
    EXPECT_TRUE(assets->IsIdle());

    // An empty id fails the batch inside the call, so `heard` is read without a step. Batches are
    // numbered from 0, which makes this third one number 2.
    LoadBatch({"Bar", ""});
    EXPECT_EQ(heard, List<std::string>{"batch failed"});
    ExpectError("no id", 1);
    ExpectError("Batch id: 2", 1);
}

TEST_F(BaseAssetsManagerTest, AtlasesLoadWithTheirBundleOrOnRequestAsTheirRowsSay) {
    const struct {
        std::string type;
        bool withBundle, onRequest;
    } cases[] = {{"BundleOrRequested", true, true}, {"WithBundle", true, false}, {"OnRequested", false, true}};
    // Every round puts a row with another LoadingType in place of the last one, then tries both
    // ways to the atlas: along with its bundle, and by a request from the engine.
    for (const auto& [type, withBundle, onRequest] : cases) {
        AddRows(Format(R"({{ "SpriteAtlasManifest": [{{ "Id": "reefAtlas", "Path": "reefAtlas", "BundleId": "reef", "StorageType": "CDN",
                                                       "AssetExtension": ".atlas", "LoadingType": "{0}" }}] }})",
                       type));
        assets->LoadBundleWithSpriteAtlases("reef", Hear<Ptr<IAssetBundle>>("ok"), {});
        EXPECT_EQ(Answers(), "ok");
        EXPECT_EQ(assets->LoadedAssetsIDs().Contains("reefAtlas"), withBundle) << type;

        // Without this the request below could be served by what the bundle load has left behind.
        assets->UnloadAllAssetsBundles();
        SpriteAtlas::Requested()("reefAtlas", {this, [this](Ptr<SpriteAtlas> atlas) { heard.Add(atlas->Name()); }});
        EXPECT_EQ(Answers(), onRequest ? "reefAtlas" : "") << type;
        assets->UnloadAllAssetsBundles();
    }
}

TEST_F(BaseAssetsManagerTest, AnAtlasViewHidesUntilItsLastAtlasIsThere) {
    const auto view = R"({ "component": "SpriteAtlasView", "expectedSpriteAtlases": ["reefAtlas", "caveAtlas"] })";
    LoadBundle("reef");
    Answers();
    // Only "reef" is loaded at this point, so the view still misses "caveAtlas" and has to bring
    // in its bundle itself.
    const auto waiting = Instantiate(view);
    EXPECT_FALSE(waiting->IsActiveInHierarchy());
    EXPECT_TRUE(StepUntil([&] { return waiting->IsActiveInHierarchy(); }));
    EXPECT_TRUE(assets->IsBundleLoaded("cave"));
    // With both atlases present, a second view must be visible at once, without a step.
    EXPECT_TRUE(Instantiate(view)->IsActiveInHierarchy());
}

TEST_F(BaseAssetsManagerTest, AnImageTakesItsSpriteFromThePreferredAtlasOnceThatIsThere) {
    const auto image =
        Instantiate(R"({ "component": "ImagePreferredSpriteAtlas", "preferredSpriteAtlas": "reefAtlas", "Image": {} })")->Get<Image>();
    // The image starts with a separate sprite that merely has the same name. Once the atlas is
    // there, it must hold the very object that Sprite::Load returns.
    image->SetSprite(Create<Sprite>("reefSprite", SpriteRecord()));
    LoadAsset("reefAtlas", "atlas");
    Answers();
    EXPECT_EQ(image->GetSprite(), Sprite::Load("reefSprite"));
}

TEST_F(BaseAssetsManagerTest, AnImageShowsTheSpriteThatWasAskedForLast) {
    const auto image = SceneObject::Create("icon")->Add<Image>();
    const auto placeholder = Create<Sprite>("placeholder", SpriteRecord());
    LoadBundle("cave");
    Answers();

    ImageExtension::LoadSprite(image, "reefSprite", placeholder);
    EXPECT_EQ(image->ShownSprite(), placeholder);
    // "cave" is loaded and "reef" is not, so the later request is served first. The second that
    // follows gives "reefSprite" time to arrive, and it must not replace the newer choice.
    ImageExtension::LoadSprite(image, "caveSprite");
    StepSeconds(1);
    EXPECT_EQ(image->ShownSprite()->Name(), "caveSprite");

    ImageExtension::UnloadSprite(image, placeholder);
    // The sprite is available immediately, so the placeholder must not show in between.
    ImageExtension::LoadSprite(image, "caveSprite", placeholder);
    EXPECT_EQ(image->ShownSprite()->Name(), "caveSprite");

    // With `false` the sprite does not go into the image's override, which is empty afterwards.
    ImageExtension::LoadSprite(image, "reefSprite", placeholder, false);
    EXPECT_EQ(image->ShownSprite()->Name(), "reefSprite");
    EXPECT_FALSE(image->OverrideSprite());
}

TEST_F(BaseAssetsManagerTest, AThemeAssetReplacesWhatItsParentHeld) {
    AddBuiltIn("Sky");
    AddBuiltIn("SkyWinter");
    const auto parent = SceneObject::Create("background");
    ThemeHelper::InstantiateThemeAsset(parent, "Sky");
    SetSetting("CurrentThemeSuffix", "Winter");
    // The suffix is appended to the id, so "Sky" now finds "SkyWinter". The old child has to be
    // gone when the call returns, as no step follows.
    ThemeHelper::InstantiateThemeAsset(parent, "Sky");
    EXPECT_FALSE(parent->FindChild("Parts/Sky"));
    EXPECT_TRUE(parent->FindChild("Parts/SkyWinter"));
}

using AssetsUtilsTest = UITest;

TEST_F(AssetsUtilsTest, TheSpinnerShowsWhileAnAssetLoadsAndStaysAfterAFailure) {
    int loaded = 0, failed = 0;
    const auto load = [&](const std::string& id) {
        AssetsUtils::LoadAsset(id, true, {this, [&] { ++loaded; }}, {this, [&] { ++failed; }});
    };
    // While this is set, a load stays open until LetArrive, which gives the test a moment in which
    // the spinner can be seen.
    assets->holdsLoads = true;
    load("ModalCanvas");
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
    assets->LetArrive("ModalCanvas");
    // This one finds the asset already there, so it counts as loaded at once and must not leave a
    // spinner behind.
    load("ModalCanvas");
    EXPECT_EQ(loaded, 2);
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());

    assets->holdsLoads = false;
    load("nothing");
    EXPECT_EQ(failed, 1);
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
    ExpectError("[nothing]");
}

using CookedAssetsTest = FrameworkTest;

TEST_F(CookedAssetsTest, EveryAssetThatComesWithTheAppLoadsByItsId) {
    UseCookedContent(false);
    List<std::string> ids;
    // A generic lambda, because the three lists hold different row types. Rows stored on the CDN
    // are left out, since they do not come with the app.
    const auto add = [&](const auto& rows) {
        for (const auto& row : rows)
            if (row->StorageType() != AssetStorageTypeEnum::CDN) ids.Add(row->AssetId());
    };
    add(GameEngine::GetVOList<IAssetManifestVO>());
    add(GameEngine::GetVOList<IAudioManifestVO>());
    add(GameEngine::GetVOList<ISpriteAtlasManifestVO>());
    // Guards against a pass without substance: if no rows had been read, the batch would have next
    // to nothing to load.
    ASSERT_TRUE(ids.Contains("ModalCanvas"));

    bool isLoaded = false;
    // No failure delegate is given; if one id fails, `isLoaded` stays false and the wait below
    // runs out.
    GameEngine::AssetsManager()->LoadAssetsBatch(ids, {this, [&] { isLoaded = true; }}, {});
    EXPECT_TRUE(StepUntil([&] { return isLoaded; }));
}

}
}
