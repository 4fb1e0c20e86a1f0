#pragma once
#include "engine/core/Enum.h"
#include "game/data/player/PlayerShare.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Corvane {

// Starting: he has said that he is ready, so the backend may have taken his stake.
// Away: he has lost touch with his battle, and asks for the way back.
// Left: it goes on without him until the lobby leads him back.
// Over: he has yet to see how it ended.
// Failed: only a new start helps.
ENUM(BattlePhase, Idle, Searching, Starting, Playing, Away, Left, Over, Failed)

// The player's battle, and how he stands to it. Each payload tells how his last one has ended, or that its stake came back, until he has
// seen that.
class BattlesState : public PlayerShare {
public:
    BattlePhase Phase() const { return phase; }
    void Enter(BattlePhase next);

    const Ptr<CompetitiveGameInfoSTO>& PendingCompetitiveGameInfo() const { return game; }
    void Play(Ptr<CompetitiveGameInfoSTO> latest);
    // Ends the battle, and books the payout that the backend has booked.
    void End(Ptr<CompetitiveGameInfoSTO> decided);
    void OnSeen();

    // Whether the backend may have taken a stake, or paid a battle out, that is not booked here yet.
    bool IsMoneyUnderWay() const { return phase != BattlePhase::Idle && phase != BattlePhase::Over; }

    bool IsBattleSuspended = false;
    std::int64_t RedeemedBattleFees = 0;

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    // All payloads come this way while he is in a battle.
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override;
    void Take(const BattlesShare& share);

    BattlePhase phase = BattlePhase::Idle;
    Ptr<CompetitiveGameInfoSTO> game;
};

}
