/*
 * Declares what a game needs to play with others: a service that connects to a server and a room,
 * the players in that room, handlers for network events, and the game events that tell how a
 * connection went. The calls that connect or leave return nothing, so their outcome has to be
 * learnt from the state functions or the events. Network events travel as a name with JSON
 * content, and players are addressed by a number.
 */
#pragma once
#include "engine/core/JsonValue.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

class IMultiplayerPlayer {
public:
    virtual ~IMultiplayerPlayer() = default;
    virtual std::string PlayerId() const = 0;
    // The number that `SendEventToPlayer` and `GetPlayerFromNetworkId` take, and that a handler
    // gets as the sender. It is separate from the text id in `PlayerId`.
    virtual int PlayerNetworkId() const = 0;
    virtual std::string PlayerNickName() const = 0;
};

// Gets the network events whose names are in `NetworkEventsList`.
class IMultiplayerEventHandler {
public:
    virtual ~IMultiplayerEventHandler() = default;
    virtual List<std::string> NetworkEventsList() const = 0;
    // One handler may list several names, so it has to tell them apart by `eventName`. The shape
    // of `content` depends on that name.
    virtual void HandleNetworkEvent(const std::string& eventName, int senderNetworkId, const JsonValue& content) = 0;
};

// The service through which players in the same room exchange events. Nothing implements it, as there is no game yet that several players
// play in one room.
class IMultiplayerManager : public virtual IGameService {
public:
    virtual bool IsConnectedToServer() const = 0;
    virtual bool IsConnectedToRoom() const = 0;
    virtual int PlayerNetworkId() const = 0;
    virtual bool IsGameHost() const = 0;
    virtual List<Ptr<IMultiplayerPlayer>> CurrentPlayersInTheRoom() const = 0;
    // Takes a type of lobby, not the id of a certain room, so the caller can't choose the room by
    // this call.
    virtual void ConnectToRoom(const std::string& lobbyType) = 0;
    virtual void Connect(const std::string& playerId, const std::string& playerNickName) = 0;
    virtual Ptr<IMultiplayerPlayer> GetPlayerFromNetworkId(int networkId) const = 0;
    virtual void LeaveCurrentRoom() = 0;
    // The three send functions differ only in whom they address: the server, the room, or the one
    // player with the given network id.
    virtual void SendEventToServer(const std::string& eventName, const JsonValue& content) = 0;
    virtual void SendEventToRoom(const std::string& eventName, const JsonValue& content) = 0;
    virtual void SendEventToPlayer(const std::string& eventName, const JsonValue& content, int targetNetworkId) = 0;
    virtual void RegisterMultiplayerEventHandler(Ref<IMultiplayerEventHandler> handler, bool isHighPriority) = 0;
    virtual void UnregisterMultiplayerEventHandler(Ref<IMultiplayerEventHandler> handler) = 0;
    virtual void RemoveAllEventHandlers() = 0;
};

// Raised when the connection to the server or to the room changes.
class MultiplayerManagerEvent : public BaseGameEvent {
public:
    // The values carry the class name in front, which keeps them apart from the types of other
    // event classes. Listeners compare this text, so two constants must not share a value.
    static constexpr const char* OnConnectedToServer = "MultiplayerManagerEvent.OnConnectedToServer";
    static constexpr const char* OnDisconnectedFromServer = "MultiplayerManagerEvent.OnDisconnectedFromServer";
    static constexpr const char* OnJoinRoomSuccess = "MultiplayerManagerEvent.OnJoinRoomSuccess";
    static constexpr const char* OnJoinRoomFail = "MultiplayerManagerEvent.OnJoinRoomFail";
    static constexpr const char* OnDisconnectedFromRoom = "MultiplayerManagerEvent.OnDisconnectedFromRoom";
    static constexpr const char* OnLeaveRoomSuccess = "MultiplayerManagerEvent.OnLeaveRoomSuccess";
    static constexpr const char* OnLeaveRoomFail = "MultiplayerManagerEvent.OnLeaveRoomFail";

    using BaseGameEvent::BaseGameEvent;
};

// Another player has entered or left the room.
class MultiplayerPlayerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnNewPlayerJoinedRoom = "MultiplayerPlayerEvent.OnNewPlayerJoinedRoom";
    static constexpr const char* OnPlayerLeftRoom = "MultiplayerPlayerEvent.OnPlayerLeftRoom";

    // The event holds the player itself, so a listener needn't look him up by his network id,
    // which might fail once he has left.
    MultiplayerPlayerEvent(std::string_view eventType, Ptr<IMultiplayerPlayer> player)
        : BaseGameEvent(eventType), Player(std::move(player)) {}

    Ptr<IMultiplayerPlayer> Player;
};

}
