#pragma once
#include "engine/ui/graphics/Label.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {

// The running game with a top bar of the test's own, and a player with 1,000 coins.
class HudTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        for (const auto& other : Scene::Root().GetAllInChildren<PlayerTopBarView>()) other->Destroy();
        SetCoins(1000);
        host =
            Instantiate(R"({"base": "screen", "sortingOrder": 20000, "children": {"host": {"base": "topBarHost", "sortingOrder": 20001}}})")
                ->GetInChildren<TopBarHostComponent>();
        host->Populate();
        Step();
    }

    Ref<PlayerTopBarView> Bar() const { return host->TopBarView(); }
    Ref<PlayerStatsView> Counters() const { return Bar()->PlayerStatsView(); }
    std::int64_t ShownCoins() const { return Counters()->GetCurrentDisplayedRegularCurrency(); }
    Ref<SceneObject> Part(std::string_view path) const { return Bar()->OwnerSceneObject().Find(path); }
    bool Shows(std::string_view path) const { return Part(path) && Part(path)->IsActiveInHierarchy(); }
    std::string TextOf(std::string_view path) const { return Part(path)->Get<Label>()->Text(); }

    Ref<TopBarHostComponent> host;
};

}
