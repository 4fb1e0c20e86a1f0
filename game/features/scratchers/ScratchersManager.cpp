#include "game/features/scratchers/ScratchersManager.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/scratchers/ScratchersSettings.h"
#include "game/features/scratchers/ScratchersState.h"
#include "game/hud/rewards/Payout.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Scratchers, RegisterNew<ScratchersManager, IScratchers>);

constexpr BackendService<CollectScratcherServiceResponse, std::string, std::string> CollectScratcherService{"scratchersService",
                                                                                                            "collectScratcher"};

}

std::string ScratchersManager::GetWinSourceLocalizationKey(ScratcherWinSourceEnum winSource) {
    switch (winSource) {
        using Source = ScratcherWinSourceEnum;
    case Source::Store: return "ScratcherWinSourceStore";
    case Source::QuestItem: return "ScratcherWinSourceQuestItem";
    case Source::QuestComplete: return "ScratcherWinSourceQuestComplete";
    case Source::Tournament: return "ScratcherWinSourceTournament";
    case Source::DailyRewards: return "ScratcherWinSourceDailyRewards";
    case Source::ClanQuestItemComplete: return "ScratcherWinSourceClanQuestItemComplete";
    case Source::BingoCardWin: return "ScratcherWinSouceBingoWin";
    default: return "ScratcherWinSourceDefault";
    }
}

List<Ptr<ScratcherTO>>& ScratchersManager::Scratchers() const { return GameEngine::GetStateController<ScratchersState>()->Scratchers(); }

Ptr<ScratcherTO> ScratchersManager::GetNextScratcher(bool removeFromList) {
    return removeFromList && HasScratchers() ? Scratchers().TakeAt(0) : Scratchers().At(0);
}

void ScratchersManager::PutBack(const Ptr<ScratcherTO>& ticket) {
    // Don't add the card twice: a reply may have put it on the list again by now.
    if (!Scratchers().Any([&](const auto& each) { return each->ScratcherGUID == ticket->ScratcherGUID; })) Scratchers().Insert(0, ticket);
}

Ptr<EconomyItemVO> ScratchersManager::GetScratcherEconomyItemVo(ScratcherTypeEnum type) const {
    const auto settings = GameSettings<ScratchersSettings>();
    switch (type) {
        using enum ScratcherTypeEnum;
    case Bronze: return GameEngine::GetVO<EconomyItemVO>(settings.BronzeScratcherId());
    case Silver: return GameEngine::GetVO<EconomyItemVO>(settings.SilverScratcherId());
    case Gold: return GameEngine::GetVO<EconomyItemVO>(settings.GoldScratcherId());
    case Platinum: return GameEngine::GetVO<EconomyItemVO>(settings.PlatinumScratcherId());
    case Diamond: return GameEngine::GetVO<EconomyItemVO>(settings.DiamondScratcherId());
    default: return nullptr;
    }
}

std::string ScratchersManager::GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const {
    const auto row = GameEngine::GetVOList<ScratcherVO>().Find([type](const auto& one) { return one->ScratcherTypeEnum() == type; });
    return row ? row->Title : "Scratcher";
}

Routine ScratchersManager::Collect(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered) {
    const std::string playerId = CorvaneEngine::PlayerId();
    GameEngine::GetStateController<ScratchersState>()->TakeOut(*ticket);
    auto collect = CollectScratcherService(ticket->ScratcherVoId, ticket->ScratcherGUID, {.hasSpinner = false});
    co_await collect;
    // If the player has signed in to another account during the request, `PlayerId()` is now another player's, and the game is about to
    // restart.
    if (CorvaneEngine::PlayerId() != playerId) co_return onAnswered(false);
    // Adds the prize only after the reply. Before that, the reply to an earlier request could have reset the balance to one without the
    // prize.
    if (collect) Payout().Store(GameSettings().RegularCurrencyId(), row->RewardAmount);

    // The backend's balance must now be the same as here. If it isn't, the player has played on another device, and the error popup
    // restarts the game with the backend's balance. Don't compare them if he has earned something else during the request, such as a
    // tournament's prize.
    const auto player = CorvaneEngine::PlayerStats();
    const bool isPaid = collect && (!player->IsComparable(collect) || collect->PlayerRegularCurrency == player->RegularCurrency());
    if (collect && !isPaid)
        BackendGatewayErrorHandler::ShowServiceErrorPopup(BackendGatewayErrorHandler::MissedPlay(), "ScratcherView.OnRewardServiceSuccess",
                                                          "Scratcher collection does not match");
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && isPaid)
        analytics->RecordScratcherClaim({ticket->ScratcherVoId, ticket->ScratcherType, row->WinType}, ticket->WinSource, row->RewardAmount);
    onAnswered(isPaid);
}

}
