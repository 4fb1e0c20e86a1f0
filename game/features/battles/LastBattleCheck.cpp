// The lobby's question after the last battle: was its stake paid back, has it ended unseen, or does it still run?
#include "engine/core/Clock.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/BattlesState.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/match/BattleMatchView.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {
namespace {

// A line that has died in silence is noticed and replaced within the first. The second is for one that doesn't come about.
constexpr double RejoinPatienceSeconds = 30, ConnectionPatienceSeconds = 12;

bool CheckForRefundedBattleFees(PlayerHomeView& lobby) {
    std::int64_t& redeemed = GameEngine::GetStateController<BattlesState>()->RedeemedBattleFees;
    if (redeemed < 1) return false;
    const std::int64_t fees = std::exchange(redeemed, 0);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) Guarded([&] { analytics->RecordBattleRedeem(fees); });
    // No record was taken while he went on without it.
    if (Battles().CurrentCompetitiveGameSTO()) CorvaneEngine::PlayerStats()->RequestFetchStateOnceInLobby();
    Battles().ClearCurrentGame();
    return bool(
        ShowMessageBox(Format(GameEngine::GetLocalizedString("CompetitiveServerErrorContent"), IntegerExtensions::FormatWithCommas(fees)),
                       {.title = "CompetitiveServerErrorTitle",
                        .confirmText = "CompetitiveServerErrorButton",
                        .resultCallback = {&lobby, [&lobby] { lobby.ToggleMainContent(true); }}}));
}

// Takes the player back to a battle, or to its result. It lives on an object of its own in the lobby for as long as that takes.
class BattleReturn : public Component {
public:
    void Begin(PlayerHomeView& home, Ptr<CompetitiveGameInfoSTO> game) {
        lobby = &home;
        Routines::Start(Returning(std::move(game)));
    }

private:
    Routine Returning(Ptr<CompetitiveGameInfoSTO> game) {
        Answer<bool> loaded;
        const bool isLoaded = lobby->Windows().CheckIfAssetsAreLoaded({"BattleMatchPopup"}, loaded);
        if (!isLoaded) co_await loaded;
        if (!isLoaded && !loaded.value) co_return GiveUp("The battle's screens could not be loaded.");
        if (game->IsDecided()) co_return ShowLastCompetitiveGameResult(game);

        const Latch::Hold reconnectingToBattleLoader = GameEngine::UIManager()->HoldBlockerSpinner("BattleReconnecting");
        GameEngine::AddEventListener(CompetitiveSlotsManagerEvent::OnPlayerReconnectedToMatchMessage, {this, &BattleReturn::OnReconnected});
        // Without a connection the manager asks as soon as there is one.
        Battles().SendValidateGameRequest(game);
        for (double waited = 0; !hasRejoined && !Battles().IsFatalError(); waited += Clock::DeltaTime()) {
            if (waited > (Battles().IsConnected() ? RejoinPatienceSeconds : ConnectionPatienceSeconds)) co_return GoOnWithoutBattle();
            co_await NextFrame{};
        }
        if (!hasRejoined) co_return;
        game = Battles().CurrentCompetitiveGameSTO();
        if (game->IsDecided()) co_return ShowLastCompetitiveGameResult(game);
        Battles().LoadPlayerGame();
        OwnerSceneObject().Destroy();
    }

    void OnReconnected() {
        hasRejoined = true;
        GameEngine::RemoveEventListener(CompetitiveSlotsManagerEvent::OnPlayerReconnectedToMatchMessage,
                                        {this, &BattleReturn::OnReconnected});
    }

    void GoOnWithoutBattle() {
        Battles().GoOnWithoutBattle();
        ShowMessageBox({.title = "BattleOutOfReachTitle",
                        .content = "BattleOutOfReachContent",
                        .confirmText = "Okay",
                        .resultCallback = {lobby.Get(), &PlayerHomeView::ContinueQueueOrShowContent}});
        OwnerSceneObject().Destroy();
    }

    static void GiveUp(std::string_view reason) { Battles().GiveUp("PlayerHomeView.CheckCompetitiveGameState", reason); }

    void ShowLastCompetitiveGameResult(const Ptr<CompetitiveGameInfoSTO>& game) {
        // A battle that has ended since the start is not in the balance yet.
        Battles().StoreMatchWinsIfApplicable();
        BattleMatchView::Create()->PopulateMatchSummary(game, {this, &BattleReturn::OnCloseBattleResult});
    }

    void OnCloseBattleResult() {
        Battles().ClearCurrentGame();
        CorvaneEngine::PlayerStats()->RequestFetchStateOnceInLobby(); // else the next start may tell of it once more
        OwnerSceneObject().Destroy();
        if (lobby->PopupQueue().ContinueOrStartDefaultLobbyPopupChecks()) return;
        lobby->Rooms().SetLandInBattleLobby(false);
        // The room may ask for something first, and it is closed between two tournaments.
        lobby->ToggleMainContent(true);
        if (CorvaneEngine::IsStandard() && ITournaments::Running(TournamentDataSource::Battle)) lobby->OpenBattleLobby();
    }

    Ref<PlayerHomeView> lobby;
    bool hasRejoined = false;
};

bool CheckCompetitiveGameState(PlayerHomeView& lobby) {
    if (CheckForRefundedBattleFees(lobby)) return true;
    const Ptr<CompetitiveGameInfoSTO> game = Battles().UnseenGame();
    if (!game) return false;
    constexpr const char* Name = "battleReturn";
    if (!BattleMatchView::Current() && !lobby.OwnerSceneObject().FindChild(Name))
        lobby.OwnerSceneObject().AddChild(Name)->Add<BattleReturn>()->Begin(lobby, game);
    return true;
}

const LobbyPopupCheck lastBattle(LobbyCheck::LastBattle, CheckCompetitiveGameState);

}
}
