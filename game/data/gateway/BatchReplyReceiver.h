#pragma once
#include "framework/services/gateway/BatchRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// The order in which the game-wide fields of a batch reply reach their owners.
enum class BatchReplyStep { ActiveQuests, NextQuests, Scratchers, GamePass, Invitational, Journey, Puzzle, Chat, Raids };

// A feature's share of every successful batch reply, defined as a static object in the feature's own file:
//
//     const BatchReplyReceiver raidToken(BatchReplyStep::Raids, [](const BaseBatchResponse& reply) { ... });
//
// It runs after the batch's services, and also before its feature is set up, so it checks that its service exists.
class BatchReplyReceiver {
public:
    using Receive = void (*)(const BaseBatchResponse&);

    BatchReplyReceiver(BatchReplyStep step, Receive receive);
    BatchReplyReceiver(const BatchReplyReceiver&) = delete;
    ~BatchReplyReceiver();

    // A receiver that throws costs only its own share.
    static void Distribute(const BaseBatchResponse& reply);

private:
    static List<const BatchReplyReceiver*>& All();

    BatchReplyStep step;
    Receive receive;
};

}
