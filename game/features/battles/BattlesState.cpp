#include "game/features/battles/BattlesState.h"

#include "game/data/player/RecordIds.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BattlesState)

void BattlesState::SetPendingCompetitiveGameInfo(const JsonValue& game) { pendingGame = RecordIds::IfIdentified(game, "GameId"); }

void BattlesState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    const auto share = reply.Shares.As<BattlesShare>();
    if (road != RecordsRoad::FullSync) IsBattleSuspended = share->IsBattleSuspended;
    if (road == RecordsRoad::Validation) return;
    SetPendingCompetitiveGameInfo(share->CompetitiveInfo);
    RedeemedBattleFees = share->RedeemedBattleFee;
}

}
