#include "game/features/battles/BattlesState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BattlesState)

void BattlesState::SetPendingCompetitiveGameInfo(const Ptr<CompetitiveGameInfoSTO>& game) {
    pendingGame = game && !game->GameId.empty() ? game : nullptr;
}

void BattlesState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    const auto share = reply.Shares.As<BattlesShare>();
    if (road != RecordsRoad::FullSync) IsBattleSuspended = share->IsBattleSuspended;
    if (road == RecordsRoad::Validation) return;
    SetPendingCompetitiveGameInfo(share->CompetitiveInfo);
    RedeemedBattleFees = share->RedeemedBattleFee;
}

}
