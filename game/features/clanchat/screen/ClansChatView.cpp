/*
 * Runs the clan chat's panel: the messages, the member list, the controls for writing and the
 * state of the connection. Populate clears the lists and makes sure that the row templates are
 * loaded; only then does it draw the log, set up the controls and listen for events. After that,
 * message events add entries, and changes of the connection go through RefreshConnectivityStats,
 * which also rebuilds the member list. Adding an entry only notes in `scrollsToNewest` that the
 * list must move; OnLateUpdate does the scrolling.
 */
#include "game/features/clanchat/screen/ClansChatView.h"

#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/GlobalConstants.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/speech/ISpeechRecognitionManager.h"
#include "game/CorvaneEngine.h"
#include "game/features/clanchat/ChatEvents.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/clanchat/ClanChatSettings.h"
#include "game/features/clanchat/screen/ChatRowViews.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/hub/ClanHubTab.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansChatView)

namespace {

// After a click on the reconnect button, the loader stays for this long even if the attempt fails
// at once. A successful connection ends the wait sooner.
constexpr double ReconnectWaitSeconds = 1;
// If the player has scrolled up by less than this (in canvas units), the list still moves on to new messages.
constexpr float FollowingDistance = 80;

ClanChatManager& Room() { return *GameEngine::GetService<ClanChatManager>(); }

template <class View> Ref<View> AddRow(const std::string& assetId, const Ref<SceneObject>& list) {
    const Ref<View> row = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    row->OwnerSceneObject().SetParentAndResetTransform(list);
    return row;
}

// The hub calls `fill` with Populate's default arguments, so unread messages are cleared and there
// is no top bar. `refresh` rebuilds just the member tiles and leaves the messages and the typed
// text alone.
const ClanHubTab chatTab(ClanViewEnum::Chat,
                         {.fill = [](Ref<BaseViewComponent> view, Ref<ClansView>) { Cast<ClansChatView>(view)->Populate(); },
                          .refresh = [](Ref<BaseViewComponent> view) { Cast<ClansChatView>(view)->PopulateMembersTiles(); }});

}

// Runs twice if the templates aren't loaded yet: the first pass empties the lists, shows the
// loader and stops, and the second comes from the callback with the same arguments.
// `entriesViewsList` must be cleared together with the children, since it refers to them.
void ClansChatView::Populate(bool clearUnreadMessagesOnPopulate, Ref<PlayerTopBarView> topBar) {
    ownerTopBarView = topBar;
    entriesViewsList.Clear();
    chatEntriesParent->RemoveAllChildren();
    if (membersListParent) membersListParent->RemoveAllChildren();
    ShowClan();
    disconnectedContainer->SetActive(false);

    // A view that was hidden during loading isn't filled by the callback; it needs another call of
    // Populate.
    areAssetsLoaded = LoadRowTemplates({this, [=, this] {
                                            if (IsVisible()) Populate(clearUnreadMessagesOnPopulate, topBar);
                                        }});
    if (loaderTransform) loaderTransform->SetActive(!areAssetsLoaded);
    if (!areAssetsLoaded) return;

    // This comes before DisplayLog, because the first entry that is added hides the note again.
    // With an empty log it stays.
    emptyNote->SetActive(true);
    DisplayLog(0);
    PopulateControls();
    Listen();
    if (clearUnreadMessagesOnPopulate) Room().ClearUnreadMessages();
    // Besides the connection's state, this fills the member list for the first time, which needs
    // `areAssetsLoaded` to be true already.
    RefreshConnectivityStats();
}

// Returns true if the templates are loaded already. Otherwise loads them, and then calls `onLoaded`.
bool ClansChatView::LoadRowTemplates(Delegate<void()> onLoaded) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    const List<std::string> ids{GameSettings<ClanChatSettings>().ClansChatEntryViewId(),
                                GameSettings<ClanChatSettings>().ClanChatMemberViewId()};
    if (ids.All([&](const std::string& id) { return assets->IsAssetLoaded(id); })) return true;
    assets->LoadAssetsBatch(ids, {this, [onLoaded] { onLoaded(); }}, {}, true);
    return false;
}

