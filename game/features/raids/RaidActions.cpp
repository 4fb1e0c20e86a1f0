// The part of `RaidsManager` that is needed at the raid machine: loading it, stealing coins from other players, and turning the player's
// own stash into coins.
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/raids/RaidServices.h"
#include "game/features/raids/RaidStorage.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/features/raids/machine/RaidsGameController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

List<std::string> RevengeHistory() {
    return Text::Split(GameEngine::LocalPlayerDataManager()->GetString(RaidsManager::REVENGE_HISTORY_KEY), '&');
}

std::int64_t StashOf(const RaidRemoteResponse& reply) {
    return reply.raidEventInfo.userRaidData.AmountOf(GameSettings<RaidsSettings>().RaidCoinCurrencyId());
}

template <class Field, class Value> void Announce(const char* eventType, Field RaidsEvent::*field, const Value& value) {
    const auto event = Create<RaidsEvent>(eventType);
    (*event).*field = value;
    GameEngine::DispatchEvent(event);
}

}

// Loads the machine, and meanwhile asks the server for the player's latest state. He may have raided on another device and have an attack
// left there, which he must use before the next spin.
void RaidsManager::LoadRaidMachine(CasinoGameDelegate onSuccess, Delegate<void()> onFailure) {
    if (receivedServerError) return onFailure(); // the server may have failed since the player tapped on the lobby's tile
    if (!gameController) gameController = Create<RaidsGameController>();
    if (!gateway || latestRaidServerToken.empty()) gameController->OnStateKnown();
    else Start(Informing());
    const CasinoGameDelegate fail(this, [onFailure] { onFailure(); });
    gameController->Load(1, 1, {}, CasinoGameLoadSource::All, onSuccess ? onSuccess : fail, fail);
}

void RaidsManager::UnloadRaidMachine() {
    if (!gameController) return;
    PayOpenedStash();
    EndShow();
    std::exchange(gameController, nullptr)->Unload();
    CatchUpWithEndedEvent();
}

void RaidsManager::BeginShow(const RaidRemoteResponse& reply) {
    isShowing = true;
    Adopt(reply.raidEventInfo);
}

void RaidsManager::EndShow() {
    if (std::exchange(isShowing, false)) CatchUp();
}

bool RaidsManager::HasFailed(const BaseServiceCall& call, const std::string& complaint, const char* report) {
    if (call || !call.HasCome()) return !call;
    GameEngine::LogError(complaint);
    BackendGatewayErrorHandler::ShowServiceErrorPopup(call.UntypedReply(), "RaidsManager", report, NameOf(CasinoGamesEnum::RaidSlots));
    OnRaidCallFailure();
    return true;
}

void RaidsManager::InvokePickEnemyRandomly() {
    if (!IsEventActive()) return;
    revengeTargetId.clear();
    Start(PickingRandomly());
}

void RaidsManager::InvokePickEnemyById(const std::string& enemyPlayerId, bool isRevenge, std::int64_t raidTimestamp) {
    if (!IsEventActive()) return;
    if (isRevenge) revengeTargetId = enemyPlayerId, revengeRaidTime = raidTimestamp;
    Start(PickingById(enemyPlayerId));
}

Routine RaidsManager::PickingRandomly() {
    auto pick = RaidServices::PickEnemyRandomly();
    co_await pick;
    if (HasFailed(pick, "Unable to Pick Enemy.", "Raids Pick Target Failure")) co_return;
    revengeList = pick->revengeList;
    OnPickedEnemy(pick->enemyUserInfo, false);
}

Routine RaidsManager::PickingById(std::string enemyPlayerId) {
    auto pick = RaidServices::PickEnemyById(enemyPlayerId);
    co_await pick;
    if (!HasFailed(pick, "Unable to Pick Enemy.", "Raids Pick Target Failure")) OnPickedEnemy(*pick.Reply(), true);
}

void RaidsManager::OnPickedEnemy(const EnemyUserInfo& enemy, bool isUserSelected) {
    selectedEnemyInfo = enemy;
    const auto picked = Create<RaidsEvent>(RaidsEvents::OnEnemyPicked);
    picked->EnemyUserInfo = enemy;
    picked->IsUserSelected = isUserSelected;
    GameEngine::DispatchEvent(picked);
}

