#pragma once
#include "engine/core/Enum.h"
#include "game/data/player/FeatureState.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Corvane {

// `Starting`: the player has said that he is ready, so the backend may have taken his stake.
// `Away`: the game has lost its connection to the battle, and asks the backend to let him back in.
// `Left`: the battle goes on without him until the lobby takes him back to it.
// `Over`: the battle has ended, but he hasn't seen the result yet.
// `Failed`: the battle can't go on until the game is restarted.
ENUM(BattlePhase, Idle, Searching, Starting, Playing, Away, Left, Over, Failed)

// The player's battle and its phase. After a battle, every `FetchPlayerServiceResponse` repeats how it has ended, until `OnSeen` has been
// called.
class BattlesState : public FeatureState {
public:
    BattlePhase Phase() const { return phase; }
    void Enter(BattlePhase next);

    const Ptr<CompetitiveGameInfoSTO>& PendingCompetitiveGameInfo() const { return game; }
    void Play(Ptr<CompetitiveGameInfoSTO> latest);
    // Ends the battle, and adds the player's payout to the coins shown. The backend has already paid it.
    void End(Ptr<CompetitiveGameInfoSTO> decided);
    void OnSeen();

    // Whether the backend may have taken a stake, or paid winnings, that the client's balance doesn't include yet.
    bool IsMoneyUnderWay() const { return phase != BattlePhase::Idle && phase != BattlePhase::Over; }

    bool IsBattleSuspended = false;
    std::int64_t RedeemedBattleFees = 0;

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    // Called instead of `TakePayload` during a battle, when the backend can change the player's coins at any time.
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override;
    void Take(const BattlesSlice& slice);

    BattlePhase phase = BattlePhase::Idle;
    Ptr<CompetitiveGameInfoSTO> game;
};

}
