#include "game/features/inbox/InboxListView.h"

#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/inbox/InboxMessageView.h"
#include "game/features/inbox/InboxSettings.h"
#include "game/features/inbox/InboxView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(InboxNoteView)
COMPONENT(InboxListView)

void InboxNoteView::Populate(std::string_view text) {
    ToggleVisibility(!text.empty());
    label->SetText(text);
}

void InboxListView::Populate(Ref<InboxView> owner) {
    ownerView = std::move(owner);
    Repopulate();
}

void InboxListView::Repopulate() {
    contentContainer->RemoveAllChildren();
    infoText->Hide();
    messageLimitText->Hide();

    const InboxMessageCategoryEnum tab = GameEngine::GetService<InboxManager>()->CurrentInboxType();
    PopulateLimitTexts(tab);
    if (const InboxTab::Hooks* owner = InboxTab::Of(tab)) owner->fill(this);
    else PopulateMessages(tab);
}

void InboxListView::PopulateLimitTexts(InboxMessageCategoryEnum tab) {
    using enum InboxMessageCategoryEnum;
    using enum IInbox::Shelf;
    const struct {
        Ref<InboxNoteView> note;
        InboxMessageCategoryEnum tab;
        IInbox::Shelf shelf;
        const char *reached, *warning;
    } limits[] = {{giftText, User, Gifts, "InboxGiftLimitReached", "InboxGiftLimitWarning"},
                  {clanLimitText, Clan, ClanRewards, "InboxClanRewardLimitReached", "InboxClanRewardLimitWarning"},
                  {questLimitText, Reward, QuestRewards, "InboxQuestRewardLimitReached", "InboxQuestRewardLimitWarning"},
                  {bingoLimitText, User, BingoRewards, "InboxBingoRewardLimitReached", "InboxBingoRewardLimitWarning"}};

    const auto inbox = GameEngine::GetService<InboxManager>();
    for (const auto& limit : limits) {
        const bool isFull = inbox->IsAtCapacity(limit.shelf);
        const bool isShown = limit.tab == tab && (isFull || inbox->IsNearCapacity(limit.shelf));
        limit.note->Populate(isShown ? GetLocalizedString(isFull ? limit.reached : limit.warning) : "");
    }
}

// Shows the messages of a tab. Stops when more than `InboxRenderingMessageLimit` are shown, and adds a note that there are more.
void InboxListView::PopulateMessages(InboxMessageCategoryEnum tab) {
    int shown = 0;
    for (const Ptr<InboxMessageTO>& message : GameEngine::GetService<InboxManager>()->MessagesOf(tab)) {
        if (AddMessage(InboxManager::TemplateOf(*message)->AssetId, message)) ++shown;
        if (shown > GameSettings<InboxSettings>().InboxRenderingMessageLimit())
            return messageLimitText->Populate(GetLocalizedString("InboxMoreMessages"));
    }
    if (shown == 0) ShowInfo(GetLocalizedString("InboxNoMessages"));
}

bool InboxListView::AddMessage(const std::string& assetId, Ptr<InboxMessageTO> message) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<InboxMessageView>(assetId);
    if (!view) return false;
    view->OwnerSceneObject().SetName(Format("message{0}", contentContainer->ChildCount()));
    view->OwnerSceneObject().SetParentAndResetTransform(contentContainer);
    view->Populate(ownerView, std::move(message));
    return true;
}

int InboxListView::PlaceOf(std::int64_t messageId) const {
    for (int place = 0; place < contentContainer->ChildCount(); ++place)
        if (const auto message = contentContainer->Child(place)->Get<InboxMessageView>(); message && message->MessageId() == messageId)
            return place;
    return -1;
}

void InboxListView::CloseGapAt(int place) {
    if (place >= contentContainer->ChildCount()) return;
    constexpr float RestSeconds = 0.4f, CloseSeconds = 0.3f, Spacing = 26; // `Spacing` is the template's distance between rows
    const Vec2 row = contentContainer->Child(place)->Size();
    const Ref<SceneObject> gap = SceneObject::Create("gap", contentContainer);
    gap->SetSize(row);
    gap->SetSiblingIndex(place);
    Tween::Size(gap, {row.x, -Spacing}, CloseSeconds).Delay(RestSeconds).OnComplete({this, [gap] { gap->Destroy(); }});
}

void InboxListView::ToggleLoader(bool isShown, const std::string& reason) { ownerView->ToggleLoader(isShown, reason); }

}
