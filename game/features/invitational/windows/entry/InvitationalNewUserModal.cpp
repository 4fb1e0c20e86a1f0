/*
 * Runs the entry window as a state machine. GoTo stores the step, and PopulateContent then shows
 * the page for it, hides the others and does the work of that step, such as sending the code on
 * Submit. Clicks, replies and game events all change the page by way of GoTo. The address and the
 * code are not copied into fields of the class but read from the inputs through Email and
 * InvitationCode, so they survive a change of page.
 */
#include "game/features/invitational/windows/entry/InvitationalNewUserModal.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"
#include "game/features/invitational/windows/entry/InvitationalEntryPages.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(InvitationalNewUserModal)

void InvitationalNewUserModal::OnComponentReady() {
    using Modal = InvitationalNewUserModal;
    Base::OnComponentReady();
    splashButton->SetOnClick({this, &Modal::OnSplashClick});
    formButton->SetOnClick({this, &Modal::OnFormClick});
    backButton->SetOnClick({this, [this] { GoTo(InvitationalViewEnum::Form); }});
    confirmButton->SetOnClick({this, [this] { GoTo(InvitationalViewEnum::Submit); }});
    termsButton->SetOnClick({this, [] { InvitationalTournamentViewHelpers::OpenTerms(); }});
    // The confirm button depends on this toggle, so a change fills the current page again, which
    // sets the button's state in ShowConfirmation.
    termsToggle->OnValueChanged().Add({this, &Modal::PopulateContent});
    retryLimitButton->SetOnClick({this, &Modal::Close});
    for (const Ref<Button>& button : {resultSuccessButton, resultFailedButton}) button->SetOnClick({this, &Modal::OnResultClick});
    for (const Ref<Button>& button : {resultSupportButton, retryLimitSupportButton})
        button->SetOnClick({this, [] { InvitationalTournamentViewHelpers::ContactSupport(); }});
    for (const Ref<InputField>& input : {emailInput, invitationCodeInput}) input->OnValueChanged().Add({this, [this] { ValidateForm(); }});

    GameEngine::AddEventListener(TournamentEvents::OnInvitationalEnded, {this, &Modal::OnTournamentEnded});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &Modal::OnStateUpdate});
    GameEngine::AddEventListener(InvitationalEvent::OnLinkSuccess, {this, [this] { OnResult(true); }});
    // Both events end on the same failure page, as OnResult only distinguishes linked from not
    // linked.
    for (const char* refusal : {InvitationalEvent::OnLinkFail, InvitationalEvent::OnPlayerInfoFailed})
        GameEngine::AddEventListener(refusal, {this, [this] { OnResult(false); }});
}

void InvitationalNewUserModal::Populate(Ref<PlayerHomeView> lobby, InvitationalViewEnum firstStep) {
    playerHomeView = std::move(lobby);
    // A member skips the entry pages, whichever first step the caller asked for.
    GoTo(Invitationals().IsInvitationalMember() ? InvitationalViewEnum::MemberPage : firstStep);
    // A player without an entry code sees the page `Splash` first only if the sign-up has closed, so the page tells him that.
    const bool isTooLate = firstStep == InvitationalViewEnum::Splash && Invitationals().KnownCode().empty();
    splashNoteText->SetText(GetLocalizedString(isTooLate ? "InvitationalSignupClosed" : "InvitationalSplashMessage"));
}

void InvitationalNewUserModal::GoTo(InvitationalViewEnum step) {
    // The step must be stored before the page is filled, since PopulateContent reads it from this
    // field and may replace it.
    currentViewEnum = step;
    PopulateContent();
}

void InvitationalNewUserModal::PopulateContent() {
    using enum InvitationalViewEnum;
    // Checked at each fill, so once requests are no longer allowed, whatever step was asked for
    // becomes RetryLimit, even Result or MemberPage. The copy in `step` is taken after this, so
    // that the visibility calls and the switch agree.
    if (!InvitationalManager::CanRequestPlayerData()) currentViewEnum = RetryLimit;
    // If the tile has no tournament, the one from an earlier fill stays, so the pages and
    // OnTournamentEnded can go on using it.
    if (const Ptr<Tournament> onTile = InvitationalManager::TournamentForInvitationalTile()) tournament = onTile->TournamentTO();
    const InvitationalViewEnum step = currentViewEnum;
    summaryModal->ToggleVisibility(step == Summary);
    gateModal->ToggleVisibility(step == EmailGate);
    splashParent->SetActive(step == Splash);
    formParent->SetActive(step == Form);
    // Submit has no page of its own. It keeps the confirmation open with its buttons locked.
    confirmParent->SetActive(step == Confirm || step == Submit);
    resultSuccessParent->SetActive(step == Result && linkResult);
    resultFailedParent->SetActive(step == Result && !linkResult);
    retryLimitParent->SetActive(step == RetryLimit);

    switch (step) {
    case Summary: return summaryModal->Populate(this, *tournament);
    case EmailGate: return gateModal->Populate(this, *tournament);
    case Splash: return splashHeaderText->SetText(InvitationalTournamentViewHelpers::Title(*tournament));
    case Form: return ShowForm();
    case Confirm: return ShowConfirmation();
    // The buttons are locked before the request goes out, because ShowConfirmation sees that the
    // step is Submit.
    case Submit: ShowConfirmation(); return Invitationals().Enroll(Email(), InvitationCode());
    case Result:
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
            analytics->RecordInvitationRedeemed(InvitationCode(), linkResult);
        return;
    case MemberPage: return playerHomeView->OpenInvitationalView(); // the player has already joined on another device
    case RetryLimit: return;
    }
}

