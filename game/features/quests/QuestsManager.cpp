#include "game/features/quests/QuestsManager.h"

#include "engine/core/values/Random.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/quests/QuestsSettings.h"
#include "game/hud/rewards/Payout.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Quests, RegisterNew<QuestsManager, IQuests, IQuestRows>);
const StartUpStep start(StartUp::StartQuests, [] { Quests().Start(); });

constexpr BackendService<BaseServiceResponse> CheckForNewQuestService{"questService", "checkForNewQuest"};
constexpr BackendService<CollectQuestItemServiceResponse, std::string> CollectQuestItemService{"questService", "collectQuestItem"};

// Clients fetch the clan's next quest after a random time between these two, so that not all members of all clans do so at the same moment.
constexpr int LeastRefetchDelayMS = 5000, MostRefetchDelayMS = 10'000;

QuestsState& State() { return *GameEngine::GetStateController<QuestsState>(); }

std::optional<std::string> IdOf(const Ptr<QuestEntity>& quest) { return quest ? std::optional(quest->QuestVo()->Id) : std::nullopt; }

bool IsKnown(const Ptr<QuestTO>& record) { return record && record->QuestVo(); }

void Begin(Ptr<QuestEntity>& quest, const Ptr<QuestTO>& record) {
    quest = Create<QuestEntity>(record);
    GameEngine::Dispatch<QuestEntityEvent>(
        quest->QuestVo()->IsClanQuest ? QuestEvents::OnClanQuestInitialized : QuestEvents::OnQuestInitialized, quest.Get());
}

void Drop(Ptr<QuestEntity>& quest, const char* eventType) {
    if (std::exchange(quest, nullptr)) GameEngine::Dispatch<QuestEntityEvent>(eventType);
}

}

QuestsManager& Quests() { return *GameEngine::GetService<QuestsManager>(); }

void QuestsManager::Start() {
    if (std::exchange(isStarted, true)) return GameEngine::LogWarning("Quest manager is already started, aborting start request.");
    const Ptr<QuestTO> own = State().ActiveQuestTO(), clan = State().ActiveClanQuestTO();
    if (IsKnown(own)) Begin(activeQuest, own);
    if (IsKnown(clan)) Begin(activeClanQuest, clan);
    GameEngine::LogEntry("Quest Manager Started - Active Quest[{0}] Active Clan Quest [{1}]", own ? own->QuestId : "N/A",
                         clan ? clan->QuestId : "N/A");
}

const QuestsState::NextQuest& QuestsManager::NextQuest() const { return State().NextQuestInfo(); }

std::optional<TimeSpan> QuestsManager::TimeTillNextClanQuestStart() const {
    const QuestsState::NextQuest& next = State().NextClanQuestInfo();
    const TimeSpan left = next.startUtcTime - ServerTime::UtcNow();
    return next.row && left.WholeMilliseconds() > 0 ? std::optional(left) : std::nullopt;
}

void QuestsManager::UpdateActiveQuestTO(const Ptr<QuestTO>& activeQuestTO) {
    if (!IsKnown(activeQuestTO)) return Drop(activeQuest, QuestEvents::OnQuestDestroyed);
    if (ActiveQuestId() == activeQuestTO->QuestId) return activeQuest->UpdateQuestTo(activeQuestTO);
    if (activeQuest && activeQuest->QuestTo()->IsExpired()) Drop(activeQuest, QuestEvents::OnQuestDestroyed);
    if (!activeQuest) Begin(activeQuest, activeQuestTO);
}

void QuestsManager::UpdateActiveClanQuestTO(const Ptr<QuestTO>& activeClanQuestTO) {
    if (!IsKnown(activeClanQuestTO)) return Drop(activeClanQuest, QuestEvents::OnClanQuestDestroyed);
    if (ActiveClanQuestId() == activeClanQuestTO->QuestId) activeClanQuest->UpdateQuestTo(activeClanQuestTO);
    else Begin(activeClanQuest, activeClanQuestTO);
    GameEngine::DispatchEvent(QuestEvents::OnClanQuestDataReceived);
}

void QuestsManager::CollectQuestItem(std::string questItemId, OnCollected onCollected) {
    Velquor::Start(Collecting(std::move(questItemId), std::move(onCollected)));
}

Routine QuestsManager::Collecting(std::string questItemId, OnCollected onCollected) {
    auto collect = CollectQuestItemService(questItemId);
    co_await collect;
    if (!collect) co_return;

    AudioUtils::PlayAudioClip(GameSettings<QuestsSettings>().QuestCollectSoundId());
    const Ptr<QuestTO> quest = collect->QuestTO;
    if (IsKnown(quest) && quest->QuestVo()->IsClanQuest) State().UpdateActiveClanQuestTO(quest);
    else State().UpdateActiveQuestTO(quest);
    Payout payout(collect->Rewards);
    if (collect->Rewards.IsEmpty()) CorvaneEngine::PlayerStats()->OnCoinsDiffer();
    if (collect->VIPStatusTO && collect->VIPPointsRewarded != 0) CorvaneEngine::PlayerStats()->SetVIPStatusTO(collect->VIPStatusTO);
    if (collect->HolidayEventPointsRewarded > 0) payout.Store(GameSettings().HolidayEventPointsId(), collect->HolidayEventPointsRewarded);
    if (!collect->HolidayRewardType.empty() && collect->HolidayRewardAmount > 0)
        payout.Store(collect->HolidayRewardType, collect->HolidayRewardAmount);

    payout.Fly();
    // `onCollected` opens the scratch cards that the player has won. They come with the batch reply, which the game stores only after this
    // reply, so wait a frame.
    co_await NextFrame();
    onCollected(collect->ScratcherVoId);
}

void QuestsManager::CheckForNewQuest(Delegate<void()> onAnswered) { Velquor::Start(Checking(std::move(onAnswered))); }

Routine QuestsManager::Checking(Delegate<void()> onAnswered) {
    auto check = CheckForNewQuestService({.hasSpinner = false, .isRecoverable = true});
    co_await check;
    if (!check) co_return;
    co_await NextFrame();
    onAnswered();
}

void QuestsManager::RefetchForNextClanQuest() {
    if (!refetch) refetch = Velquor::Start(Refetching());
}

Routine QuestsManager::Refetching() {
    co_await Seconds(float(Random::Shared().Range(LeastRefetchDelayMS, MostRefetchDelayMS)) / 1000);
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

std::optional<std::string> QuestsManager::ActiveQuestId() const { return IdOf(activeQuest); }
std::optional<std::string> QuestsManager::ActiveClanQuestId() const { return IdOf(activeClanQuest); }

void QuestsManager::ClearNewlyCompletedClanTasks() {
    if (activeClanQuest) activeClanQuest->ClearNewlyCompletedClanTasks();
}

std::string QuestsManager::QuestTitleKey(std::string_view questId) const {
    const auto row = RowNamed<QuestVO>(questId);
    return row ? row->Title : "";
}

std::string QuestsManager::QuestItemTitleKey(std::string_view questItemId) const {
    const auto row = RowNamed<QuestItemVO>(questItemId);
    return row ? row->Title() : "";
}

List<Ptr<StorageItemSTO>> QuestsManager::QuestItemRewards(std::string_view questItemId) const {
    const auto row = RowNamed<QuestItemVO>(questItemId);
    return row ? row->Rewards() : List<Ptr<StorageItemSTO>>();
}

}