void ClansChatView::PopulateControls() {
    msgInput->SetText("");
    msgInput->SetTextColor(GlobalConstants::CurrentPlayerHighlightColor);
    msgInput->SetCharacterLimit(GameSettings<ClanChatSettings>().ClanChatMsgMaxLength());
    msgInput->OnSubmit().Add({this, &ClansChatView::OnSubmit});
    sendMsgButton->SetOnClick({this, &ClansChatView::SendText});

    const auto* speech = GameEngine::FindService<ISpeechRecognitionManager>();
    speechButton->SetOnClick({this, &ClansChatView::OnSpeechButtonClick});
    // The button is hidden where speech recognition is missing or unsupported. On a competitive
    // top bar it stays visible but can't be pressed.
    speechButton->OwnerSceneObject().SetActive(speech && speech->IsSupported());
    speechButton->SetInteractable(speech && !(ownerTopBarView && ownerTopBarView->IsCompetitive()));

    emoteButton->SetOnClick({this, &ClansChatView::OnEmoteButtonClick});
    emotePanel->Populate(this);
    HideEmotesPanel();
    reconnectButton->SetOnClick({this, &ClansChatView::OnReconnectButtonClick});
}

void ClansChatView::Listen() {
    GameEngine::AddEventListener(ChatEvent::OnConnectedToRoom, {this, &ClansChatView::EndReconnectWait});
    GameEngine::AddEventListener(ChatEvent::OnDisconnected, {this, &ClansChatView::OnDisconnectedEvent});
    GameEngine::AddEventListener(ChatEvent::OnFailedToConnectToRoom, {this, &ClansChatView::RefreshConnectivityStats});
    for (const char* said :
         {ClansChatEvent::OnNewChatMessage, ClansChatEvent::OnIncomingChatEmote, ClansChatEvent::OnIncomingChatNotification})
        GameEngine::AddEventListener(said, {this, &ClansChatView::OnMessageEvent});
    for (const char* moved :
         {ClansChatEvent::OnNewPlayerEnteredRoom, ClansChatEvent::OnPlayerLeftRoom, ClansChatEvent::OnBanPlayerFromChatSuccess})
        GameEngine::AddEventListener(moved, {this, &ClansChatView::OnMembersEvent});
    GameEngine::AddEventListener(ClansChatEvent::OnLogReplaced, {this, &ClansChatView::OnLogReplacedEvent});
}

void ClansChatView::ShowClan() {
    if (clanNameText) clanNameText->SetText(ClansManager::Get().ClanName());
    if (clanMembersOnlineText)
        clanMembersOnlineText->SetText(
            Format(GetLocalizedString("ClansMembersOnline"), Room().ConnectedPlayers().Count(), ClansManager::MembersCount()));
}

// Fills the list of the clan's members, beginning with those who are in the chat room.
void ClansChatView::PopulateMembersTiles() {
    // The hub's refresh can come before the templates are there, and without them no tile can be
    // made.
    if (!areAssetsLoaded) return;
    ShowClan();
    if (!membersListParent) return;
    membersListParent->RemoveAllChildren();
    if (!ClansManager::IsInClan()) return;

    // Both loops below use this. The first adds the players in the room, and the second skips
    // them, so nobody gets two tiles.
    const auto addTile = [this](const std::string& playerId, const std::string& callsign, bool isOnline) {
        const Ref<ClanChatMemberView> tile =
            AddRow<ClanChatMemberView>(GameSettings<ClanChatSettings>().ClanChatMemberViewId(), membersListParent);
        tile->OwnerSceneObject().SetName(Format("member{0}", tile->OwnerSceneObject().SiblingIndex()));
        tile->Populate(playerId, callsign, isOnline);
    };
    const Ptr<ClanTO> clan = ClansManager::CurrentClanTO();
    for (const auto& [playerId, player] : Room().ConnectedPlayers()) {
        const Ptr<ClanMemberInfoTO> member = clan->GetMemberById(playerId); // the clan's record may have a newer name than the room
        // Somebody whom the clan's record lacks still gets a tile, under the room's name for him.
        // While this player is himself disconnected, the players still listed for the room are
        // shown as offline.
        addTile(playerId, member ? member->Callsign : player->Callsign, Room().IsConnectedToRoom());
    }
    for (const Ptr<ClanMemberInfoTO>& member : clan->Members)
        if (!Room().ConnectedPlayers().Contains(member->PlayerId)) addTile(member->PlayerId, member->Callsign, false);
}

