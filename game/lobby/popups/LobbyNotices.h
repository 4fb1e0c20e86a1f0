#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The checks of the popup queue that need no feature but the lobby. Each answers whether it has shown something.
class LobbyNotices : public Object {
public:
    static constexpr const char* SERVICE_MESSAGE_KEY = "SERVICE_MSGS";
    static constexpr const char* SERVICE_MESSAGE_ID_PARAM_KEY = "ServiceMessageId";
    static constexpr const char* SERVICE_MESSAGE_INVALID_ARCHITECTURE = "ServiceMessageInvalidArchitecture";
    static constexpr const char* LAST_SEEN_EMAIL_SUB = "Last_Seen_Email_Sub";

    explicit LobbyNotices(PlayerHomeView& lobby) : lobby(lobby) {}

    // Call this before a machine or a battle is started from the lobby: his other device may have left a game unfinished meanwhile, which
    // any machine would try to resume. Answers whether the player must decide about it first.
    static bool AskAboutUnfinishedGame();

    bool CheckForTCAgreement();
    bool CheckInvalidSystemArchitecture();
    bool CheckHasServiceMessage();
    bool CheckHasUnfinishedGame();
    bool CheckForEmailSubscription();

    // Keeps the winnings of an unfinished game out of the counter as soon as the lobby shows: coins that vanish later would look lost.
    void WithholdUnfinishedWinnings();
    // Offers to go on with a game that the player has left, and asks twice before it is lost: `onAnswer` gets `PrimaryAction` if he plays
    // on. There is one such popup at a time; answers whether it is showing.
    bool ShowResumePopup(std::string_view titleKey, std::string content, ModalPopupCallback onAnswer);
    // The player has left the lobby without answering the popup.
    void OnLeaving();

private:
    void OnArchitectureNoticeClosed();
    void OnServiceMessagePopupCallback(int result, const JsonValue& parameters);
    void AskWhetherToGiveUp(ModalPopupCallback onAnswer);
    void OnResumeAnswered(int result, const JsonValue&);

    PlayerHomeView& lobby;
    Ref<IModalPopupView> resumePopup;
    Ptr<Withheld> unfinishedWinnings;
    std::string askedAbout;    // the unfinished game, in its words
    ModalPopupCallback giveUp; // while he is asked for the second time
};

}
