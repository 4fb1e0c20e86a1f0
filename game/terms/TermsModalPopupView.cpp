#include "game/terms/TermsModalPopupView.h"

#include "engine/core/text/Markup.h"
#include "engine/net/PatientHttp.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/text/TextFillers.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(TermsModalPopupView)

namespace {

constexpr const char* CallerName = "TermsModalPopupView";

}

bool TermsModalPopupView::RequireScrollToBottom() { return GameSettings().TermsAndConditionsRequireScroll(); }

void TermsModalPopupView::Populate(Ptr<TermsConfig> terms, Delegate<void()> whenAccepted) {
    config = std::move(terms);
    onClose = std::move(whenAccepted);
    GameEngine::UIManager()->ShowBlockerSpinner(GameSettings().CommonBlockerSpinner1AssetId(), "");
    termsText->Hide();
    scrollRect->OnValueChanged().Clear();
    agreeButton->SetInteractable(!RequireScrollToBottom());
    agreeButton->OnClick().Add({this, &TermsModalPopupView::OnAgreeClicked});
    cancelButton->OnClick().Add({this, &TermsModalPopupView::OnCancelClicked});
    GameEngine::ExecuteCoroutine(GetURL());
    for (const Ref<SceneObject>& part : visibleOnFirstView) part->SetActive(config->FirstTC);
    for (const Ref<SceneObject>& part : visibleOnRepeatedViews) part->SetActive(!config->FirstTC);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordTermsSeen(config->LatestVersion);
}

Routine TermsModalPopupView::GetURL() {
    for (int retryCount = 0; retryCount <= MAX_RETRY_COUNT; ++retryCount) {
        Answer<HttpResponse> reply;
        Http::GetPatiently(config->LatestVersionURL, reply);
        co_await reply;
        if (!reply.HasCome() || reply.value.status == 0) break; // no reply has come, and GetPatiently has given up
        if (!reply.value.IsSuccessful()) continue;

        GameEngine::UIManager()->HideBlockerSpinner();
        termsText->Show();
        termsText->SetText(Markup(reply.value.body));
        scrollRect->OnValueChanged().Add({this, &TermsModalPopupView::OnScrollRectChanged});
        // If the whole text fits into the view, the player can't scroll to its end, so he may accept at once.
        Layout::RebuildAll();
        if (scrollRect->Content()->Height() <= scrollRect->Viewport().Height()) {
            scrollRect->OnValueChanged().Clear();
            agreeButton->SetInteractable(true);
        }
        co_return;
    }
    BackendGatewayErrorHandler::ShowFailedToDownloadTC("Unable to download T&S", CallerName);
}

// Enables the button that accepts the terms once their text has been scrolled to its end. While the text springs back from beyond its end,
// `position.y` is negative. That counts, too, or the button would flicker.
void TermsModalPopupView::OnScrollRectChanged(Vec2 position) {
    if (RequireScrollToBottom()) agreeButton->SetInteractable(position.y < 0.0001f);
}

void TermsModalPopupView::OnAgreeClicked() { Velquor::Start(Agree()); }

Routine TermsModalPopupView::Agree() {
    auto acceptance = AcceptTerms(config->LatestVersion, true, {.caller = CallerName});
    co_await acceptance;
    // the player may have pressed twice, and the first reply may have come already
    if (!acceptance || OwnerSceneObject().IsBeingDestroyed()) co_return;
    DispatchClickAnalytics(true);
    CorvaneEngine::PlayerStats()->OnAcceptedTerms();
    Destroy();
    onClose();
}

void TermsModalPopupView::OnCancelClicked() {
    DispatchClickAnalytics(false);
    onClose = {};
    GameEngine::Reload();
}

void TermsModalPopupView::DispatchClickAnalytics(bool accepted) const {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordTermsClicked(accepted, config->LatestVersion, 1 - scrollRect->VerticalNormalizedPosition());
}

void TermsModalPopupView::OnPointerClick(const PointerEvent& event) {
    for (const Ref<Label>& label : termsText->TextFields())
        if (const std::string address = label->LinkAt(event.position); !address.empty()) Device::OpenAddress(address);
}

}
