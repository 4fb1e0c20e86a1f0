#include "game/features/clantournaments/ClanTournamentManager.h"

#include "framework/core/GameEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/tournaments/TournamentServices.h"

namespace Com::Velquor::Corvane {

// Tells `ClanTournamentManager` about the running tournament, which the reply to each spin contains.
class ClanTournamentsState : public FeatureState {
    void TakeSlotsReply(const SlotsReply& reply) override {
        if (ClanTournamentManager* manager = ClanTournamentManager::Find(); manager && reply.kind == SlotsReply::Spin)
            manager->SetCurrentTournament(reply.Slices.As<ClanTournamentSpinSlice>()->ActiveClanTournamentInfoTO);
    }
};

STATE_CONTROLLER(ClanTournamentsState)

namespace {

const StartUpStep startUp(StartUp::ClanTournaments, RegisterNew<ClanTournamentManager, IClanTournaments>);

}

TimeWindow Backend::ClanTournamentInfoTO::Time() const {
    return TimeWindow::FromUnixMilliseconds(StartTimeStamp, Saturate::Add(EndTimeStamp, GraceMs), TimeWindow::Edges::Reached);
}

bool Backend::ClanLeaderBoardEntityWithRank::IsDisplayingMyData() const {
    const auto* clans = GameEngine::FindService<IClans>();
    return clans && clans->ClanId() == ClanId;
}

ClanTournamentManager* ClanTournamentManager::Find() {
    return dynamic_cast<ClanTournamentManager*>(GameEngine::FindService<IClanTournaments>());
}

std::string ClanTournamentManager::CurrentTournamentUniqueId() const {
    return CurrentTournament && !CurrentTournament->UniqueTournamentId.empty() ? CurrentTournament->UniqueTournamentId : "N/A";
}

void ClanTournamentManager::SetCurrentTournament(Ptr<ClanTournamentInfoTO> tournament) {
    CurrentTournament = std::move(tournament);
    if (CurrentTournament) FetchAfter(CurrentTournament->Time().end); // fetches the player's inbox, which may have a prize then
}

Routine ClanTournamentManager::LoadingBoard(const char* method) {
    const BackendService<ClanTournamentLeaderBoardServiceResponse, int, int> service{"tournamentsService", method};
    auto board = service(DefaultLeaderboardRange, DefaultLeaderboardRange, {.caller = "ClanTournamentManager.OnLeaderboardServiceFail"});
    co_await board;
    if (!board) co_return;
    SetCurrentTournament(board->CurrentTournamentInfo);
    UpcomingTournament = board->UpcomingTournamentInfo;
    GameEngine::Dispatch<ClanTournamentsManagerEvent>(board.Reply());
}

}
