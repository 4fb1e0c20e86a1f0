#include "game/features/quests/window/QuestView.h"

#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/quests/QuestsManager.h"
#include "game/features/quests/QuestsSettings.h"
#include "game/features/quests/window/QuestItemViews.h"
#include "game/features/quests/window/QuestProgressView.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/scratchers/ScratchersState.h"
#include "game/features/scratchers/WonCards.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(QuestView)

namespace {

const LobbyWindow window("Quests", {.assetId = "QuestView",
                                    .firstUse = {"QuestsFeaturePopupView", "$QuestsFUEKey", FirstUse::AtAnyLevel},
                                    .traits = LobbyWindow::HoldsHolidayText,
                                    .fill = LobbyWindow::Populate<QuestView>,
                                    .isActive = [] {
                                        const auto* quests = GameEngine::FindService<QuestsManager>();
                                        return quests && quests->ActiveQuest();
                                    }});

std::optional<ScratcherSummary> SummaryOf(const std::string& scratcherVoId) {
    const Ptr<ScratcherVO> row = RowNamed<ScratcherVO>(scratcherVoId);
    return row ? std::optional(ScratcherSummary{row->Id, row->ScratcherType, row->WinType}) : std::nullopt;
}

}

bool QuestView::IsValidComponent() {
    return Base::IsValidComponent() && (isClanQuestView ? nextQuestTimerText && !contentTransforms.IsEmpty() : !headerButtons.IsEmpty());
}

void QuestView::OnComponentDestroyed() {
    if (openRequests > 0) ToggleControls(true);
}

const Ptr<QuestEntity>& QuestView::ActiveQuestEntity() const {
    return isClanQuestView ? Quests().ActiveClanQuest() : Quests().ActiveQuest();
}

Ptr<StorageItemSTO> QuestView::OneScratcher(ScratcherTypeEnum type) {
    const auto* scratchers = GameEngine::FindService<IScratchers>();
    const Ptr<EconomyItemVO> card = scratchers ? scratchers->GetScratcherEconomyItemVo(type) : nullptr;
    return card ? Create<StorageItemSTO>(StorageItemSTO{card->Id, 1}) : nullptr;
}

void QuestView::Populate(Ref<PlayerHomeView> lobby) {
    playerHomeView = std::move(lobby);
    if (isClanQuestView) {
        GameEngine::AddEventListener(QuestEvents::OnClanQuestItemCompleted, {this, &QuestView::OnClanQuestItemCompleted});
    } else {
        GameEngine::AddEventListener(QuestEvents::OnQuestInitialized, {this, &QuestView::Fill});
        GameEngine::AddEventListener(QuestEvents::OnQuestUpdate, {this, [this] { CallAfter(0, {this, &QuestView::RefreshView}); }});
    }
    Fill();
}

void QuestView::Fill() {
    const Ptr<QuestEntity> quest = ActiveQuestEntity();
    shownQuest = quest.Get();
    if (isClanQuestView) ShowWaitForClanQuest(quest);
    if (!quest) return;
    questTitleText->SetText(GetLocalizedString(quest->QuestVo()->Title));
    questDescriptionText->SetText(GetLocalizedString(quest->QuestVo()->Description));
    questProgressView->Populate(*quest);
    FillBanner(*quest);
    FillTiles(*quest);
}

void QuestView::RefreshView() {
    const Ptr<QuestEntity> quest = ActiveQuestEntity();
    // The tasks of a chain share one tile, which shows the current task. Returns whether the tile's task is no longer the current one, for
    // example because the player has collected its reward on another device.
    const auto hasGoneOn = [&](const Ref<BaseQuestItemView>& tile) {
        const Ptr<QuestItemTO> record = quest->QuestTo()->FindItem(tile->QuestItemTo()->AchievementId);
        return record && !QuestEntity::ShouldCreateQuestItemViewForQuestTO(*record);
    };
    if (!quest || quest.Get() != shownQuest.Get() || questItemsViewList.Any(hasGoneOn)) return Fill();
    if (isClanQuestView) ShowWaitForClanQuest(quest);
    ShowProgress(*quest);
}

void QuestView::ShowProgress(const QuestEntity& quest) {
    for (const Ref<BaseQuestItemView>& tile : questItemsViewList)
        if (const Ptr<QuestItemTO> record = quest.QuestTo()->FindItem(tile->QuestItemTo()->AchievementId)) tile->UpdateQuestItemTO(record);
    questProgressView->UpdateProgress(quest);
    ShowPrizeWhileInReach(quest);
}

