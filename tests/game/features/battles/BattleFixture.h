#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/server/Battles.backend.h"
#include "game/features/battles/views/match/BattleMatchView.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/MachineFixture.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Corvane {

// A player who has seen the battle room's introduction. Battles have two spins and the lowest stake.
class BattleFixture : public MachineFixture {
protected:
    static constexpr std::int64_t Stake = 2'000;

    BattleFixture() {
        backend.Command("tournament on");
        backend.Command("tournament ends 20000 arena");
        SetSetting("CompetitiveSpins", 2);
        SetSetting("MenuTileOrder", "Battle");
    }

    static void Press(std::string_view path, Here here = Here::current()) { LobbyScreenTest::Press(path, here); }
    static std::int64_t Coins() { return Stats()->RegularCurrency(); }
    static Ref<PlayerHomeView> Home() { return LobbyScreenTest::Home(); }
    const Server::BattleHall& Hall() { return backend.Core().Store().Shared().Peek<Server::BattleHall>(); }

    // Raises the player to a high level, since the reward of a level-up would change the sums.
    void Prepare() {
        SetLevel(150);
        SetCoins(StartCoins);
        Server::Player& player = *backend.Core().Store().Find(Stats()->PlayerId());
        for (const Ptr<PlayerStatsTO>& stats : {Stats()->PlayerStatsTO(), player.Get<PlayerStatsTO>()}) {
            stats->IsProfileSet = 1;
            stats->OneTimePopups += "BattleIntro&";
        }
        backend.Core().Store().Commit();
    }

    void Search(const std::string& title = "SavannaHunt", int stakeNumber = 1) {
        if (CorvaneEngine::IsStandard()) {
            Prepare();
            Home()->OpenBattleLobby();
        }
        Play("wait for gamesButton");
        Home()->GamesListView()->OpenGameLauncher(GameOf(title));
        Press(Format("BattleBetButton{0}/button", stakeNumber));
        Tap("findMatchButton");
    }

    // Starts a battle without the battle room, the wait for a bot and the banners.
    void Meet(const std::string& title = "SavannaHunt") {
        if (CorvaneEngine::IsStandard()) Prepare();
        CorvaneEngine::SetGameMode(GameMode::Battle);
        GameEngine::AssetsManager()->LoadAssetsBatch({"BattleMatchPopup"}, {}, {});
        const std::string row = CasinoGamesManager::GameGameConfigId(GameOf(title));
        Battles().FindGame(Battles().GamesCost().First(), GameEngine::GetVO<SlotsConfigVO>(row), 2);
        ScriptPlayer().WaitUntil([&] { return !Hall().Searches.IsEmpty(); }, "the search");
        backend.Command("clock +5s");
        ScriptPlayer().WaitUntil([] { return bool(Battles().CurrentCompetitiveGameSTO()); }, "the battle");
    }
    // Starts a battle and goes straight to the machine.
    void Begin(const std::string& title = "SavannaHunt") {
        Meet(title);
        Battles().LoadPlayerGame();
        Play("wait machine \n wait idle");
    }

    void LoseServerAfterASpin() {
        Begin();
        Ask("bigWin lose");
        Spin();
        WaitIdle();
        backend.Command("refuse socket");
        Restart();
    }

    void PlayToTheEnd(const std::function<void()>& eachFrame = [] {}) {
        PlayUntil([&] {
            eachFrame();
            if (Machine()->IsAtRest() && Battles().CanSpin()) Machine()->OrderSpins(1);
            return bool(BattleMatchView::Current());
        });
    }

    // Lets the time run out, so that the backend plays all spins that are left in the battle.
    void LetItEnd() {
        for (int tick = 0; tick < 200; ++tick) backend.Command("clock +5s"), backend.Core().OnTick();
    }

    static void LeaveResult() {
        ScriptPlayer().WaitUntil([] { return IsShown("tapToContinueButton"); }, "the result's end", 30);
        Play("tap tapToContinueButton \n wait lobby \n wait 2s");
    }

    // The sum of what the backend has paid for the player's own spins.
    std::int64_t Winnings() const {
        std::int64_t won = 0;
        for (const Reply& reply : replies) won += reply.won;
        return won;
    }
};

}
