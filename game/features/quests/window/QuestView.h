#pragma once
#include "engine/core/Routine.h"
#include "game/features/quests/QuestsRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Image;
class Sprite;
class Template;
}

namespace Com::Velquor::Corvane {

class BaseQuestItemView;
class PlayerHomeView;
class QuestEntity;
class QuestProgressView;
class RewardStripView;

// Shows a quest: its banner with the prize, its progress, and its tasks. With the template `QuestView` it is the window of the player's own
// quest, and with `ClanQuestView` the clan's tab.
class QuestView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);
    void RefreshView();

    // The quest that this window shows. Null if it isn't running.
    const Ptr<QuestEntity>& ActiveQuestEntity() const;
    const Ref<PlayerHomeView>& Lobby() const { return playerHomeView; }
    // Collects the task's reward. Until the backend has answered, the player can't close the window, but can collect other rewards.
    void OnQuestItemCollectRequest(Ptr<QuestItemVO> task) { Velquor::Start(Collecting(std::move(task))); }

    // A reward of one scratch card of that type. Null for `None`.
    static Ptr<StorageItemSTO> OneScratcher(ScratcherTypeEnum type);

protected:
    bool IsValidComponent() override;
    void OnComponentDestroyed() override;

private:
    void Fill();
    void ShowProgress(const QuestEntity& quest);
    void FillBanner(const QuestEntity& quest);
    void ShowPrizeWhileInReach(const QuestEntity& quest);
    List<Ptr<StorageItemSTO>> PrizeOf(const QuestEntity& quest) const;
    void FillTiles(const QuestEntity& quest);
    void OrderQuestItemsTiles();

    void ShowWaitForClanQuest(const Ptr<QuestEntity>& quest);
    void UpdateNextClanQuestStartTime();
    void OnClanQuestItemCompleted();
    Routine Refilling();

    Routine Collecting(Ptr<QuestItemVO> task);
    void ToggleCollectButton(const std::string& taskId, bool isInteractable);
    void ToggleControls(bool isInteractable);
    void OnQuestItemCollected(const QuestEntity& quest, const QuestItemVO& task, const std::string& scratcherVoId);
    Routine OpeningCards();

    Ref<PlayerHomeView> playerHomeView;
    Ref<QuestEntity> shownQuest;
    List<Ref<BaseQuestItemView>> questItemsViewList;
    int openRequests = 0;
    Running openingCards;

    bool isClanQuestView = false;
    Ref<Label> questTitleText, questDescriptionText, prizeCaption;
    Ref<SimpleCountdownTimer> nextQuestTimerText;
    Ref<QuestProgressView> questProgressView;
    Ref<SceneObject> questItemsContainer, chainedShortcutText, prizePlate;
    Ptr<Template> questItemTemplate, chainedQuestItemTemplate;
    Ptr<Sprite> defaultBannerSprite;
    Ref<Image> mainBannerImage;
    Ref<RewardStripView> bannerEconomyItems;
    List<Ref<Image>> bannerColorizedImages;
    List<Ref<Button>> headerButtons;
    List<Ref<SceneObject>> contentTransforms;

    OPTIONAL(nextQuestTimerText, chainedShortcutText, bannerColorizedImages, headerButtons, contentTransforms)
    FIELDS(QuestView, FeatureWindowView, isClanQuestView, questTitleText, questDescriptionText, nextQuestTimerText, questProgressView,
           questItemsContainer, chainedShortcutText, questItemTemplate, chainedQuestItemTemplate, defaultBannerSprite, mainBannerImage,
           bannerEconomyItems, prizePlate, prizeCaption, bannerColorizedImages, headerButtons, contentTransforms)
};

}
