#include "game/lobby/games/GamesFeatures.h"

#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Corvane {

bool TournamentListing::HasStarted() const { return ServerTime::UtcNow() >= Start; }
bool TournamentListing::HasEnded() const { return ServerTime::UtcNow() >= End; }

Ptr<TournamentListing> ITournamentListings::Active(TournamentDataSource source) {
    const auto* tournaments = GameEngine::FindService<ITournamentListings>();
    return tournaments ? tournaments->ActiveTournament(source) : nullptr;
}

Ptr<TournamentListing> ITournamentListings::Next(TournamentDataSource source) {
    const auto* tournaments = GameEngine::FindService<ITournamentListings>();
    return tournaments ? tournaments->NextTournament(source) : nullptr;
}

Ptr<TournamentListing> ITournamentListings::Running(TournamentDataSource source) {
    const auto active = Active(source);
    return active && active->IsRunning() ? active : nullptr;
}

}
