#include "game/features/battles/BattlesState.h"

#include "engine/core/values/Saturate.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BattlesState)

static bool IsRunning(const Ptr<CompetitiveGameInfoSTO>& game) { return game && !game->GameId.empty() && !game->IsDecided(); }

void BattlesState::OnGameSeen(const Ptr<CompetitiveGameInfoSTO>& game) {
    if (game) seenGameId = game->GameId;
    pendingGame = nullptr;
}

void BattlesState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    const auto share = reply.Shares.As<BattlesShare>();
    if (road != RecordsRoad::FullSync) IsBattleSuspended = share->IsBattleSuspended;
    if (road != RecordsRoad::Validation && (!pendingGame || IsRunning(pendingGame)))
        pendingGame = IsRunning(share->CompetitiveInfo) ? share->CompetitiveInfo : nullptr;
    KeepNews(*share);
}

void BattlesState::KeepNews(const BattlesShare& share) {
    if (share.CompetitiveInfo && share.CompetitiveInfo->IsDecided() && share.CompetitiveInfo->GameId != seenGameId)
        pendingGame = share.CompetitiveInfo;
    RedeemedBattleFees = Saturate::Add(RedeemedBattleFees, share.RedeemedBattleFee);
}

}
