#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Corvane {

// The battle that the player has left unfinished, and what became of the last one. A payload tells only once how it has ended, or that the
// stake came back, so both wait here until he has seen them, and on the device in case that the game ends before.
class BattlesState : public PlayerShare {
public:
    const Ptr<CompetitiveGameInfoSTO>& PendingCompetitiveGameInfo() const { return pendingGame; }
    // He has seen the end of this one, which may be the pending one.
    void OnGameSeen(const Ptr<CompetitiveGameInfoSTO>& game);

    bool HasUnfinishedCompetitiveGame = false, IsBattleSuspended = false;
    std::int64_t RedeemedBattleFees = 0;

private:
    void TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) override;
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override { KeepNews(*reply.Shares.As<BattlesShare>()); }
    void KeepNews(const BattlesShare& share);

    Ptr<CompetitiveGameInfoSTO> pendingGame;
    std::string seenGameId;
    bool isStarted = false;
};

}
