#include "game/features/battles/BattlesState.h"

#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/OutsidePayer.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BattlesState)

namespace {

constexpr BackendService<BaseServiceResponse> RecordBattleSeenService{"playerService", "recordBattleSeen"};

const OutsidePayer payer([] {
    return GameEngine::HasStateController<BattlesState>() && GameEngine::GetStateController<BattlesState>()->IsMoneyUnderWay();
});

}

void BattlesState::Enter(BattlePhase next) {
    if (phase != BattlePhase::Failed) phase = next;
}

void BattlesState::Play(Ptr<CompetitiveGameInfoSTO> latest) {
    game = std::move(latest);
    Enter(BattlePhase::Playing);
}

void BattlesState::End(Ptr<CompetitiveGameInfoSTO> decided) {
    game = std::move(decided);
    Enter(BattlePhase::Over);
    if (const std::int64_t payout = game->PayoutOf(CorvaneEngine::PlayerId()); payout > 0)
        GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>(GameSettings().RegularCurrencyId(), payout));
}

void BattlesState::OnSeen() {
    RecordBattleSeenService.Send();
    RedeemedBattleFees = 0;
    game = nullptr;
    Enter(BattlePhase::Idle);
}

void BattlesState::TakePayload(const FetchPlayerServiceResponse& reply) {
    const auto slice = reply.Slices.As<BattlesSlice>();
    IsBattleSuspended = slice->IsBattleSuspended;
    Take(*slice);
}

void BattlesState::TakeEssentials(const FetchPlayerServiceResponse& reply) {
    if (IsMoneyUnderWay()) Take(*reply.Slices.As<BattlesSlice>());
}

void BattlesState::Take(const BattlesSlice& slice) {
    const Ptr<CompetitiveGameInfoSTO> told =
        slice.CompetitiveInfo && !slice.CompetitiveInfo->GameId.empty() ? slice.CompetitiveInfo : nullptr;
    RedeemedBattleFees = slice.RedeemedBattleFee;
    if (game && told && told->GameId == game->GameId) {
        if (told->IsDecided() && !game->IsDecided()) End(told);
    } else if (!IsMoneyUnderWay()) {
        // Doesn't call `End`, which adds the payout of a decided battle: this reply's balance already includes it.
        game = told;
        Enter(!told ? BattlePhase::Idle : told->IsDecided() ? BattlePhase::Over : BattlePhase::Left);
    }
}

}