// Shows the newest displayable records from index `first` on. It walks back from the end, so that
// records without a line don't use up the limit, and then restores the order. With 400 displayable
// records and `first` 0, it collects 399 down to 250 and adds them as 250 up to 399. If `first`
// equals the count, nothing is added.
void ClansChatView::DisplayLog(int first) {
    const List<Ptr<ChatLogRecord>>& log = Room().ChatLog();
    List<std::pair<Ptr<ChatLogRecord>, ChatLine>> newest;
    for (int i = log.Count() - 1; i >= first && newest.Count() < MostEntries; --i)
        if (std::optional<ChatLine> line = ChatLine::Of(log[i])) newest.Add({log[i], std::move(*line)});
    newest.Reverse();
    for (const auto& [record, line] : newest) DisplayNewEntry(record, line);
}

void ClansChatView::DisplayNewEntry(const Ptr<ChatLogRecord>& record, const ChatLine& line) {
    // Must be decided before the row is added, as the row makes the content higher and the view
    // would no longer seem to be at the end. Once true, it stays so until OnLateUpdate has
    // scrolled, so several messages in a row all count as followed.
    scrollsToNewest = scrollsToNewest || line.voice == ChatLine::Own || IsAtNewestEntry();
    const Ref<ClansChatEntryView> entry =
        AddRow<ClansChatEntryView>(GameSettings<ClanChatSettings>().ClansChatEntryViewId(), chatEntriesParent);
    // The counter isn't reset or lowered when entries are removed, so a name isn't used twice in
    // this view.
    entry->OwnerSceneObject().SetName(Format("entry{0}", entriesMade++));
    entriesViewsList.Add(entry)->Populate(record, line);
    emptyNote->SetActive(false);
    // If the player has scrolled back, the oldest messages stay, so that the text that he is reading doesn't move.
    while (scrollsToNewest && entriesViewsList.Count() > MostEntries) entriesViewsList.TakeAt(0)->Destroy();
}

// `below` is the height of the content hidden under the viewport. With content 2000 high, a
// viewport of 600 and a position of 1350, it is 50, which is less than 80, so the list follows; at
// 1300 it is 100 and the list stays. A hidden list counts as being at the end, and one that is
// being dragged doesn't.
bool ClansChatView::IsAtNewestEntry() const {
    const float below = entriesScroll->Content()->Height() - entriesScroll->Viewport().Height() - entriesScroll->ContentPosition().y;
    return !chatEntriesParent->IsActiveInHierarchy() || (below < FollowingDistance && !entriesScroll->IsDragging());
}

// Scrolls once for all entries added since the last time. The layout is rebuilt first, because the
// position must be set against a height that includes the new rows. While the list is hidden, the
// flag is kept, and the scrolling happens when it is shown.
void ClansChatView::OnLateUpdate() {
    if (!scrollsToNewest || !chatEntriesParent->IsActiveInHierarchy()) return;
    scrollsToNewest = false;
    Layout::Rebuild(OwnerSceneObject());
    entriesScroll->SetVerticalNormalizedPosition(0);
}

void ClansChatView::ToggleEntriesVisibility(bool isVisible) {
    chatEntriesParent->SetActive(isVisible);
    scrollsToNewest = true;
}

void ClansChatView::OnMessageEvent(const ClansChatEvent& event) {
    if (const std::optional<ChatLine> line = ChatLine::Of(event.Message)) DisplayNewEntry(event.Message, *line);
}

void ClansChatView::OnMembersEvent(const ClansChatEvent& event) {
    OnMessageEvent(event);
    PopulateMembersTiles();
}

// Adds the messages that came after the last one on the screen. Results of bans don't count as the last one, as the log doesn't contain
// them.
void ClansChatView::OnLogReplacedEvent() {
    Ptr<ChatLogRecord> lastShown;
    for (const Ref<ClansChatEntryView>& entry : entriesViewsList)
        if (!Cast<ChatBanPlayerResultSTO>(entry->CurrentSto())) lastShown = entry->CurrentSto();
    // Starts just after the last shown message: if that is at index 41, the log is shown from 42.
    // An index of -1, for a message that isn't found, becomes 0 and shows the log from its
    // beginning.
    DisplayLog(Room().ChatLog().FindIndex([&](const Ptr<ChatLogRecord>& record) { return record->IsSameMessage(lastShown.Get()); }) + 1);
}

// True while an attempt is running or the short wait after a click isn't over, but not once the
// room is connected.
bool ClansChatView::IsWaitingOnConnection() const {
    return !Room().IsConnectedToRoom() && (reconnectionTimedTask || Room().IsConnecteingToRoom());
}

