#include "game/features/gamepass/GamePassManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/gamepass/GamePassSettings.h"
#include "game/features/gamepass/GamePassState.h"
#include "game/features/scratchers/WonCards.h"
#include "game/hud/rewards/Payout.h"
#include "game/lobby/tiles/menu/EventTileMessages.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::GamePass, [] {
    if (GameSettings<GamePassSettings>().IsGamePassEnabled()) RegisterNew<GamePassManager>();
});

bool HasGifts(const MenuTileConfigTO&) { return GamePassManager::UnclaimedRewards() > 0; }

const MenuTileType tile("GamePass", {.info = MenuTileType::InfoOf<GamePassManager>, .window = "GamePass", .hasGifts = HasGifts});

constexpr BackendService<AvailableRewardsResponse, std::string> GetAvailableRewards{"gamePassService", "getAvailableRewards",
                                                                                    ServiceFields::Only};
constexpr BackendService<GamePassRewardResponse, std::string> ClaimGamePassReward{"gamePassService", "claimGamePassReward",
                                                                                  ServiceFields::Only};

void RecordClaim(const std::string& seasonId, const GamePassRewardResponse& claim, const PlayerGamePassTO& pass) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const RewardTotals totals = TotalsOfClaim(claim.Rewards, claim.Scratchers);
    Dictionary<std::string, std::int64_t> chests, scratchers;
    for (const auto& ids : {GameSettings().CollectionChestCurrencyList(), GameSettings().MiniCollectionChestCurrencyList()})
        for (const std::string& id : ids)
            if (const std::int64_t amount = StorageItemUtils::SumOfRewards(claim.Rewards, id)) chests.Set(id, amount);
    for (const auto& card : claim.Scratchers) ++scratchers.Ensure(card->ScratcherType);
    analytics->RecordGamePassClaim(seasonId, totals.coins, totals.vipPoints, totals.gems, chests, scratchers, pass.Level,
                                   pass.IsPremiumPassUnlocked);
}

}

GamePassManager& GamePass() { return *GameEngine::GetService<GamePassManager>(); }

Ptr<GamePassConfigTO> GamePassManager::ActiveConfigTO() const {
    return GameEngine::GetStateController<GamePassState>()->Records().GamePassConfig;
}

Ptr<PlayerGamePassTO> GamePassManager::ActivePlayerTO() const {
    return GameEngine::GetStateController<GamePassState>()->PlayerGamePassTO();
}

std::optional<GamePassSheet> GamePassManager::Sheet() {
    if (!GameEngine::HasService<GamePassManager>() || !GamePass().ActivePlayerTO()) return std::nullopt;
    const auto player = CorvaneEngine::PlayerStats();
    const Ptr<VIPTierVO> tier = player->VIPStatusTO() ? player->VIPStatusTO()->VIPTierVO : nullptr;
    return GamePassSheet{.record = *GamePass().ActivePlayerTO(),
                         .levels = GameEngine::GetVOList<GamePassLevelsVO>(),
                         .conversions = GameEngine::GetVOList<GamePassRCVO>(),
                         .coinsId = GameSettings().RegularCurrencyId(),
                         .gemsId = GameSettings().PremiumCurrencyId(),
                         .gemRoom = (tier ? tier->GemCap : 0) - player->PlayerStatsTO()->PremiumCurrency};
}

std::int64_t GamePassManager::UnclaimedRewards() {
    const std::optional<GamePassSheet> sheet = Sheet();
    return sheet ? sheet->UnclaimedRewards() : 0;
}

Ptr<StoreProductVO> GamePassManager::GetProductVO(GamePassProductType productType) {
    switch (productType) {
    case GamePassProductType::Premium: return GameEngine::GetVO<StoreProductVO>(GameSettings<GamePassSettings>().GamePassProductVOId());
    case GamePassProductType::Levels:
        return GameEngine::GetVO<StoreProductVO>(GameSettings<GamePassSettings>().GamePassLevelsProductVOId());
    case GamePassProductType::Combo: return GameEngine::GetVO<StoreProductVO>(GameSettings<GamePassSettings>().GamePassComboProductVOId());
    default: Throw(Format("The argument productType is out of range: {0}", productType));
    }
}

Ptr<MenuTileInfo> GamePassManager::ActiveMenuTileInfo() const {
    const Ptr<GamePassConfigTO> season = ActiveConfigTO();
    if (!season || season->Id.empty()) return nullptr;
    const auto tile = Create<MenuTileInfo>("GamePass", "GamePassTile_Half", "");
    tile->contextId = season->Id;
    tile->messages = EventTileMessages(season->Time());
    return tile;
}

void GamePassManager::RequestAvailableRewards(Delegate<void(Ptr<AvailableRewardsResponse>)> callback) {
    onAvailableRewards = std::move(callback);
    Start(AskForRewards());
}

Routine GamePassManager::AskForRewards() {
    auto rewards = GetAvailableRewards(ActiveConfigTO()->Id, {.caller = "GamePassManager.RequestAvailableRewards"});
    co_await rewards;
    if (!rewards) co_return;
    GameEngine::Dispatch<GamePassAvailableRewardsEvent>(rewards.Reply());
    std::exchange(onAvailableRewards, {})(rewards.Reply());
}

Routine GamePassManager::Claim() {
    const std::string seasonId = ActiveConfigTO()->Id;
    auto claim = ClaimGamePassReward(seasonId, {.caller = "GamePassManager.ClaimAllRewards"});
    co_await claim;
    if (!claim) co_return;

    Payout(claim->Rewards).Fly();
    if (claim->VIPStatus) CorvaneEngine::PlayerStats()->SetVIPStatusTO(claim->VIPStatus);
    if (claim->Rewards.IsEmpty()) CorvaneEngine::PlayerStats()->OnCoinsDiffer();
    GameEngine::DispatchEvent(GamePassEvents::OnRewardClaimed);
    if (ActivePlayerTO()) RecordClaim(seasonId, *claim.Reply(), *ActivePlayerTO());

    co_await NextFrame(); // the game stores new scratch cards only when it has read the whole reply
    ShowCardsAndReturnTo("GamePass");
}

std::string GamePassManager::ServiceReport() const {
    std::string report = "----- Game Pass Service Report -----\n-- Active Config TO\n";
    if (const Ptr<GamePassConfigTO> season = ActiveConfigTO())
        report += Format("---- ActiveConfigTO.Id {0}\n---- ActiveConfigTO.StartDateTime {1}\n---- ActiveConfigTO.EndDateTime {2}\n",
                         season->Id, season->Time().start, season->Time().end);
    else report += "---- Missing Config\n";

    report += "\n-- Active Player TO\n";
    const Ptr<PlayerGamePassTO> pass = ActivePlayerTO();
    if (!pass) return report + "---- Missing Player TO\n";
    const auto add = [&](const char* name, FormatArgument value) { report += Format("---- ActivePlayerTO.{0} {1}\n", name, value); };
    const auto joined = [](const PlayerGamePassTO::Ids& ids) { return ids ? Text::Join(*ids, ",") : ""; };
    add("Exp", pass->Exp);
    add("Level", pass->Level);
    add("CoinSink", pass->CoinSink);
    add("UnlockedTiers", joined(pass->UnlockedTiers));
    add("ClaimedTiers", joined(pass->ClaimedTiers));
    add("PremiumClaimedTiers", joined(pass->PremiumClaimedTiers));
    add("ActiveConversionIds", joined(pass->ActiveConversionIds));
    return report;
}

}
