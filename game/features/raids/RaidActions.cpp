// The manager at the machine: a spin, a steal and the stash, each from its reply to the end of its show.
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/raids/RaidStorage.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/features/raids/machine/RaidsGameController.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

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

// The machine

// Another device of his may have raided since the lobby heard of it, and left an attack that has to be used before the next spin.
void RaidsManager::LoadRaidMachine(CasinoGameDelegate onSuccess, Delegate<void()> onFailure) {
    if (receivedServerError) return onFailure(); // since he tapped on the tile
    if (!gameController) gameController = Create<RaidsGameController>();
    const auto adopt = [this](const Ptr<IRemoteService>& request) {
        OnRaidInfoSuccess(request);
        if (gameController) gameController->OnStateKnown();
    };
    if (!gateway || latestRaidServerToken.empty()) gameController->OnStateKnown();
    else RaidServices::RaidInfo({{this, adopt}, {this, &RaidsManager::OnRaidInfoFailure}});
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

void RaidsManager::ToggleSpinButton(bool isOn) {
    if (const Ref<BaseSlotsHomeView> screen = gameController ? gameController->HomeView() : nullptr)
        screen->SlotMachineView()->ToggleSpinButtonInteraction(isOn);
}

bool RaidsManager::BeginAction() {
    if (IsEventActive()) ToggleSpinButton(false);
    return IsEventActive();
}

void RaidsManager::BeginShow(const RaidRemoteResponse& reply) {
    isShowing = true;
    Adopt(reply.raidEventInfo);
}

void RaidsManager::EndShow() {
    if (std::exchange(isShowing, false)) CatchUp();
}

RemoteServiceCallback RaidsManager::Failing(std::string complaint, const char* report) {
    return {this, [this, complaint, report](const Ptr<IRemoteService>& request) {
                GameEngine::LogError(complaint);
                receivedServerError = true;
                BackendGatewayErrorHandler::ShowServiceErrorPopup(request->Response(), "RaidsManager", report,
                                                                  NameOf(CasinoGamesEnum::RaidSlots));
                OnRaidCallFailure();
            }};
}

// A steal

void RaidsManager::InvokePickEnemyRandomly() {
    if (!BeginAction()) return;
    revengeTargetId.clear();
    RaidServices::PickEnemyRandomly({{this, &RaidsManager::OnPickedEnemy}, Failing("Unable to Pick Enemy.", "Raids Pick Target Failure")});
}

void RaidsManager::InvokePickEnemyById(const std::string& enemyPlayerId, bool isRevenge, std::int64_t raidTimestamp) {
    if (!BeginAction()) return;
    RaidServices::PickEnemyById(enemyPlayerId,
                                {{this, &RaidsManager::OnPickedEnemy}, Failing("Unable to Pick Enemy.", "Raids Pick Target Failure")});
    if (!isRevenge) return;
    revengeTargetId = enemyPlayerId;
    revengeRaidTime = raidTimestamp;
}

void RaidsManager::OnPickedEnemy(Ptr<IRemoteService> request) {
    const auto random = ResponseOf<PickEnemyResponse>(request);
    selectedEnemyInfo = random ? random->enemyUserInfo : *ResponseOf<EnemyUserInfo>(request);
    if (random) revengeList = random->revengeList;
    const auto picked = Create<RaidsEvent>(RaidsEvents::OnEnemyPicked);
    picked->EnemyUserInfo = selectedEnemyInfo;
    picked->IsUserSelected = !random;
    GameEngine::DispatchEvent(picked);
}

void RaidsManager::InvokeSteal() {
    if (!BeginAction()) return;
    const std::string& enemyId = selectedEnemyInfo.playerId;
    RaidServices::Steal(enemyId, {{this, &RaidsManager::OnStealSuccess},
                                  Failing("Unable to Steal from enemy " + enemyId + ".", "Raids Steal API Failure")});
    GameEngine::UIManager()->ShowBlockerSpinner(GameSettings().CommonBlockerSpinner1AssetId(), "");
}

void RaidsManager::OnStealSuccess(Ptr<IRemoteService> request) {
    const auto reply = ResponseOf<StealResponse>(request);
    if (!revengeTargetId.empty()) RegisterRevengeAttack(std::exchange(revengeTargetId, {}), revengeRaidTime);
    BeginShow(*reply);
    Announce(RaidsEvents::OnRaidSteal, &RaidsEvent::StealResponse, reply);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordRaidStealEvent(reply->enemyUserInfo.playerId, reply->totalReward, reply->betMultiplier,
                                        CorvaneEngine::PlayerStats()->VipLevel(), StashOf(*reply));
    GameEngine::UIManager()->HideBlockerSpinner();
}

void RaidsManager::OnStealSequenceCompleted(const Ptr<StealResponse>& stealResponse) {
    Store(GameSettings<RaidsSettings>().RaidCoinCurrencyId(), stealResponse->totalRewardAfterMultipliers);
    AudioUtils::PlayAudioClip("RaidsCollectionSeedReward");
    EndShow();
    ToggleSpinButton(true); // first, for the event may start the next steal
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

// The stash

void RaidsManager::InvokeOpenStash() {
    if (!BeginAction()) return;
    openedStash = 0;
    RaidServices::OpenStash({{this, &RaidsManager::OnOpenStashSuccess}, Failing("Unable to Open Stash.", "Raids Open Stash API Failure")});
}

void RaidsManager::OnOpenStashSuccess(Ptr<IRemoteService> request) {
    const auto reply = ResponseOf<OpenStashResponse>(request);
    BeginShow(*reply);
    openedStash = reply->totalCoinsAdded;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordRaidStashEvent(reply->totalCoinsAdded, gameController->RaidsLogicController()->CurrentSpinBetMultiplier(),
                                        CorvaneEngine::PlayerStats()->VipLevel(), StashOf(*reply));
    Announce(RaidsEvents::OnOpenStash, &RaidsEvent::OpenStashResponse, reply);
}

void RaidsManager::PayOpenedStash() {
    const std::int64_t coins = std::exchange(openedStash, {}).value_or(0);
    if (coins <= 0) return;
    const std::string& type = GameSettings<RaidsSettings>().RaidCoinCurrencyId();
    storage->Show(type, LatestUserRaidData()->AmountOf(type)); // else the stash would seem to be stolen
    GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, GameSettings().RegularCurrencyId(), coins);
    Store(GameSettings().RegularCurrencyId(), coins);
}

void RaidsManager::OnAwardMinimum(const Ptr<OpenStashResponse>& openStashResponse) {
    EndShow();
    ToggleSpinButton(true);
    Announce(RaidsEvents::OnOpenStashComplete, &RaidsEvent::OpenStashResponse, openStashResponse);
}

}