void QuestView::FillBanner(const QuestEntity& quest) {
    const QuestVO& row = *quest.QuestVo();
    const List<std::string> colors = Text::Split(row.Color, '&', Text::Empties::Drop);
    for (int i = 0; i < std::min(colors.Count(), bannerColorizedImages.Count()); ++i)
        bannerColorizedImages[i]->SetColor(StringExtensions::HexToColor(colors[i]));
    if (row.BannerId.empty()) mainBannerImage->SetOverrideSprite(defaultBannerSprite);
    else ImageExtension::LoadSprite(mainBannerImage, row.BannerId);
    bannerEconomyItems->Populate(PrizeOf(quest));
    ShowPrizeWhileInReach(quest);
}

// Hides the prize if a task's time has run out, as the player can no longer finish the quest.
void QuestView::ShowPrizeWhileInReach(const QuestEntity& quest) {
    prizePlate->SetActive(quest.QuestTo()->NumberOfQuestItemsWithState(AchievementStateEnum::Expired) == 0);
    prizeCaption->SetText(GetLocalizedString(quest.QuestTo()->IsAllItemsCollected() ? "QuestDone" : "QuestPrize"));
}

List<Ptr<StorageItemSTO>> QuestView::PrizeOf(const QuestEntity& quest) const {
    const QuestVO& row = *quest.QuestVo();
    List<Ptr<StorageItemSTO>> prize;
    const auto add = [&](const std::string& itemId, std::int64_t amount) {
        if (amount > 0) prize.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
    };
    if (const Ptr<ClanLevelVO> rank = isClanQuestView ? ClansManager::CurrentClanLevelVo() : nullptr)
        add(GameSettings().ClanXpId(), rank->XpForWholeQuest);
    add(GameSettings().VipPointsId(), quest.VIPPoints());
    const auto* holidays = GameEngine::FindService<IHoliday>();
    for (const auto& [itemId, amount] : {std::pair<std::string, std::int64_t>(row.HolidayRewardItem, row.HolidayRewardAmount),
                                         {GameSettings().HolidayEventPointsId(), row.HolidayEventPointsGranted}})
        if (holidays && holidays->HasUseFor(itemId)) add(itemId, amount);
    prize.Add(OneScratcher(row.ScratcherTypeEnum()));
    return prize;
}

void QuestView::FillTiles(const QuestEntity& quest) {
    for (const Ref<BaseQuestItemView>& tile : std::exchange(questItemsViewList, {})) tile->Hide(true);
    bool hasChain = false;
    for (const Ptr<QuestItemTO>& item : quest.QuestTo()->QuestItemsTOs) {
        if (!QuestEntity::ShouldCreateQuestItemViewForQuestTO(*item)) continue;
        const bool isChained = !item->QuestItemVo()->GroupId.empty();
        hasChain |= isChained;
        const auto tile = (isChained ? chainedQuestItemTemplate : questItemTemplate)->Instantiate<BaseQuestItemView>(questItemsContainer);
        tile->OwnerSceneObject().SetName(item->AchievementId);
        questItemsViewList.Add(tile)->Populate(this, item);
    }
    OrderQuestItemsTiles();
    if (!chainedShortcutText) return;
    chainedShortcutText->SetActive(hasChain && quest.QuestTo()->QuestStateEnum() == AchievementStateEnum::InProgress);
    chainedShortcutText->SetAsFirstSibling();
}

// Puts the tasks whose rewards can be collected at the top, and tasks that are done or expired at the bottom.
void QuestView::OrderQuestItemsTiles() {
    using enum AchievementStateEnum;
    for (const AchievementStateEnum state : {Completed, InProgress, NotStarted, Collected, Expired})
        for (const Ref<BaseQuestItemView>& tile : questItemsViewList) {
            if (!tile->QuestItemTo()->Is(state)) continue;
            if (state == Completed) tile->OwnerSceneObject().SetAsFirstSibling();
            else tile->OwnerSceneObject().SetAsLastSibling();
        }
}

void QuestView::ShowWaitForClanQuest(const Ptr<QuestEntity>& quest) {
    for (const Ref<SceneObject>& content : contentTransforms) content->SetActive(bool(quest));
    const bool isWaiting = !quest || quest->QuestTo()->IsExpired() || quest->QuestTo()->IsAllItemsCollected();
    nextQuestTimerText->ToggleVisibility(isWaiting);
    nextQuestTimerText->Stop();
    if (isWaiting) UpdateNextClanQuestStartTime();
}

