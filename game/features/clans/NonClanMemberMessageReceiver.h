#pragma once
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// Tells a player at once that a clan has accepted him. He isn't in the clan's chat room yet, so the message comes over the game socket.
class NonClanMemberMessageReceiver : public NodeMessagesReceiver {
public:
    Ref<IMessagingManager> TargetMessagingManager() const override;

protected:
    void OnCreated() override;

private:
    void OnNonClanMemberClanUpdate(Ptr<ChatClanUpdateMsgSTO> update);
};

}