// Brings everything that depends on the connection into line with the room's present state, so it
// can be called at any time after Populate has loaded the templates. The tiles are included
// because their online marks depend on the connection too.
void ClansChatView::RefreshConnectivityStats() {
    const bool isInRoom = Room().IsConnectedToRoom();
    sendMsgButton->SetInteractable(isInRoom);
    emoteButton->SetInteractable(isInRoom);
    PopulateMembersTiles();
    disconnectedContainer->SetActive(!isInRoom);
    if (isInRoom) return;

    msgInput->Deactivate();
    HideEmotesPanel();
    reconnectButtonContainer->SetActive(!IsWaitingOnConnection());
    reconnectLoader->SetActive(IsWaitingOnConnection());
    disconnectedMessage->SetText(GetLocalizedString(Room().IsConnecteingToRoom() ? "ClansConnecting" : "ClansDisconnectedMsg"));
}

void ClansChatView::OnDisconnectedEvent() {
    GameEngine::DebugMsg("ClansChatView.OnDisconnectedEvent");
    RefreshConnectivityStats();
}

void ClansChatView::OnReconnectButtonClick() {
    AudioUtils::PlayButtonSound();
    Room().ConnectToChatRoom();
    // Otherwise the timer of an earlier click would end the new wait too soon. The new one is set
    // before the refresh, which asks IsWaitingOnConnection.
    reconnectionTimedTask.Stop();
    reconnectionTimedTask = CallAfter(ReconnectWaitSeconds, {this, &ClansChatView::EndReconnectWait});
    RefreshConnectivityStats();
}

// Called by the timer or when the room is connected, whichever comes first. The task is emptied
// before the refresh, so that IsWaitingOnConnection doesn't count it any more.
void ClansChatView::EndReconnectWait() {
    std::exchange(reconnectionTimedTask, {}).Stop();
    RefreshConnectivityStats();
}

void ClansChatView::ToggleInputField(bool isInteractable) {
    if (!isInteractable) msgInput->Deactivate();
    msgInput->SetInteractable(isInteractable);
}

// The button, the input field and the speech dialog all send through here. Text of nothing but
// spaces isn't sent, just cleared; other text goes out as typed, with its outer spaces. No entry
// is added here: entries come from the chat events.
void ClansChatView::SendText() {
    const std::string text = msgInput->Text();
    HideEmotesPanel();
    if (!Text::TrimView(text, " ").empty()) {
        if (!Room().SendChatMsgToRoom(text)) return; // if the player isn't in the room, the text stays in the field
        AudioUtils::PlayAudioClip(GameSettings<ClanChatSettings>().ClansChatSendTextSFX());
    }
    msgInput->SetText("");
}

void ClansChatView::OnEmoteButtonClick() {
    AudioUtils::PlayButtonSound();
    emotePanel->ToggleVisibility(!emotePanel->IsVisible());
    Taps::Renew(emoteButton->OwnerSceneObject());
}

void ClansChatView::RequestSendEmote(const Ptr<EmoteInfoVO>& emote) { Room().SendEmote(emote->Id); }

void ClansChatView::OnSpeechButtonClick() {
    HideEmotesPanel();
    AudioUtils::PlayButtonSound();
    GameEngine::AddEventListener(SpeechRecognitionEvent::OnFinalResultReady, {this, &ClansChatView::OnSpeechResult});
    // The service needs no check, because PopulateControls makes the button pressable only if it
    // was found.
    GameEngine::GetService<ISpeechRecognitionManager>()->RequestNewRecording(
        true, {.OnActionButton = {this, &ClansChatView::OnSubmit},
               .ActionButtonLabelKey = "ClanChatSpeechRecActionButton",
               .MaxChars = GameSettings<ClanChatSettings>().ClanChatMsgMaxLength(),
               .MaxCharsErrorLocKey = "SpeechRecMaxCharsError"});
}

// The result replaces what was typed and is cut to the limit that the field has. A blank result
// leaves the field as it was.
void ClansChatView::OnSpeechResult(const SpeechRecognitionEvent& event) {
    if (!Text::IsBlank(event.Text)) msgInput->SetText(Text::Left(event.Text, GameSettings<ClanChatSettings>().ClanChatMsgMaxLength()));
}

}
