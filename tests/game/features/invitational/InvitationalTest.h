#pragma once
#include "game/features/inbox/InboxState.h"
#include "game/features/invitational/InvitationalManager.h"
#include "tests/game/features/tournaments/TournamentsTest.h"

namespace Com::Velquor::Corvane {

// The real game during an invitational, a daily tournament that is played with chips; with functions to enter it.
class InvitationalTest : public TournamentsTest {
public:
    static constexpr const char* Address = "robin@corvane.example";

    void StartAt(std::string_view kind) {
        backend.Command("tournament on");
        backend.Command(Format("invitational {0}", kind));
        Start();
        if (kind == "Masters") backend.Command("level 10"), Restart(); // the Masters invites players from level 10 on
        Stats()->OnOneTimePopupDisplayed("InvitationalIntro");
    }
    void StartAsMemberOf(std::string_view kind) {
        StartAt(kind);
        backend.Command("invitational join");
        Restart();
    }

    static std::int64_t Chips() { return Stats()->InvitationalCurrency(); }
    static List<Ptr<InboxMessageTO>> Messages(InboxMessageTypeEnum type) {
        return GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages.Where(
            [type](const Ptr<InboxMessageTO>& message) { return message->Type() == type; });
    }
    static std::string CodeInInbox() { return Messages(InboxMessageTypeEnum::InvitationalCode).First()->InvitationalCode; }

    static void Fill(std::string_view input, std::string_view text) {
        Press(input);
        Play(Format("key SelectAll \n type {0} \n key Enter", text));
    }
    static void FillGate() {
        Home()->OpenInvitationalView();
        Press("summaryModal/continueButton");
        Fill("gateModal/emailInput", Address), Fill("emailConfirmInput", Address);
        Press("gateModal/termsToggle");
    }
    // Goes from the splash page to the confirmation, and accepts the terms.
    static void FillForm(std::string_view code) {
        Press("splashButton");
        Fill("invitationCodeInput", code);
        FillFormWithCode();
    }
    // The second half of `FillForm`, for a form that already has the code.
    static void FillFormWithCode() {
        Fill("formParent/emailInput", Address);
        Press("formButton");
        if (!IsOn("confirmButton")) Press("confirmParent/termsToggle"); // a buyer of a code has accepted the terms before
    }
};

}
