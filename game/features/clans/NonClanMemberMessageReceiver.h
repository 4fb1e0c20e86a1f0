#pragma once
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// Lets a player who has asked to join clans learn at once that one has accepted him. He has no room yet, so it is told on the game socket.
class NonClanMemberMessageReceiver : public NodeMessagesReceiver {
public:
    Ref<IMessagingManager> TargetMessagingManager() const override;

protected:
    void OnCreated() override;

private:
    void OnNonClanMemberClanUpdate(Ptr<ChatClanUpdateMsgSTO> update);
};

}
