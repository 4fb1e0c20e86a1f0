#include "game/features/battles/BattlesState.h"

#include "engine/core/Json.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BattlesState)

namespace {

constexpr const char* UnseenKey = "Battles.Unseen";

bool IsRunning(const Ptr<CompetitiveGameInfoSTO>& game) { return game && !game->GameId.empty() && !game->IsDecided(); }

}

void BattlesState::OnGameSeen(const Ptr<CompetitiveGameInfoSTO>& game) {
    if (game) seenGameId = game->GameId;
    pendingGame = nullptr;
    GameEngine::LocalPlayerDataManager()->DeleteEntry(UnseenKey);
}

void BattlesState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    const auto share = reply.Shares.As<BattlesShare>();
    if (!std::exchange(isStarted, true) && !IsRunning(share->CompetitiveInfo))
        if (const std::string unseen = GameEngine::LocalPlayerDataManager()->GetString(UnseenKey); !unseen.empty())
            KeepNews(*FromJson<BattlesShare>(unseen));
    if (road != RecordsRoad::FullSync) IsBattleSuspended = share->IsBattleSuspended;
    if (road != RecordsRoad::Validation && (!pendingGame || IsRunning(pendingGame)))
        pendingGame = IsRunning(share->CompetitiveInfo) ? share->CompetitiveInfo : nullptr;
    KeepNews(*share);
}

void BattlesState::KeepNews(const BattlesShare& share) {
    if (share.CompetitiveInfo && share.CompetitiveInfo->IsDecided() && share.CompetitiveInfo->GameId != seenGameId)
        pendingGame = share.CompetitiveInfo;
    RedeemedBattleFees = Saturate::Add(RedeemedBattleFees, share.RedeemedBattleFee);
    if ((pendingGame && !IsRunning(pendingGame)) || RedeemedBattleFees > 0)
        GameEngine::LocalPlayerDataManager()->SetString(
            UnseenKey, ToJson(BattlesShare{.CompetitiveInfo = pendingGame, .RedeemedBattleFee = RedeemedBattleFees}));
}

}