// If the tournament that this window is about has ended, closes the window, or shows the next tournament if the lobby already has one. Does
// nothing if the player has already reached the form for his code.
void InvitationalNewUserModal::OnTournamentEnded() {
    using enum InvitationalViewEnum;
    if (!tournament->HasEnded()) return;
    // Only the steps before the form are interrupted.
    if (currentViewEnum != Summary && currentViewEnum != EmailGate && currentViewEnum != Splash) return;
    // If the tile still names the ended tournament, there is no next one to show, so the window
    // closes. Otherwise Populate starts again at Summary, its default first step.
    if (Invitationals().TournamentIdForTile() == tournament->Id) Close();
    else Populate(playerHomeView);
}

std::string InvitationalNewUserModal::Email() const { return Text::Trim(emailInput->Text()); }
std::string InvitationalNewUserModal::InvitationCode() const { return Text::Trim(invitationCodeInput->Text()); }

void InvitationalNewUserModal::EnterCode(const std::string& code) { invitationCodeInput->SetText(code); }

void InvitationalNewUserModal::ShowForm() {
    // Text that the player has typed wins over known values, as a field is filled only while it is
    // empty. OnStateUpdate can therefore call this during typing without losing his input.
    if (Email().empty()) emailInput->SetText(InvitationalManager::KnownEmail());
    if (InvitationCode().empty()) invitationCodeInput->SetText(Invitationals().KnownCode());
    // The toggle is set without notifying, because its listener calls PopulateContent, which would
    // run this method again from within itself.
    if (InvitationalManager::ShouldSkipSummaryForTournament(*tournament))
        termsToggle->SetIsOnWithoutNotify(true); // the player has already agreed to the terms on the page that sells the code
    ValidateForm();
}

// Called when the player's data have changed. If the form has no entry code yet, fills in the one that he has bought, as the reply to that
// purchase may have been lost.
void InvitationalNewUserModal::OnStateUpdate() {
    if (currentViewEnum == InvitationalViewEnum::Form) ShowForm();
}

bool InvitationalNewUserModal::ValidateForm() {
    // Only a bad address shows the tooltip. With a valid address and no code, the tooltip stays
    // hidden, but the button is disabled and the result is false.
    const bool hasAddress = StringExtensions::ValidEmail(Email()), isValid = hasAddress && !InvitationCode().empty();
    validEmailTooltip->SetBool("IsVisible", !hasAddress);
    formButton->SetInteractable(isValid);
    return isValid;
}

void InvitationalNewUserModal::ShowConfirmation() {
    // Once the code is sent, both buttons are locked, so the player can neither send it twice nor
    // go back to change it before the reply.
    const bool isSent = currentViewEnum == InvitationalViewEnum::Submit;
    confirmNameText->SetText(Email());
    confirmCodeText->SetText(InvitationCode());
    confirmButton->SetInteractable(!isSent && termsToggle->IsOn());
    backButton->SetInteractable(!isSent);
}

void InvitationalNewUserModal::OnSplashClick() {
    // Membership is asked for again, as it may have changed since Populate chose the first page.
    GoTo(Invitationals().IsInvitationalMember() ? InvitationalViewEnum::MemberPage : InvitationalViewEnum::Form);
}

void InvitationalNewUserModal::OnFormClick() {
    if (ValidateForm()) GoTo(InvitationalViewEnum::Confirm);
}

void InvitationalNewUserModal::OnResult(bool isLinked) {
    // Must be set before GoTo, as PopulateContent uses it to pick the success or the failure page
    // and to record the outcome.
    linkResult = isLinked;
    GoTo(InvitationalViewEnum::Result);
}

void InvitationalNewUserModal::OnResultClick() {
    // After a refusal the player returns to the form, where the refused code is still in its field
    // for him to correct.
    if (linkResult) playerHomeView->OpenInvitationalView();
    else GoTo(InvitationalViewEnum::Form);
}

void InvitationalNewUserModal::Explain() {
    // A local reference to the lobby is taken before the window closes, so the calls after Close
    // do not read this window's fields.
    const Ref<PlayerHomeView> lobby = playerHomeView;
    Close();
    lobby->Windows().ShowFUE(GameSettings<InvitationalSettings>().OpenTournamentFUEPopupAssetId(),
                             GameSettings<InvitationalSettings>().OpenTournamentFUEKey(),
                             {lobby.Get(), &PlayerHomeView::OpenInvitationalView});
}

void InvitationalNewUserModal::Close() {
    // A close on the gate is recorded as one of its outcomes, next to Buy, Gems, Free and Skip.
    // This also applies when OnTournamentEnded closes the window. The other pages record nothing
    // here.
    if (currentViewEnum == InvitationalViewEnum::EmailGate) InvitationalEmailGateModal::RecordEntry("Close");
    Base::Close();
}

}
