/*
 * Keeps the receivers in one list that their constructors sort by step, so that a reply passes
 * through them in that order.
 */
#include "game/data/gateway/BatchReplyReceiver.h"

namespace Com::Velquor::Corvane::Backend {

List<const BatchReplyReceiver*>& BatchReplyReceiver::All() {
    // Created on first use, as static receivers in other files may register first.
    static List<const BatchReplyReceiver*> receivers;
    return receivers;
}

BatchReplyReceiver::BatchReplyReceiver(BatchReplyStep step, Receive receive) : step(step), receive(receive) {
    int place = All().Count();
    while (place > 0 && All()[place - 1]->step > step) --place;
    All().Insert(place, this);
}

BatchReplyReceiver::~BatchReplyReceiver() { All().Remove(this); }

void BatchReplyReceiver::Distribute(const BaseBatchResponse& reply) {
    for (const BatchReplyReceiver* receiver : All()) Guarded([&] { receiver->receive(reply); });
}

}
