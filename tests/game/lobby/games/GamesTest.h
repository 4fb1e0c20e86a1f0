#pragma once
#include "engine/core/text/Text.h"
#include "engine/scene/Scene.h"
#include "framework/core/time/ServerTime.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/GamesFeatures.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/tiles/SharedTileHolder.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {

// Tournaments as a test sets them.
struct ScriptedTournaments : Object, ITournamentListings {
    static Ptr<TournamentListing> Between(const char* title, double startsInSeconds, double endsInSeconds) {
        const DateTime now = ServerTime::UtcNow();
        return Create<TournamentListing>(TournamentListing{.Title = title,
                                                           .ShortTitleLocalizationKey = "Invitational",
                                                           .Start = now + TimeSpan::FromSeconds(startsInSeconds),
                                                           .End = now + TimeSpan::FromSeconds(endsInSeconds)});
    }

    Ptr<TournamentListing> ActiveTournament(TournamentDataSource) const override { return next && next->HasStarted() ? next : active; }
    Ptr<TournamentListing> NextTournament(TournamentDataSource) const override { return next && !next->HasStarted() ? next : nullptr; }
    Ptr<TournamentListing> GetTournamentById(std::string_view) const override { return nullptr; }
    bool ShouldShowBetLevel(int, bool) const override { return true; }
    bool IsBattleGame(CasinoGamesEnum game) const override { return games.Contains(game); }
    void OpenBattleBetPopup(CasinoGamesEnum) override {}
    bool IsInvitationalMember() const override { return true; }
    bool ShouldDisplayInvitationalTile() const override { return true; }
    Ptr<TournamentListing> TournamentForInvitationalTile() const override { return active; }
    List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const override { return games; }
    List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum) const override { return {}; }
    void Destroy() override {}

    Ptr<TournamentListing> active, next;
    List<CasinoGamesEnum> games;
};

// A player in the lobby whose strip the test composes.
class GamesTest : public LobbyScreenTest {
public:
    static Ref<GamesListViewV2> Games() { return Cast<GamesListViewV2>(Home()->GamesListView()); }
    static LobbyGamesConfigTO& Config() { return *Stats()->LobbyGamesConfig(); }
    static GameLauncherVO& Row(const char* title) { return *GameEngine::GetVO<GameLauncherVO>(title); }
    static std::string TextOf(std::string_view path) { return ScriptPlayer::FindShown(path)->Get<Label>()->Text(); }
    static bool IsShown(std::string_view path) { return bool(ScriptPlayer::FindShown(path)); }

    // Titles with blanks between them; "/2" marks a half tile.
    static void Offer(std::string_view titles) {
        Config().GameTiles.Clear();
        for (const std::string& word : Text::Split(titles, ' '))
            Config().GameTiles.Add(Create<LobbyTileInfoTO>(
                LobbyTileInfoTO{.GameName = Text::Split(word, '/')[0] + "Slots", .HalfSized = word.ends_with("/2")}));
    }

    // As on the way back from a game.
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

    template <class Service, class Fake> static Ptr<Fake> Provide() {
        const auto fake = Create<Fake>();
        GameEngine::RegisterService<Service>(fake);
        return fake;
    }

protected:
    GamesTest() { SetSetting("MenuTileOrder", ""); }
    void SetUp() override { Start(), StepSeconds(1); }
};

}
