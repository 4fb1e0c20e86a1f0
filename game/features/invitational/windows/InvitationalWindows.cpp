// The invitational's window in the lobby, the popup that explains it, and the winner's screen.
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"
#include "game/features/invitational/windows/entry/InvitationalNewUserModal.h"
#include "game/features/invitational/windows/member/InvitationalView.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

class InvitationalInactiveModal : public BaseWindowView {
    void OnComponentReady() override {
        Base::OnComponentReady();
        confirmButton->SetOnClick({this, &InvitationalInactiveModal::Close});
    }

    Ref<Button> confirmButton;

    FIELDS(InvitationalInactiveModal, BaseWindowView, confirmButton)
};

// Explains the invitational, and leads to its terms and to support.
class InvitationalFuePopupView : public BaseFeatureFUEPopupView {
    void OnComponentReady() override {
        termsButtons->SetOnClick({this, [] { InvitationalTournamentViewHelpers::OpenTerms(); }});
        supportButton->SetOnClick({this, [] { InvitationalTournamentViewHelpers::ContactSupport(); }});
    }

    Ref<Button> termsButtons, supportButton;

    FIELDS(InvitationalFuePopupView, BaseFeatureFUEPopupView, termsButtons, supportButton)
};

// Shows the player's place in an ended invitational, and its prize. The only button claims the prize, and the screen closes once the
// backend has answered.
class InvitationalWinnerView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> lobby, const JsonValue& result) {
        GameEngine::LogEntry("CheckForPendingTournaments [{0}] - Opening InvitationalWinnerView",
                             GameEngine::GetService<ITournaments>()->WonTournaments());
        LandscapeKeeper::Join(*this);
        homeView = std::move(lobby);
        tournament = Tournaments().GetTournamentById(result["TID"].AsText())->TournamentTO();
        rank = result["RANK"].AsInt64();
        tier = result["TIER"].AsText();
        closeButton->SetOnClick({this, &InvitationalWinnerView::OnCloseButtonClick});

        winnerText->SetText(Format(GetLocalizedString("InvitationalWinner"), InvitationalTournamentViewHelpers::LongTitle(*tournament)));
        rankText->SetText(Format(GetLocalizedString("InvitationalWinnerRank"), IntegerExtensions::FormatOrdinal(rank)));
        prizeText->SetText(
            InvitationalTournamentViewHelpers::PrizeText(InvitationalManager::GetRewardForTournament(*tournament, rank - 1)));
        InvitationalManager::RemoveFromWonTournaments(tournament->Id);
        AudioUtils::PlayAudioClip(GameSettings().LevelUpSoundId());
    }

private:
    void OnComponentDestroyed() override { GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed); }

    void OnCloseButtonClick() {
        closeButton->SetInteractable(false);
        AudioUtils::PlayHappyButtonSound();
        Invitationals().Claim(tournament, rank, tier, {this, [this] { homeView->CloseWindow("InvitationalWinner"); }});
    }

    Ref<PlayerHomeView> homeView;
    Ptr<TournamentTO> tournament;
    std::int64_t rank = 0;
    std::string tier;

    Ref<Label> winnerText, rankText, prizeText;
    Ref<Button> closeButton;

    FIELDS(InvitationalWinnerView, BaseViewComponent, winnerText, rankText, prizeText, closeButton)
};

COMPONENT(InvitationalInactiveModal)
COMPONENT(InvitationalFuePopupView)
COMPONENT(InvitationalWinnerView)

namespace {

enum class WindowForm { Inactive, Entry, Member };

WindowForm FormForPlayer() {
    if (!InvitationalManager::IsEnabled() || !InvitationalManager::TournamentForInvitationalTile()) return WindowForm::Inactive;
    return Invitationals().IsInvitationalMember() ? WindowForm::Member : WindowForm::Entry;
}

List<std::string> AssetsOfForm(const JsonValue&) {
    if (FormForPlayer() == WindowForm::Inactive) return {"InvitationalInactiveModal"};
    if (FormForPlayer() == WindowForm::Entry) return {"InvitationalNewUserModal"};
    return {"InvitationalView", GameSettings<InvitationalSettings>().InvitationalMainViewId(),
            GameSettings<InvitationalSettings>().InvitationalTournamentViewId()};
}

FirstUse FirstUseOfForm() {
    if (FormForPlayer() == WindowForm::Inactive) return {};
    if (FormForPlayer() == WindowForm::Entry) return {"$OpenTournamentFUEPopupAssetId", "$OpenTournamentFUEKey", FirstUse::AtAnyLevel};
    return {"$InvitationalFUEPopupAssetId", "$InvitationalFUEKey", FirstUse::AtAnyLevel};
}

// Fills the window. If a message or link has brought an entry code, a player who hasn't entered the tournament sees the form with that
// code. Otherwise he sees `Summary`, which tells how to get a code, or `Splash` if he already has one or can't get one any more.
void FillForm(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
    auto* links = GameEngine::FindService<IDeepLinks>();
    const std::string linked = links ? links->TakeInvitationalId() : "";
    if (const auto screen = Cast<InvitationalView>(view)) return screen->Populate(lobby);
    const auto modal = Cast<InvitationalNewUserModal>(view);
    if (!modal) return;
    const Ptr<TournamentTO> tournament = InvitationalManager::TournamentForInvitationalTile()->TournamentTO();
    const bool hasCode = !Invitationals().KnownCode().empty() && (InvitationalManager::RequiresPayment(*tournament) ||
                                                                  InvitationalManager::ShouldSkipSummaryForTournament(*tournament));
    const bool asksForCode = hasCode || tournament->GetSignupEndDateTime() < ServerTime::UtcNow();
    using enum InvitationalNewUserModal::InvitationalViewEnum;
    const JsonValue& tapped = parameters[InvitationalManager::CodeParameter];
    const std::string code = !tapped.IsNull() ? tapped.AsText() : linked;
    if (code.empty() && modal->CurrentStep() == Form) return; // the form is already open, so keep what he has typed
    modal->Populate(lobby, !code.empty() ? Form : asksForCode ? Splash : Summary);
    if (!code.empty()) modal->EnterCode(code);
}

const LobbyWindow invitationalWindow("Invitational", {.fill = FillForm, .assetIds = AssetsOfForm, .chooseFirstUse = FirstUseOfForm});
const LobbyWindow winnerWindow("InvitationalWinner", {.assetId = "InvitationalWinnerView",
                                                      .traits = LobbyWindow::OutlivesToggle,
                                                      .fill = LobbyWindow::Populate<InvitationalWinnerView>});

}

}
