/*
 * Declares the chat's panel and the state that its methods share. Populate has to come first: it
 * sets `areAssetsLoaded`, without which PopulateMembersTiles does nothing, and attaches the
 * handlers declared below. The handlers then meet in a few methods: DisplayNewEntry for messages,
 * RefreshConnectivityStats for the connection and SendText for outgoing text.
 */
#pragma once
#include "engine/core/Routine.h"
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/emotes/EmoteViews.h"

namespace Com::Velquor {
class InputField;
class ScrollView;
}
namespace Com::Velquor::Pelmont {
class SpeechRecognitionEvent;
}

namespace Com::Velquor::Corvane {

class ClansChatEntryView;
class PlayerTopBarView;
struct ChatLine;
struct ClansChatEvent;

// The clan's chat, shown in the clans' window and at the side of a machine's screen. It scrolls to each new message, unless the player has
// scrolled back to read.
class ClansChatView : public BaseViewComponent, public IEmotesOwner {
public:
    // How many messages the chat shows at most. The oldest are removed, so that the view doesn't get slower and slower.
    static constexpr int MostEntries = 150;

    void Populate(bool clearUnreadMessagesOnPopulate = true, Ref<PlayerTopBarView> topBar = {});
    void PopulateMembersTiles();
    // Either way the list moves to the newest message, at the latest when it is shown again.
    void ToggleEntriesVisibility(bool isVisible);
    void ToggleInputField(bool isInteractable);
    void HideEmotesPanel() { emotePanel->Hide(); }
    void RequestSendEmote(const Ptr<EmoteInfoVO>& emote) override;

protected:
    void OnLateUpdate() override;

private:
    bool LoadRowTemplates(Delegate<void()> onLoaded);
    void PopulateControls();
    void Listen();
    void ShowClan();

    void DisplayLog(int first);
    void DisplayNewEntry(const Ptr<ChatLogRecord>& record, const ChatLine& line);
    bool IsAtNewestEntry() const;
    void OnMessageEvent(const ClansChatEvent& event);
    void OnMembersEvent(const ClansChatEvent& event);
    void OnLogReplacedEvent();

    bool IsWaitingOnConnection() const;
    void RefreshConnectivityStats();
    void OnDisconnectedEvent();
    void OnReconnectButtonClick();
    void EndReconnectWait();

    void SendText();
    // Ignores the submitted text, as SendText reads the input field itself.
    void OnSubmit(const std::string&) { SendText(); }
    void OnEmoteButtonClick();
    void OnSpeechButtonClick();
    void OnSpeechResult(const SpeechRecognitionEvent& event);

    bool areAssetsLoaded = false, scrollsToNewest = false;
    int entriesMade = 0;
    // Set only during the short wait after a click on the reconnect button.
    Running reconnectionTimedTask;
    // Oldest first, as on the screen, so removal starts at index 0. It can outgrow `MostEntries`
    // while the player is reading further up.
    List<Ref<ClansChatEntryView>> entriesViewsList;
    // May be empty. It is read when the controls are populated, so a later change to competitive
    // play shows only after the next Populate.
    Ref<PlayerTopBarView> ownerTopBarView;

    Ref<ScrollView> entriesScroll;
    Ref<SceneObject> chatEntriesParent, membersListParent, emptyNote, loaderTransform;
    Ref<InputField> msgInput;
    Ref<Button> sendMsgButton, speechButton, emoteButton, reconnectButton;
    Ref<EmotesPanelView> emotePanel;
    Ref<SceneObject> disconnectedContainer, reconnectButtonContainer, reconnectLoader;
    Ref<Label> disconnectedMessage, clanNameText, clanMembersOnlineText;

    // The code checks each of these before use, so a layout may leave them out.
    OPTIONAL(membersListParent, clanNameText, clanMembersOnlineText, loaderTransform)
    FIELDS(ClansChatView, BaseViewComponent, entriesScroll, chatEntriesParent, emptyNote, msgInput, sendMsgButton, speechButton,
           emoteButton, emotePanel, disconnectedContainer, disconnectedMessage, reconnectButtonContainer, reconnectButton, reconnectLoader,
           membersListParent, clanNameText, clanMembersOnlineText, loaderTransform)
};

}