void QuestView::UpdateNextClanQuestStartTime() {
    const bool isComing = GameSettings<QuestsSettings>().IsClanEventsEnabled();
    const TimeSpan left = Quests().TimeTillNextClanQuestStart().value_or(TimeSpan());
    nextQuestTimerText->SetSentence(isComing ? GetLocalizedString("NextQuestIn") + " {0}" : GetLocalizedString("ClansEventsComingSoon"));
    nextQuestTimerText->Populate(isComing ? ServerTime::UtcNow() + left : DateTime::MaxValue(),
                                 {&Quests(), &QuestsManager::RefetchForNextClanQuest});
}

void QuestView::OnClanQuestItemCompleted() { GameEngine::ExecuteCoroutine(Refilling()); }

// Waits a frame before it fills the list, as the quest gets its new record only after the event that a task is finished.
Routine QuestView::Refilling() {
    co_await NextFrame();
    if (IsVisible()) Fill();
}

Routine QuestView::Collecting(Ptr<QuestItemVO> task) {
    const Ptr<QuestEntity> quest = ActiveQuestEntity(); // a copy of the pointer, as the quest may end before the reply comes
    ToggleCollectButton(task->Id, false);
    if (++openRequests == 1) ToggleControls(false);
    Answer<std::string> collected;
    Quests().CollectQuestItem(task->Id, collected);
    co_await collected;
    ToggleCollectButton(task->Id, true);
    if (--openRequests == 0) ToggleControls(true);
    if (collected.HasCome() && quest) OnQuestItemCollected(*quest, *task, collected.value);
}

void QuestView::ToggleCollectButton(const std::string& taskId, bool isInteractable) {
    for (const Ref<BaseQuestItemView>& tile : questItemsViewList)
        if (tile && tile->QuestItemTo()->AchievementId == taskId) tile->ToggleCollectButtonInteraction(isInteractable);
}

void QuestView::ToggleControls(bool isInteractable) {
    for (const Ref<Button>& button : headerButtons)
        if (button) button->SetInteractable(isInteractable);
    const Ref<TopBarHostComponent> host = playerHomeView ? playerHomeView->TopBarHost() : nullptr;
    if (const Ref<PlayerTopBarView> bar = host ? host->TopBarView() : nullptr) {
        bar->ToggleStoreButton(isInteractable);
        bar->ToggleSettingsButton(isInteractable);
        bar->ToggleVipButton(isInteractable);
    }
}

void QuestView::OnQuestItemCollected(const QuestEntity& quest, const QuestItemVO& task, const std::string& scratcherVoId) {
    const QuestTO& record = *quest.QuestTo();
    const List<Ptr<ScratcherTO>>& tickets = GameEngine::GetStateController<ScratchersState>()->Scratchers();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        analytics->RecordQuestItemClaim(record.QuestId, task.Id, task.RewardId1, task.RewardAmount1, SummaryOf(scratcherVoId),
                                        record.ElapsedTimeMinutes(), isClanQuestView);
        const auto prize =
            tickets.Find([](const auto& ticket) { return ticket->WinSourceEnum() == ScratcherWinSourceEnum::QuestComplete; });
        if (const auto card = prize && record.IsAllItemsCollected() ? SummaryOf(prize->ScratcherVoId) : std::nullopt)
            analytics->RecordQuestClaim(record.QuestId, *card, 1, record.ElapsedTimeMinutes(), quest.VIPPoints(),
                                        CorvaneEngine::PlayerStats()->VipLevel());
    }
    RefreshView();
    if (!ActiveQuestEntity()) ShowProgress(quest); // a quest that is over is still shown until the next one comes
    if (!tickets.IsEmpty() && !openingCards) openingCards = Start(OpeningCards());
}

// Waits until the coins have landed, as the scratch cards would cover them, and then opens the cards. If the player can collect more
// rewards here, the window opens again after the cards.
Routine QuestView::OpeningCards() {
    while (GameEngine::GetService<DooberManager>()->HasDoobers()) co_await NextFrame{};
    if (!GameEngine::GetService<IScratchers>()->HasScratchers()) co_return;
    const Ptr<QuestEntity> quest = ActiveQuestEntity();
    if (quest && quest->NumberOfCompletedQuestsItems() > 0) co_return void(ShowCardsAndReturnTo("Quests"));
    playerHomeView->OpenWindow("Scratcher");
}

}
