#include "game/features/quests/lobby/QuestHudIconView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/quests/QuestsManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(QuestHudIconView)

namespace {

constexpr Color Lit{1, 1, 1, 1}, Greyed{0.5f, 0.5f, 0.5f, 1};

const GuestOf<HomeBottomBarView> questIcon(10, [](HomeBottomBarView& bar) {
    if (!GameEngine::HasService<QuestsManager>()) return;
    bar.Guests().Add<QuestHudIconView>("QuestHudIcon", bar.RightWing())->Populate(bar.Lobby());
});

const WaitingCoins waitingTasks(50, {.icon = "iconScroll", .name = "QuestsTitle", .window = "Quests", .find = [] {
                                         const auto* quests = GameEngine::FindService<QuestsManager>();
                                         const Ptr<QuestEntity> quest = quests ? quests->ActiveQuest() : nullptr;
                                         return quest && !quest->QuestTo()->IsExpired() ? WaitingCoins::In(quest->RewardsToCollect())
                                                                                        : std::nullopt;
                                     }});

}

void QuestHudIconView::Populate(Ref<PlayerHomeView> owner) {
    ownerHomeView = std::move(owner);
    mainButton->SetOnClick({this, &QuestHudIconView::OnIconButtonClick});
    Resume();
}

void QuestHudIconView::Suspend() {
    Listen(false);
    timerContainer->Stop();
}

void QuestHudIconView::Resume() {
    Listen(true);
    RefreshIcon();
}

void QuestHudIconView::Listen(bool isOn) {
    for (const char* event :
         {QuestEvents::OnQuestInitialized, QuestEvents::OnQuestUpdate, QuestEvents::OnQuestDestroyed, QuestEvents::OnNextQuestDataUpdated})
        ToggleListener(isOn, event, {this, &QuestHudIconView::RefreshIcon});
}

void QuestHudIconView::RefreshIcon() {
    timerContainer->Stop();
    const Ptr<QuestEntity> quest = Quests().ActiveQuest();
    const bool isRunning = quest && !quest->QuestTo()->IsExpired(), isNextAnnounced = bool(Quests().NextQuest().row);
    const bool isReady = quest && quest->QuestTo()->QuestStateEnum() == AchievementStateEnum::Completed &&
                         quest->QuestVo()->TypeEnum() == QuestTypeEnum::Regular;
    const bool isLit = isRunning || isReady, isExpired = quest && !isLit;

    mainButton->OwnerSceneObject().SetActive(isRunning || isNextAnnounced);
    activeBG->SetActive(isLit);
    inactiveBG->SetActive(!isLit);
    progressBarContainer->SetActive(isLit);
    timerContainer->ToggleVisibility(!isReady);
    notificationContainer->SetActive(false);
    questCompleteText->OwnerSceneObject().SetActive(isExpired);
    questCompleteText->SetText(GetLocalizedString("PreviousQuestExpired"));
    questImage->SetColor(isExpired ? Greyed : Lit);
    if (quest && !quest->QuestVo()->ThumbId.empty()) ImageExtension::LoadSprite(questImage, quest->QuestVo()->ThumbId);
    else questImage->SetOverrideSprite(defaultQuestSprite);

    if (isReady) {
        title->SetText(GetLocalizedString("QuestCollect"));
        progressBar->SetProgress(1);
    } else if (isRunning) {
        ShowRunning(*quest);
    } else if (quest || isNextAnnounced) {
        title->SetText(GetLocalizedString("NextQuestIn"));
        UpdateNextQuestTimer();
    }
}

void QuestHudIconView::ShowRunning(const QuestEntity& quest) {
    title->SetText(GetLocalizedString(quest.QuestTo()->IsOver() ? "NextQuestIn" : quest.QuestVo()->Title));
    notificationText->SetText(FormatCount(quest.NumberOfCompletedQuestsItems()));
    notificationContainer->SetActive(quest.NumberOfCompletedQuestsItems() > 0);
    progressBar->SetProgress(quest.OverallQuestProgress());
    UpdateActiveQuestTimer(quest);
}

void QuestHudIconView::UpdateActiveQuestTimer(const QuestEntity& quest) {
    timerContainer->ToggleVisibility(!quest.QuestTo()->EndTime.empty());
    timerContainer->SetUseLetters(true);
    timerContainer->Populate(quest.QuestTo()->ExpiryDate(), {this, &QuestHudIconView::OnQuestExpired});
}

void QuestHudIconView::UpdateNextQuestTimer() {
    timerContainer->SetUseLetters(false);
    timerContainer->Populate(Quests().NextQuest().startUtcTime, {this, &QuestHudIconView::OnNextQuestDue});
}

void QuestHudIconView::OnQuestExpired() {
    const Ptr<QuestEntity> quest = Quests().ActiveQuest();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && quest) {
        const QuestTO& record = *quest->QuestTo();
        analytics->RecordQuestTimeExpired(record.QuestId, NameOf(record.QuestStateEnum()), record.NumberOfCompletedQuestItems(),
                                          record.ElapsedTimeMinutes());
    }
    RefreshIcon();
}

// Asks for the next quest after a few seconds. If this is called again during that time, the request isn't delayed further.
void QuestHudIconView::OnNextQuestDue() {
    if (!questCheck) questCheck = CallAfter(CheckForQuestDelaySeconds, {this, &QuestHudIconView::CheckForNewQuest});
}

void QuestHudIconView::CheckForNewQuest() {
    Quests().CheckForNewQuest({this, [this] {
                                   // The inbox now has the rewards of the old quest that the player hasn't collected. Fetches his data,
                                   // which include the inbox.
                                   if (Quests().ActiveQuest()) FetchAfter(ServerTime::UtcNow());
                                   if (OwnerSceneObject().IsActiveInHierarchy()) RefreshIcon();
                               }});
}

void QuestHudIconView::OnIconButtonClick() {
    using enum AchievementStateEnum;
    const Ptr<QuestTO> quest = Quests().ActiveQuest() ? Quests().ActiveQuest()->QuestTo() : nullptr;
    const bool hasActiveQuest =
        quest && (!quest->IsExpired() || quest->QuestStateEnum() == Completed || quest->QuestStateEnum() == Collected);
    if (hasActiveQuest) AudioUtils::PlayButtonSound();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordQuestButtonClick(hasActiveQuest);
    if (hasActiveQuest) ownerHomeView->OpenQuestView();
}

}
