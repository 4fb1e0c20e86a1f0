#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {

namespace {

struct PooledTile : BaseViewComponent, IPoolObject {
    void OnTakenFromPool() override { isInUse = true; }
    void OnReturnedToPool() override { isInUse = false; }
    void Destroy() override { BaseViewComponent::Destroy(); }

    bool isInUse = false;
    FIELDS(PooledTile, BaseViewComponent)
};
COMPONENT(PooledTile)

struct PooledTicket : Object, IPoolObject {
    void OnTakenFromPool() override { ++uses; }
    void OnReturnedToPool() override {}
    void Destroy() override {}

    int uses = 0;
};

struct PoolsTest : FrameworkTest {
    Ref<PooledTile> MakeTile() {
        ++made;
        return SceneObject::Create("tile")->Add<PooledTile>();
    }

    Ref<IObjectPoolManager> pools = GameEngine::ObjectPoolManager();
    int made = 0;
};

using SceneHelpersTest = FrameworkTest;
using LaunchTest = FrameworkTest;
using namespace SceneObjectExtensions;

}

TEST_F(PoolsTest, ATypedPoolMakesWhatItLacksAndKeepsOnlySoMany) {
    pools->CreatePool<PooledTile>({this, &PoolsTest::MakeTile}, 2, 3);
    const auto reel = SceneObject::Create("reel");
    List<Ref<PooledTile>> tiles;
    for (int i = 0; i < 5; ++i) {
        const auto tile = tiles.Add(pools->GetInstanceFromPool<PooledTile>());
        EXPECT_TRUE(tile->isInUse);
        EXPECT_FALSE(IsVisible(tile));
        SetParentAndResetTransform(tile, reel);
    }
    EXPECT_EQ(made, 5);

    ReturnAllChildrenToPool<PooledTile>(reel);
    Step();
    EXPECT_EQ(reel->ChildCount(), 0);
    EXPECT_EQ(pools->NumberOfAvailableObjectsInPool<PooledTile>(), 3);
    EXPECT_FALSE(tiles[0] || tiles[1]);
    EXPECT_EQ(pools->GetInstanceFromPool<PooledTile>(), tiles[2]);

    pools->DestroyPool<PooledTile>();
    Step();
    EXPECT_FALSE(tiles[3] || tiles[4]);
    EXPECT_FALSE(pools->GetInstanceFromPool<PooledTile>());
    ExpectError("Could not find an object pool for [PooledTile]");
}

TEST_F(PoolsTest, AManualPoolHandsOutOnlyTheLivingThatItWasGiven) {
    const auto stray = MakeTile(), kept = MakeTile(), doomed = MakeTile();
    pools->ReturnInstanceToManualPool("wild", stray);
    pools->CreateManualPool("wild");
    pools->ReturnInstanceToManualPool("wild", kept);
    pools->ReturnInstanceToManualPool("wild", doomed);
    doomed->Destroy();

    EXPECT_EQ(pools->GetInstanceFromManualPool<PooledTile>("wild"), kept);
    EXPECT_FALSE(pools->GetInstanceFromManualPool<PooledTile>("wild"));
    Step();
    EXPECT_FALSE(stray);
}

TEST_F(PoolsTest, APoolKeepsPlainObjectsAlive) {
    pools->CreatePool<PooledTicket>();
    pools->ReturnInstanceToPool(pools->GetInstanceFromPool<PooledTicket>());
    Step();
    EXPECT_EQ(pools->GetInstanceFromPool<PooledTicket>()->uses, 2);
}

TEST_F(SceneHelpersTest, SearchesDifferInWhatTheyInclude) {
    const auto root = Instantiate(R"({"name": "Root", "component": "PooledTile", "children": {
        "shown": { "component": "PooledTile" }, "hidden": { "active": false, "children": { "deep": { "component": "PooledTile" } } } }})");
    EXPECT_EQ(GetComponentsInAllChildren<PooledTile>(root).Count(), 2);
    EXPECT_EQ(GetComponentsImplementing<IPoolObject>(root, true).Count(), 2);
    EXPECT_TRUE(GetViewComponentImplementing<IPoolObject>(root));
    EXPECT_THAT(GetChildCompHierarchyNames<PooledTile>(root), testing::ElementsAre("Root", "Root > shown", "Root > hidden > deep"));
}

TEST_F(SceneHelpersTest, ChildrenAreRemovedOrSetFree) {
    const auto root = Instantiate(R"({"children": { "a": {}, "b": {}, "c": {} }})");
    const auto a = root->Child(0), b = root->Child(1);
    RemoveAllChildrenExcept(root, {b});
    SetParentAndResetTransform(b, nullptr);
    ExpectError("Invalid arguments Child/Name[");
    EXPECT_EQ(b->Parent(), root);
    RemoveAllChildren(root, false);
    Step();
    EXPECT_FALSE(a);
    EXPECT_EQ(GetPath(b), "b");
}

TEST_F(LaunchTest, TheSplashLeadsThroughTheLoaderToTheGame) {
    AddTemplate("Splash", R"({"component": "SplashScreenComponent"})");
    AddTemplate("GameLoader", R"({"component": "GameSceneLauncher", "mainGameSceneName": "TestGame"})");
    Scene::Load("Splash");
    Step();
    Step(89);
    EXPECT_EQ(Scene::ActiveName(), "Splash");
    Step();
    EXPECT_EQ(Scene::ActiveName(), "GameLoader");
    Step();
    EXPECT_EQ(Scene::ActiveName(), "TestGame");
}

TEST_F(LaunchTest, ASplashWithoutItsTargetComplainsOnceAndStays) {
    Instantiate(R"({"component": "SplashScreenComponent", "targetSceneName": "Nowhere"})");
    StepSeconds(4);
    ExpectError("Invalid target scene [Nowhere]", 1);
    EXPECT_EQ(Scene::ActiveName(), "TestGame");
}

}
