#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The lobby's own popups, which need no other feature. Each Check… function shows its popup if it is due, and returns whether it did.
class LobbyNotices : public Object {
public:
    static constexpr const char* SERVICE_MESSAGE_KEY = "SERVICE_MSGS";
    static constexpr const char* SERVICE_MESSAGE_ID_PARAM_KEY = "ServiceMessageId";
    static constexpr const char* SERVICE_MESSAGE_INVALID_ARCHITECTURE = "ServiceMessageInvalidArchitecture";
    static constexpr const char* LAST_SEEN_EMAIL_SUB = "Last_Seen_Email_Sub";

    explicit LobbyNotices(PlayerHomeView& lobby) : lobby(lobby) {}

    // Call this before a machine or a battle is started from the lobby: the player may have left a game unfinished on another device, and
    // any machine would try to resume that. Returns whether he must first decide about that game.
    static bool AskAboutUnfinishedGame();

    bool CheckForTCAgreement();
    bool CheckInvalidSystemArchitecture();
    bool CheckHasServiceMessage();
    bool CheckHasUnfinishedGame();
    bool CheckForEmailSubscription();

    // If the player has left a game unfinished, shows his coins without what that game has won so far. His balance includes these coins
    // already, but the machine adds them to the counter only when the game ends.
    void WithholdUnfinishedWinnings();
    // Asks the player whether he goes on with an unfinished game. If he says no, a second popup says what he would lose, with the text
    // `lossKey`, and asks again. `onAnswer` gets `PrimaryAction` if he goes on. Returns whether the popup is open. If it was open already,
    // the call changes nothing.
    bool ShowResumePopup(std::string_view titleKey, std::string content, std::string lossKey, ModalPopupCallback onAnswer);
    // Call this when the player leaves the lobby. Closes the popup if he hasn't answered it.
    void OnLeaving();

private:
    void OnArchitectureNoticeClosed();
    void OnServiceMessagePopupCallback(int result, const JsonValue& parameters);
    void AskWhetherToGiveUp(std::string lossKey, ModalPopupCallback onAnswer);
    void OnResumeAnswered(int result, const JsonValue&);

    PlayerHomeView& lobby;
    Ref<IModalPopupView> resumePopup;
    Ptr<Withheld> unfinishedWinnings;
    std::string askedAbout;    // the text that describes the unfinished game in the popup
    ModalPopupCallback giveUp; // set while the player is asked whether he really gives up the game
};

}
