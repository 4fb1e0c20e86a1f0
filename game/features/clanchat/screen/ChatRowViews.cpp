/*
 * Fills the two kinds of row on the chat screen, a message entry and a member tile. The owner of a
 * row creates it and then calls Populate, which writes the given values into labels and images. An
 * entry keeps its record, so that its owner can ask later which message it shows. A tile keeps its
 * player's id, takes his status once from the chat manager and then follows status messages that
 * carry this id.
 */
#include "game/features/clanchat/screen/ChatRowViews.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/clanchat/ChatEvents.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/emotes/EmoteViews.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansChatEntryView)
COMPONENT(ClanChatMemberView)

void ClansChatEntryView::Populate(Ptr<ChatLogRecord> record, const ChatLine& line) {
    // `record` is empty after the move, so the lines below read `currentSto`.
    currentSto = std::move(record);
    senderNameText->SetText(line.sender);
    msgTimeText->SetText(ChatMessageTimeString(DateTimeExtensions::FromUtcMsToLocalDateTime(currentSto->MsgTime)));
    msgText->SetText(line.text);
    msgText->SetColor(line.TextColor());
    bubble->SetColor(bubbleColors[line.voice]);

    // An entry shows either the emote or the text. The old children go first, so that filling the
    // entry again doesn't stack a second emote on the first.
    emoteParent->RemoveAllChildren();
    emoteParent->SetActive(bool(line.emote));
    msgTextContainer->SetActive(!line.emote);
    if (line.emote) EmoteIconView::ShowIn(emoteParent, line.emote)->PauseAnimation();

    profileImg->ToggleVisibility(ClansManager::Get().IsPlayerInCurrentClan(line.memberId));
    profileImg->Populate(ClanMatePicture(line.memberId));
}

void ClanChatMemberView::Populate(std::string memberId, const std::string& callsign, bool isOnline) {
    playerId = std::move(memberId);
    nameText->SetText(ClansManager::GetYouOrCallsign(playerId, callsign));
    profileImage->Populate(ClanMatePicture(playerId));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenOnline, isOnline);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenOffline, !isOnline);
    // Without the optional label the tile doesn't listen for status messages, so UpdateStatus can
    // use `statusText` without a check.
    if (!statusText) return;
    const Ptr<ChatPlayerTO> present = ClanChatManager::Find()->ConnectedPlayers().Get(playerId);
    UpdateStatus(present ? PlayerStatusEnum(present->Status) : PlayerStatusEnum::None, present ? present->Meta : "");
    GameEngine::AddEventListener(ClansChatEvent::OnIncomingStatusUpdated, {this, &ClanChatMemberView::OnStatusUpdated});
}

void ClanChatMemberView::OnStatusUpdated(const ClansChatEvent& event) {
    const auto update = Cast<PlayerStatusUpdatedMessageSTO>(event.Message);
    // Every tile hears each update. The cast gives null for another type of message, and the id
    // picks out the one tile concerned.
    if (update && update->PID == playerId) UpdateStatus(PlayerStatusEnum(update->Status), update->Meta);
}

void ClanChatMemberView::UpdateStatus(PlayerStatusEnum status, const std::string& meta) {
    statusText->OwnerSceneObject().SetActive(status != PlayerStatusEnum::None);
    if (status == PlayerStatusEnum::Lobby) statusText->SetText(GetLocalizedString("ClansPlayerStatusInLobby"));
    if (status == PlayerStatusEnum::InBattle) statusText->SetText(GetLocalizedString("ClansPlayerStatusInBattle"));
    // Only InGame needs `meta`, which names the game. If no title is found for it, the label stays
    // active but empty.
    if (status != PlayerStatusEnum::InGame) return;
    const std::string game = LobbyTitleOf(meta);
    statusText->SetText(game.empty() ? "" : Format(GetLocalizedString("ClansPlayerStatusInGame"), game));
}

}
