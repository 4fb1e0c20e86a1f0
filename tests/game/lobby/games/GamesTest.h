#pragma once
#include "engine/core/text/Text.h"
#include "engine/scene/Scene.h"
#include "framework/core/time/ServerTime.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/tiles/SharedTileHolder.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {

// A player in the lobby, whose list of games the test chooses.
class GamesTest : public LobbyScreenTest {
public:
    static Ref<GamesListViewV2> Games() { return Cast<GamesListViewV2>(Home()->GamesListView()); }
    static LobbyGamesConfigTO& Config() { return *ITileInfoExtensions::LobbyGamesConfig(); }
    static GameLauncherVO& Row(const char* title) { return *GameEngine::GetVO<GameLauncherVO>(title); }

    // Sets the list of games: Offer("MoonLamp PeakPrize/2"). "/2" marks a half tile.
    static void Offer(std::string_view titles) {
        Config().GameTiles.Clear();
        for (const std::string& word : Text::Split(titles, ' '))
            Config().GameTiles.Add(Create<LobbyTileInfoTO>(
                LobbyTileInfoTO{.GameName = Text::Split(word, '/')[0] + "Slots", .HalfSized = word.ends_with("/2")}));
    }

    // Fills the list again, as on the way back from a game.
    static void Refill(Ref<BaseGamesListView> list = Home()->GamesListView()) {
        list->Suspend();
        list->Resume();
        list->RefreshContent(false, false);
        StepSeconds(1.5);
    }

    // The columns from left to right; "+" joins two half tiles.
    static std::string Strip() {
        const auto idOf = [](const Ptr<ITileInfo>& tile) { return tile->TileId(); };
        return Text::Join(
            Games()->SharedTileHolders().Select([&](const auto& holder) { return Text::Join(holder->TileVOs().Select(idOf), "+"); }), " ");
    }

    template <class Service, class Fake> static Ptr<Fake> Provide() { return Impersonate<Fake, Service>(); }

protected:
    GamesTest() { SetSetting("MenuTileOrder", ""); }
    void SetUp() override { Start(), StepSeconds(1); }
};

}
