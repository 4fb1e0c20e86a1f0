#include "game/lobby/popups/TournamentResults.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/store/StoreContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

List<std::string> Pieces(std::string_view text, char separator, Text::Empties empties = Text::Empties::Keep) {
    return Text::Split(text, separator, empties).Select([](const std::string& piece) { return Text::Trim(piece); });
}

std::int64_t Number(std::string_view text) { return Parse::Long(text).value_or(-1); }

const LobbyPopupCheck wonTournament(LobbyCheck::WonTournament,
                                    [](PlayerHomeView& lobby) { return lobby.Prizes().CheckForPendingTournaments(); });

}

bool TournamentResults::ShowResult(const std::string& window, const JsonValue& result) {
    if (!PlayerHomeView::CanOpen(window)) return false;
    lobby.GamesListView()->ToggleLauncher(false);
    return lobby.OpenWindow(window, result);
}

bool TournamentResults::IsAnyWon() {
    const auto* cups = GameEngine::FindService<ITournaments>();
    const auto* minis = GameEngine::FindService<IMiniTournaments>();
    return (cups && !cups->WonTournaments().empty()) || (minis && !minis->WonMiniTournaments().empty());
}

bool TournamentResults::CheckForPendingTournaments() {
    if (!GameEngine::HasService<ITournaments>() || !GameSettings().AllowTournament()) return false;
    if (const auto* store = GameEngine::FindService<IStore>(); store && store->IsStoreOpen()) {
        GameEngine::LogEntry("CheckForPendingTournaments: Returning early due to store being open");
        return false;
    }
    // The player may still be looking at an earlier prize: leaves that window open.
    if (lobby.Windows().ViewOf("TournamentResult") || lobby.Windows().ViewOf("InvitationalWinner")) {
        lobby.ToggleMainContent(false);
        return true;
    }
    const std::string won = GameEngine::GetService<ITournaments>()->WonTournaments();
    GameEngine::DebugMsg("CheckForPendingTournaments [{0}]", won);
    for (const std::string& entry : Pieces(won, ',', Text::Empties::Drop)) {
        if (const List<std::string> fields = Pieces(entry, '@'); fields.Count() >= 2) return ShowWonTournament(won, fields);
        GameEngine::LogWarning("CheckForPendingTournaments cannot read [{0}]", entry);
    }
    return ShowWonMiniTournament();
}

// Shows the player's result in a tournament that has ended. `fields` are id@rank, id@rank@tier or id@rank@tier@reward.
bool TournamentResults::ShowWonTournament(const std::string& won, const List<std::string>& fields) {
    const auto tournament = GameEngine::GetService<ITournaments>()->GetTournamentById(fields[0]);
    if (!tournament || !tournament->HasEnded()) return false;
    if (!tournament->IsInvitational) GameEngine::LogEntry("CheckForPendingTournaments [{0}] - Opening Tournament Result View", won);
    else if (!GameEngine::AssetsManager()->IsAssetLoaded("InvitationalWinnerView"))
        GameEngine::LogEntry("CheckForPendingTournaments [{0}] - Need to Load Assets, will Open Invitational View After Load", won);
    return ShowResult(
        tournament->IsInvitational ? "InvitationalWinner" : "TournamentResult",
        JsonValue::Object({{"TID", fields[0]}, {"RANK", Number(fields[1])}, {"TIER", fields.At(2)}, {"REWARD", Number(fields.At(3))}}));
}

// Shows the next prize from a mini tournament that hasn't been shown yet, and returns whether there was one. `WonMiniTournaments` lists the
// prizes, each as "id#reward" or "id#rank#reward".
bool TournamentResults::ShowWonMiniTournament() {
    auto* tournaments = GameEngine::FindService<IMiniTournaments>();
    if (!tournaments) return false;
    GameEngine::DebugMsg("CheckForPendingMiniTournaments [{0}]", tournaments->WonMiniTournaments());
    List<std::string> entries = Pieces(tournaments->WonMiniTournaments(), ',', Text::Empties::Drop);
    if (entries.RemoveAll([&](const std::string& entry) { return DisplayedWonMiniTournaments.Contains(entry); }) > 0) {
        GameEngine::LogWarning("Processing duplicate MT Entry - removing from Won MT List. WonMiniTournaments was probably written too "
                               "while processing MT's");
        tournaments->SetWonMiniTournaments(Text::Join(entries, ","));
    }
    for (const std::string& entry : entries) {
        const List<std::string> fields = Pieces(entry, '#');
        if (fields.Count() != 2 && fields.Count() != 3) {
            GameEngine::LogWarning("CheckForPendingMiniTournaments cannot read [{0}]", entry);
            continue;
        }
        const std::int64_t rank = fields.Count() == 3 ? Number(fields[1]) : -1;
        if (!ShowResult("TournamentResult",
                        JsonValue::Object({{"TID", fields[0]}, {"RANK", rank}, {"REWARD", Number(fields.Last())}, {"IsMini", true}})))
            break;
        GameEngine::LogEntry("Adding {0} to DisplayedWonMiniTournaments", entry);
        DisplayedWonMiniTournaments.Add(entry);
        if (DisplayedWonMiniTournaments.Count() > RememberedMiniTournaments) DisplayedWonMiniTournaments.RemoveAt(0);
        GameEngine::LogEntry("Would Display results view!! -- {0}", entry);
        return true;
    }
    GameEngine::LogEntry("Clearing Processed MT Entires");
    return false;
}

}
