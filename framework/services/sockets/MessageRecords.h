#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Pelmont {

// The number of a socket message, given as an int or as a value of the game's enum.
struct MessageEvent {
    MessageEvent(int number) : number(number) {}
    template <class E> requires std::is_enum_v<E> MessageEvent(E event) : number(int(event)) {}
    int number;
};

struct BaseNodeJSMessageData {
    FIELDS(BaseNodeJSMessageData, void)
};

// The envelope of a message to the server.
template <class T> struct NodeJSOutgoingMessageSTO {
    int Event = 0;
    T Data;

    FIELDS(NodeJSOutgoingMessageSTO, void, Event, Data)
};

// What every message from a server has; a feature's own keys stand beside these.
struct BaseNodeJSIncomingMessageSTO {
    virtual ~BaseNodeJSIncomingMessageSTO() = default;
    virtual bool IsSameMessage(const BaseNodeJSIncomingMessageSTO* other) const {
        return other && other->Code == Code && other->Event == Event && other->MsgTime == MsgTime;
    }

    int Code = 0;
    int Event = 0;
    std::int64_t MsgTime = 0;

    FIELDS(BaseNodeJSIncomingMessageSTO, void, Code, Event, MsgTime)
};

using INodeJSIncomingMessageSTO = BaseNodeJSIncomingMessageSTO;

}
