#pragma once
#include "engine/core/Object.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Corvane {

class CurtainsEvent;
class CurtainsView;
class PlayerHomeView;

// Takes the player into the lobby's rooms and out again. The game mode changes only while the curtains are closed, and they stay,
// unseen, for as long as he is in the room.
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

    // The battle room's bar makes way for its board.
    void ShowBattleLobby();
    void HideBattleLobby();
    // Set at the end of a battle, until the content is next shown.
    bool LandInBattleLobby() const { return landInBattleLobby; }
    void SetLandInBattleLobby(bool value) { landInBattleLobby = value; }

    // After a game: the first leaves a room whose event is over, the second opens the curtains on the one that the player is in. A room
    // that is in sight already, behind a popup, stays as it is.
    static void LeaveEndedRoom();
    void Reenter(bool isInSight = false);
    // Leads a player who has stayed in the lobby out of a room whose event is over: the curtains fall before his eyes.
    void ExitEndedRoom();

    void OnShowCurtainContent(const CurtainsEvent& event);
    void OnHideCurtainContent(const CurtainsEvent& event);

private:
    PlayerHomeView& lobby;
    Ref<CurtainsView> curtainsView;
    bool landInBattleLobby = false, isRoomInSight = false;
};

}
