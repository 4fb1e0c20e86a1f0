#pragma once
#include "engine/core/Object.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Corvane {

class CurtainsEvent;
class CurtainsView;
class PlayerHomeView;

// Takes the player into the lobby's rooms and out again. Theatre curtains (`CurtainsView`) close over the screen while the room changes,
// and stay, hidden, for as long as he is in the room. Each room has a game mode of its own, such as HighRoller.
class SubLobbies : public Object {
public:
    static constexpr const char* INVITATIONAL_CURTAINS_TAG = "InvitationalCurtains";
    static constexpr const char* HIGHROLLER_CURTAINS_TAG = "HighRollerCurtains";
    static constexpr const char* BATTLE_CURTAINS_TAG = "BattleCurtains";
    static constexpr const char* TEAM_MINI_TOURNAMENT_CURTAINS_TAG = "TeamTournamentCurtains";

    explicit SubLobbies(PlayerHomeView& lobby) : lobby(lobby) {}

    void Open(GameMode room);
    void EntryCurtains(std::string_view tag, bool startsClosed = false);
    void ExitCurtains();
    void DestroyCurtains();
    bool AreCurtainsMoving() const;

    // Shows or hides the battle room's own controls.
    void ShowBattleLobby();
    void HideBattleLobby();
    // Set at the end of a battle, so that the player comes back to the battle room.
    void SetLandInBattleLobby(bool value) { landInBattleLobby = value; }

    // Moves the player to the main lobby if the event of his room is over. Call this when he returns from a game, before the lobby is
    // shown.
    static void LeaveEndedRoom();
    // Brings a player who returns from a game back into the room from which he went there. With `isInSight`, the lobby already shows this
    // room, so it isn't built again.
    void Reenter(bool isInSight = false);
    // Takes the player from an event's room to the main lobby if the event is over. Does nothing while a window or a game covers the room:
    // the curtains that close for the change would disturb him there.
    void ExitEndedRoom();

    void OnShowCurtainContent(const CurtainsEvent& event);
    void OnHideCurtainContent(const CurtainsEvent& event);

private:
    PlayerHomeView& lobby;
    Ref<CurtainsView> curtainsView;
    bool landInBattleLobby = false, isRoomInSight = false;
};

}
