/*
 * Declares the window that takes a player from the summary to the result of his code, and the
 * steps in between. The lobby passes itself to Populate, and the two page components call back
 * into the window through its public methods, mainly GoTo. The current page follows from
 * currentViewEnum, together with linkResult on the Result step.
 */
#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor {
class Animator;
class InputField;
class Label;
class Toggle;
}

namespace Com::Velquor::Corvane {

class InvitationalEmailGateModal;
class InvitationalSummaryModal;
class PlayerHomeView;

// Leads a player into the invitational: what it is, how to get a code, and the form for the code. After too many refused codes, the window
// shows only a page that says so.
class InvitationalNewUserModal : public BaseWindowView {
public:
    // Most steps have a page of their own, but Submit shares that of Confirm, and MemberPage only
    // opens the lobby's view for members.
    enum class InvitationalViewEnum { Summary, EmailGate, Splash, Form, Confirm, Submit, Result, MemberPage, RetryLimit };

    void Populate(Ref<PlayerHomeView> lobby, InvitationalViewEnum firstStep = InvitationalViewEnum::Summary);
    // The page shown may differ from the one asked for, as RetryLimit takes its place when no more
    // requests are allowed. Asking for Submit also sends the code.
    void GoTo(InvitationalViewEnum step);
    void EnterCode(const std::string& code);
    // Lets a page whose purchase ends late check that the window has not moved on before it
    // changes the step.
    InvitationalViewEnum CurrentStep() const { return currentViewEnum; }
    // Opens the popup that explains the invitational, and hides this window until the popup closes.
    void Explain();
    void Close() override;

protected:
    void OnComponentReady() override;

private:
    void PopulateContent();
    void ShowForm();
    void OnStateUpdate();
    void ShowConfirmation();
    // Also updates the tooltip and the form button, so a call is more than a query.
    bool ValidateForm();
    std::string Email() const;
    std::string InvitationCode() const;

    void OnTournamentEnded();
    void OnSplashClick();
    void OnFormClick();
    void OnResultClick();
    void OnResult(bool isLinked);

    Ref<PlayerHomeView> playerHomeView;
    // Looked up again whenever a page is filled, and kept if the lookup finds none.
    Ptr<TournamentTO> tournament;
    InvitationalViewEnum currentViewEnum = InvitationalViewEnum::Summary;
    // Holds the last reply, and is read only on the Result step and by the click that leaves it.
    bool linkResult = false;

    Ref<InvitationalSummaryModal> summaryModal;
    Ref<InvitationalEmailGateModal> gateModal;
    Ref<SceneObject> splashParent, formParent, confirmParent, resultSuccessParent, resultFailedParent, retryLimitParent;
    Ref<Label> splashHeaderText, splashNoteText, confirmNameText, confirmCodeText;
    Ref<InputField> emailInput, invitationCodeInput;
    Ref<Animator> validEmailTooltip;
    Ref<Toggle> termsToggle;
    Ref<Button> splashButton, formButton, confirmButton, backButton, termsButton, resultSuccessButton, resultFailedButton,
        resultSupportButton, retryLimitButton, retryLimitSupportButton;

    FIELDS(InvitationalNewUserModal, BaseWindowView, summaryModal, gateModal, splashParent, formParent, confirmParent, resultSuccessParent,
           resultFailedParent, retryLimitParent, splashHeaderText, splashNoteText, confirmNameText, confirmCodeText, emailInput,
           invitationCodeInput, validEmailTooltip, termsToggle, splashButton, formButton, confirmButton, backButton, termsButton,
           resultSuccessButton, resultFailedButton, resultSupportButton, retryLimitButton, retryLimitSupportButton)
};

}
