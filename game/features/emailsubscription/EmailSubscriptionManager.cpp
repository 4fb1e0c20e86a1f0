#include "game/features/emailsubscription/EmailSubscriptionManager.h"

#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::EmailSubscription, RegisterNew<EmailSubscriptionManager, IEmailSubscription>);

constexpr BackendService<BaseServiceResponse, SecretField> EmailSubscriptionService{"playerService", "playerEmailSubscription"};

// The device stores under this key an address that the backend may not have received yet.
constexpr const char* UnsentKey = "Email_Sub_Unsent";

void FillLobbyPrompt(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue&) {
    const auto prompt = Cast<EmailSubscriptionPromptView>(view);
    GameEngine::GetService<EmailSubscriptionManager>()->Adopt(prompt);
    prompt->Populate({.closeAction = {lobby.Get(), [lobby] { lobby->CloseWindow("EmailSubscription"); }}});
}

void ReportMissingAsset(const std::string& assetId) { GameEngine::LogError("Unable to load the email subscription views {0}", assetId); }

const LobbyWindow window("EmailSubscription", {.assetId = "EmailSubscriptionPromptView",
                                               .traits = LobbyWindow::OverContent | LobbyWindow::OutlivesToggle,
                                               .fill = FillLobbyPrompt,
                                               .reportFailure = ReportMissingAsset});

}

std::string EmailSubscriptionManager::KnownAddress() const {
    const std::string account = CorvaneEngine::PlayerEmail();
    return account.empty() ? GameEngine::LocalPlayerDataManager()->GetString(PLAYER_EMAIL_SUB) : account;
}

// Sends an address again that may not have reached the backend. The player has already been told that he will get a mail.
void EmailSubscriptionManager::OnCreated() {
    if (const std::string unsent = GameEngine::LocalPlayerDataManager()->GetString(UnsentKey); !unsent.empty())
        RequestEmailSubscription(unsent);
}

void EmailSubscriptionManager::RequestEmailSubscription(const std::string& email) { Start(Send(email)); }

Routine EmailSubscriptionManager::Send(std::string email) {
    const auto device = GameEngine::LocalPlayerDataManager();
    device->SetString(UnsentKey, email);
    auto subscription = EmailSubscriptionService(email, {.hasSpinner = false, .isRecoverable = true});
    co_await subscription;
    if (subscription.HasCome() && device->GetString(UnsentKey) == email) device->DeleteEntry(UnsentKey);
}

// Asks for an e-mail address, or shows the known one. This loads only the first popup's asset, as the others are in the same bundle.
void EmailSubscriptionManager::OpenFromSettings() {
    const char* assetId = "EmailSubscriptionPromptView";
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    const auto open = [this, spinner] { KnownAddress().empty() ? ShowPrompt({}) : ShowConfirmation({.isFromSettings = true}, ""); };
    const auto fail = [assetId, spinner] { GameEngine::LogError("Unable to load the email subscription views {0}", assetId); };
    GameEngine::AssetsManager()->LoadAssetsBatch({assetId}, {this, open}, {this, fail}, true);
}

void EmailSubscriptionManager::DestroyAllPopupViews() { Adopt(nullptr); }

void EmailSubscriptionManager::Adopt(Ref<EmailSubscriptionStepView> view) {
    if (popup && popup != view) popup->Hide(true);
    popup = std::move(view);
}

template <class View> Ref<View> EmailSubscriptionManager::Replace(const char* assetId) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    Adopt(view);
    return view;
}

void EmailSubscriptionManager::ShowPrompt(EmailChain chain) {
    Replace<EmailSubscriptionPromptView>("EmailSubscriptionPromptView")->Populate(chain);
}

void EmailSubscriptionManager::ShowConfirmation(EmailChain chain, const std::string& newEmail) {
    Replace<EmailSubscriptionConfirmationView>("EmailSubscriptionConfirmationView")->Populate(chain, newEmail);
}

void EmailSubscriptionManager::Subscribe(EmailChain chain, const std::string& newEmail) {
    const std::string existing = KnownAddress();
    Replace<EmailSubscriptionVerificationView>("EmailSubscriptionVerificationView")->Populate(chain);
    GameEngine::LocalPlayerDataManager()->SetString(PLAYER_EMAIL_SUB, newEmail);
    RequestEmailSubscription(newEmail);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordEmailSubscription(existing.empty() ? "add_email" : "change_email",
                                           existing.empty() ? OptionalText() : OptionalText(existing), newEmail);
}

}
