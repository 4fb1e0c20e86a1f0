#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Corvane {

// The battle that the player has left unfinished, and what became of the last one.
class BattlesState : public PlayerShare {
public:
    // A game without a GameId is none.
    const Ptr<CompetitiveGameInfoSTO>& PendingCompetitiveGameInfo() const { return pendingGame; }
    void SetPendingCompetitiveGameInfo(const Ptr<CompetitiveGameInfoSTO>& game);

    bool HasUnfinishedCompetitiveGame = false, IsBattleSuspended = false;
    std::int64_t RedeemedBattleFees = 0;

private:
    void TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) override;

    Ptr<CompetitiveGameInfoSTO> pendingGame;
};

}
