/*
 * Carries the outcome of the clans' requests, and some news that nobody asked for, to whoever
 * listens. One type serves all the names below. The constructor copies the clan, the member and
 * the code from a `ClanActionResult`, while lists, search text and page number are left for the
 * sender to fill in.
 */
#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// Sent when the backend has answered a request of `ClansManager`. If it has refused, the event has the same name, but an `ActionCode`.
struct ClansEvent : BaseGameEvent {
    static constexpr const char* OnNewClanCreated = "ClansEvent.OnNewClanCreated";
    static constexpr const char* OnRequestJoinClanSuccess = "ClansEvent.OnRequestJoinClanSuccess";
    static constexpr const char* OnClanRequestAutoAccepted = "ClansEvent.OnClanRequestAutoAccepted";
    static constexpr const char* OnLeaveClanSuccess = "ClansEvent.OnLeaveClanSuccess";
    static constexpr const char* OnAcceptJoinRequestSuccess = "ClansEvent.OnAcceptJoinRequestSuccess";
    static constexpr const char* OnRejectJoinRequestSuccess = "ClansEvent.OnRejectJoinRequestSuccess";
    static constexpr const char* OnOtherPlayerKickedFromClan = "ClansEvent.OnOtherPlayerKickedFromClan";
    static constexpr const char* OnOtherPlayerPromoted = "ClansEvent.OnOtherPlayerPromoted";
    static constexpr const char* OnOtherPlayerDemoted = "ClansEvent.OnOtherPlayerDemoted";
    static constexpr const char* OnClanAutoAcceptUpdated = "ClansEvent.OnClanAutoAcceptUpdated";
    static constexpr const char* OnClanDescriptionUpdated = "ClansEvent.OnClanDescriptionUpdated";
    static constexpr const char* OnNewClanListPage = "ClansEvent.OnNewClanListPage";
    static constexpr const char* OnClanSearchResults = "ClansEvent.OnClanSearchResults";
    static constexpr const char* OnClanMembersFetched = "ClansEvent.OnClanMembersFetched";
    // Answers no request either: the timer in `ClansManager::FollowFrenzy` sends it by its name
    // alone, when the frenzy ends.
    static constexpr const char* OnFrenzyExpired = "ClansEvent.OnFrenzyExpired";
    // These two events answer no request. They come from the chat's socket.
    static constexpr const char* OnCurrentPlayerKickedFromClan = "ClansEvent.OnCurrentPlayerKickedFromClan";
    static constexpr const char* OnCurrentPlayerBanned = "ClansEvent.OnCurrentPlayerBanned";

    // The result may be left out, and then the three copied fields have the defaults of
    // `ClanActionResult`.
    explicit ClansEvent(std::string_view eventType, const ClanActionResult& result = {})
        : BaseGameEvent(eventType), ClanTo(result.ClanTO), ClanMemberTo(result.PlayerClanInfoTO), ActionCode(result.ActionCode) {}

    // With `OnCurrentPlayerKickedFromClan`, this is the clan that the player has just lost, as the
    // state no longer has it by then.
    Ptr<ClanTO> ClanTo;
    Ptr<PlayerClanInfoTO> ClanMemberTo;
    int ActionCode;
    // The constructor leaves this field and those below at their defaults, so set them before
    // sending the event.
    List<Ptr<ClanBasicInfoTO>> PageClanTos;
    List<Ptr<ClanMemberInfoTO>> ClansMembersArr;
    std::string SearchQuery;
    // Pages count from 1 in `RequestClansPageService`, so 0 means that no page was set.
    int Page = 0;
};

}