void RaidsManager::InvokeSteal() {
    if (IsEventActive()) Start(Stealing());
}

Routine RaidsManager::Stealing() {
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner("");
    auto steal = RaidServices::Steal(selectedEnemyInfo.playerId);
    co_await steal;
    if (HasFailed(steal, "Unable to Steal from enemy " + selectedEnemyInfo.playerId + ".", "Raids Steal API Failure")) co_return;
    if (!revengeTargetId.empty()) RegisterRevengeAttack(std::exchange(revengeTargetId, {}), revengeRaidTime);
    BeginShow(*steal.Reply());
    Announce(RaidsEvents::OnRaidSteal, &RaidsEvent::StealResponse, steal.Reply());
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordRaidStealEvent(steal->enemyUserInfo.playerId, steal->totalReward, steal->betMultiplier,
                                        CorvaneEngine::PlayerStats()->VipLevel(), StashOf(*steal.Reply()));
}

void RaidsManager::OnStealSequenceCompleted(const Ptr<StealResponse>& stealResponse) {
    Store(GameSettings<RaidsSettings>().RaidCoinCurrencyId(), stealResponse->totalRewardAfterMultipliers);
    AudioUtils::PlayAudioClip("RaidsCollectionSeedReward");
    EndShow();
    Announce(RaidsEvents::OnRaidStealComplete, &RaidsEvent::StealResponse, stealResponse);
}

void RaidsManager::RegisterRevengeAttack(std::string_view attackerId, std::int64_t raidTimestamp) {
    List<std::string> entries = RevengeHistory();
    if (entries.Count() > REVENGE_HISTORY_MAX) entries.RemoveAt(0);
    entries.Add(Format("{0}~{1}", attackerId, raidTimestamp));
    const std::string history = Text::Join(entries, "&");
    GameEngine::LogEntry("Saving Revenge History : " + history);
    GameEngine::LocalPlayerDataManager()->SetString(REVENGE_HISTORY_KEY, history);
}

bool RaidsManager::IsInRevengeAttackerHistory(std::string_view attackerId, std::int64_t raidTimestamp) {
    return RevengeHistory().Contains(Format("{0}~{1}", attackerId, raidTimestamp));
}

void RaidsManager::InvokeOpenStash() {
    if (!IsEventActive()) return;
    openedStash = 0;
    Start(OpeningStash());
}

Routine RaidsManager::OpeningStash() {
    auto opening = RaidServices::OpenStash();
    co_await opening;
    if (HasFailed(opening, "Unable to Open Stash.", "Raids Open Stash API Failure")) co_return;
    BeginShow(*opening.Reply());
    openedStash = opening->totalCoinsAdded;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordRaidStashEvent(opening->totalCoinsAdded, gameController->RaidsLogicController()->CurrentSpinBetMultiplier(),
                                        CorvaneEngine::PlayerStats()->VipLevel(), StashOf(*opening.Reply()));
    Announce(RaidsEvents::OnOpenStash, &RaidsEvent::OpenStashResponse, opening.Reply());
}

void RaidsManager::PayOpenedStash() {
    const std::int64_t coins = std::exchange(openedStash, {}).value_or(0);
    if (coins <= 0) return;
    const std::string& type = GameSettings<RaidsSettings>().RaidCoinCurrencyId();
    // Sets the amount in the player's stash without an event. If an event told the machine that the amount has dropped, it would show that
    // somebody has stolen the coins.
    storage->Show(type, LatestUserRaidData()->AmountOf(type));
    GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, GameSettings().RegularCurrencyId(), coins);
    Store(GameSettings().RegularCurrencyId(), coins);
}

void RaidsManager::OnAwardMinimum(const Ptr<OpenStashResponse>& openStashResponse) {
    EndShow();
    Announce(RaidsEvents::OnOpenStashComplete, &RaidsEvent::OpenStashResponse, openStashResponse);
}

}
