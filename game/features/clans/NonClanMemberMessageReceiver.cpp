/*
 * Reacts to the message that a clan has accepted this player: it connects to the clan's chat
 * server, lets the clans' window show its loader, and asks for the player's new state.
 */
#include "game/features/clans/NonClanMemberMessageReceiver.h"

#include "game/CorvaneEngine.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansManager.h"

namespace Com::Velquor::Corvane {

Ref<IMessagingManager> NonClanMemberMessageReceiver::TargetMessagingManager() const {
    return GameEngine::FindService<CompetitiveSocketManager>();
}

void NonClanMemberMessageReceiver::OnCreated() {
    ListenToMessage<ChatClanUpdateMsgSTO>(CorvaneSocketsEventsEnum::CHAT_CLAN_UPDATE_FROM_SERVER,
                                          {this, &NonClanMemberMessageReceiver::OnNonClanMemberClanUpdate});
}

void NonClanMemberMessageReceiver::OnNonClanMemberClanUpdate(Ptr<ChatClanUpdateMsgSTO> update) {
    GameEngine::DebugMsg("OnNonClanMemberClanUpdate:{0}", ToJson(*update));
    // The same message type also carries other kinds of update. An acceptance of player 7 does
    // nothing on the device of player 8.
    if (update->Type() != ClanUpdateMessageTypeEnum::MemberAccepted || update->ToPlayerId != CorvaneEngine::PlayerId()) return;
    ClansManager::FollowChatServer(update->ChatServerUrl);
    // `ClansView::AwaitClan` listens to this event.
    GameEngine::DispatchEvent(ClansChatEvents::OnClanUpdateRequestViaSocket);
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

}
