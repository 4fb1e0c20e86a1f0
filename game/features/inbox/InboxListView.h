#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/inbox/InboxContract.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class InboxView;

// A line of the list that is no message: a warning that the inbox is nearly full, or the note that there are no messages.
class InboxNoteView : public BaseViewComponent {
public:
    // Shows the text, or hides the note if the text is empty.
    void Populate(std::string_view text);

private:
    Ref<Label> label;

    FIELDS(InboxNoteView, BaseViewComponent, label)
};

// The list below the tabs. It shows warnings that the inbox is nearly full, and the open tab's messages. If another feature fills the tab
// (`InboxTab`), it shows that feature's rows instead.
class InboxListView : public BaseViewComponent, public IInboxList {
public:
    void Populate(Ref<InboxView> owner);

    // The message's place in the list, or -1 if it is not shown.
    int PlaceOf(std::int64_t messageId) const;
    // Lets the rows below a collected message move up slowly. Otherwise the next message's button would be under the player's finger at
    // once, and the flying coins would seem to come from there.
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
