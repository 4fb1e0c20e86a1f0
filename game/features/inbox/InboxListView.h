#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/inbox/InboxContract.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class InboxView;

// A line of the list that is no message: a warning, or the word that there is nothing.
class InboxNoteView : public BaseViewComponent {
public:
    // An empty text hides it.
    void Populate(std::string_view text);

private:
    Ref<Label> label;

    FIELDS(InboxNoteView, BaseViewComponent, label)
};

// What the open tab shows: the warnings of its shelves, and its messages or the rows of its owner.
class InboxListView : public BaseViewComponent, public IInboxList {
public:
    void Populate(Ref<InboxView> owner);

    // -1 for a message that is not shown.
    int PlaceOf(std::int64_t messageId) const;
    // Lets the rows below a collected message close up slowly. Else the next one would stand under the player's finger at once, and the
    // coins would burst out of its button.
    void CloseGapAt(int place);

    Ref<SceneObject> Rows() const override { return contentContainer; }
    bool AddMessage(const std::string& assetId, Ptr<InboxMessageTO> message) override;
    void ShowInfo(std::string_view text) override { infoText->Populate(text); }
    void ToggleLoader(bool isShown, const std::string& reason) override;
    void Repopulate() override;

private:
    void PopulateLimitTexts(InboxMessageCategoryEnum tab);
    void PopulateMessages(InboxMessageCategoryEnum tab);

    Ref<InboxView> ownerView;

    Ref<SceneObject> contentContainer;
    Ref<InboxNoteView> infoText, giftText, clanLimitText, questLimitText, bingoLimitText, messageLimitText;

    FIELDS(InboxListView, BaseViewComponent, contentContainer, infoText, giftText, clanLimitText, questLimitText, bingoLimitText,
           messageLimitText)
};

}
