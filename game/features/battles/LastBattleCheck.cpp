// Checks in the lobby what became of the player's last battle: its stake was paid back, it ended before he saw the result, or it still
// runs.
#include "engine/core/Clock.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/match/BattleMatchView.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {
namespace {

// How long the lobby tries to bring the player back into his battle before it gives up: `ConnectionPatienceSeconds` without a connection to
// the backend, and `RejoinPatienceSeconds` with one. That is longer, as the connection may turn out to be dead and must then be replaced
// first.
constexpr double RejoinPatienceSeconds = 30, ConnectionPatienceSeconds = 12;

bool CheckForRefundedBattleFees(PlayerHomeView& lobby) {
    const std::int64_t fees = GameEngine::GetStateController<BattlesState>()->RedeemedBattleFees;
    if (fees < 1) return false;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) Guarded([&] { analytics->RecordBattleRedeem(fees); });
    const auto onClosed = [&lobby] {
        Battles().ClearCurrentGame();
        CorvaneEngine::PlayerStats()->OnCoinsDiffer(); // fetches the coins, as those shown may not include the refund yet
        lobby.ContinueQueueOrShowContent();
    };
    return bool(ShowMessageBox(
        Format(GameEngine::GetLocalizedString("CompetitiveServerErrorContent"), IntegerExtensions::FormatWithCommas(fees)),
        {.title = "CompetitiveServerErrorTitle", .confirmText = "CompetitiveServerErrorButton", .resultCallback = {&lobby, onClosed}}));
}

// Takes the player back to his battle, or to its result. The component sits on a scene object of its own, which it destroys at the end.
class BattleReturn : public Component {
public:
    void Begin(PlayerHomeView& home) {
        lobby = &home;
        Routines::Start(Returning());
    }

private:
    Routine Returning() {
        Answer<bool> loaded;
        const bool isLoaded = lobby->Windows().CheckIfAssetsAreLoaded({"BattleMatchPopup"}, loaded);
        if (!isLoaded) co_await loaded;
        if (!isLoaded && !loaded.value) {
            Battles().Fail("PlayerHomeView.CheckCompetitiveGameState", "The battle's screens could not be loaded.");
            co_return;
        }

        const Latch::Hold reconnectingToBattleLoader = GameEngine::UIManager()->HoldBlockerSpinner("BattleReconnecting");
        Battles().SendValidateGameRequest();
        for (double waited = 0; Battles().Phase() == BattlePhase::Away; waited += Clock::DeltaTime()) {
            if (waited > (Battles().IsConnected() ? RejoinPatienceSeconds : ConnectionPatienceSeconds)) co_return GoOnWithoutBattle();
            co_await NextFrame{};
        }
        if (Battles().Phase() == BattlePhase::Over) co_return ShowLastCompetitiveGameResult();
        if (Battles().Phase() == BattlePhase::Playing) Battles().LoadPlayerGame();
        OwnerSceneObject().Destroy();
    }

    void GoOnWithoutBattle() {
        Battles().GoOnWithoutBattle();
        lobby->PopupQueue().SkipCurrent();
        ShowMessageBox({.title = "BattleOutOfReachTitle",
                        .content = "BattleOutOfReachContent",
                        .confirmText = "Okay",
                        .resultCallback = {lobby.Get(), &PlayerHomeView::ContinueQueueOrShowContent}});
        OwnerSceneObject().Destroy();
    }

    void ShowLastCompetitiveGameResult() {
        BattleMatchView::Create()->PopulateMatchSummary(Battles().CurrentCompetitiveGameSTO(), {this, &BattleReturn::OnCloseBattleResult});
    }

    void OnCloseBattleResult() {
        CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby(); // fetches his statistics, which now include this battle
        // Opens the battle room when the lobby shows its content again.
        lobby->SetToggleMainContentAction({lobby.Get(), [](Ref<PlayerHomeView> home) {
                                               if (CorvaneEngine::IsStandard() && ITournaments::Running(TournamentDataSource::Battle))
                                                   home->OpenBattleLobby();
                                           }});
        lobby->ContinueQueueOrShowContent();
        OwnerSceneObject().Destroy();
    }

    Ref<PlayerHomeView> lobby;
};

bool CheckCompetitiveGameState(PlayerHomeView& lobby) {
    if (CheckForRefundedBattleFees(lobby)) return true;
    if (!Battles().CurrentCompetitiveGameSTO()) return false;
    constexpr const char* Name = "battleReturn";
    if (!BattleMatchView::Current() && !lobby.OwnerSceneObject().FindChild(Name))
        lobby.OwnerSceneObject().AddChild(Name)->Add<BattleReturn>()->Begin(lobby);
    return true;
}

const LobbyPopupCheck lastBattle(LobbyCheck::LastBattle, CheckCompetitiveGameState);

}
}
