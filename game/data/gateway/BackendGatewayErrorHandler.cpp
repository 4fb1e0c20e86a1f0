#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "engine/core/TypeName.h"
#include "engine/core/values/DateTime.h"
#include "engine/platform/Device.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/AssetsManifest.h"
#include "game/data/gateway/CRMManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include <algorithm>

namespace Com::Velquor::Corvane::Backend {
namespace {

using Codes = ServicesErrorCodes;
using ErrorHandler = BackendGatewayErrorHandler;

constexpr std::string_view Restart = "RestartGame", Support = "ContactSupportButton";

// The popup that opens if a call to the backend fails with the result code `code`. Its title has the key `subject` + "Title", and its text
// the key `subject` + "Content".
struct ErrorPopup {
    int code;
    std::string_view subject, confirm, cancel;
    void (*action)(int result, const JsonValue& optionalParams);
    bool passesCode;
};

// The popup for each result code. A code that isn't listed gets the first one.
constexpr ErrorPopup popups[] = {
    {Codes::GENERAL_ERROR, "ConnectionError", Restart, Support, ErrorHandler::GeneralErrorPopupAction, false},
    {Codes::MAINTENANCE, "ServerMaintanence", Restart, {}, ErrorHandler::ServerMaintenancePopupAction, true},
    {Codes::OUT_OF_DATE_GAME_VERSION, "UpdateRequired", "UpdateRequiredButton", Support, ErrorHandler::UpdateRequiredPopupAction, true},
    {Codes::PLAYER_NOT_FOUND, "PlayerNotFound", Support, Restart, ErrorHandler::PlayerNotFoundErrorPopupAction, true},
    {Codes::PLAYER_BANNED, "PlayerBanned", Support, Restart, ErrorHandler::PlayerNotFoundErrorPopupAction, true},
    {Codes::SLOTS_SPIN_USING_MULTIPLE_DEVICE, "MultipleDeviceDetected", "Okay", {}, ErrorHandler::GeneralErrorPopupAction, true},
    {Codes::FB_ACCOUNT_ALREADY_HAS_FB_ID, "FBAccountAlreadyLinked", Restart, Support, ErrorHandler::GeneralErrorPopupAction, false},
};

const ErrorPopup& PopupFor(int code) {
    const auto* found = std::ranges::find(popups, code, &ErrorPopup::code);
    return found == std::end(popups) ? popups[0] : *found;
}

std::string Localized(std::string_view key) { return key.empty() ? "" : GameEngine::GetLocalizedString(key); }

// When the maintenance ends; empty if the reply doesn't say so in a form that can be read.
std::string MaintenanceEnd(const Ptr<IServiceResponse>& response) {
    const auto batch = Cast<BaseBatchResponse>(response);
    const auto end = batch ? DateTime::TryParse(batch->MaintenanceEstimatedEndTime) : std::nullopt;
    return end ? "\n" + Format(Localized("ServerMaintanenceETA"), end->ToUniversalTime()) : "";
}

// The error popup that was opened last. While it is open, the same popup isn't opened again.
struct Latest {
    const ErrorPopup* kind = nullptr;
    Ref<IModalPopupView> view;
};
auto& latest = *new Latest;

void ShowPopup(IUIManager& ui, const ErrorPopup& popup, const std::string& moreContent = {}) {
    const std::string subject(popup.subject);
    const auto view = ui.ShowModalPopup(
        AssetsManifest::ModalPopupAssetIdOrPath(),
        {.title = Localized(subject + "Title"),
         .content = Localized(subject + "Content") + moreContent,
         .confirmText = Localized(popup.confirm),
         .cancelText = Localized(popup.cancel),
         .resultCallback = {&ObjectOf(ui), [action = popup.action](int result, const JsonValue& params) { action(result, params); }},
         .optionalParams = popup.passesCode ? JsonValue::Object({{ErrorHandler::ErrorCodeParamName, popup.code}}) : JsonValue(),
         .staysOnTop = true,
         .secondaryButtonClosePopup = popup.cancel != Support});
    latest = {&popup, view};
}

void ContactSupportAbout(const JsonValue& optionalParams, std::string code) {
    if (const JsonValue* given = optionalParams.Find(ErrorHandler::ErrorCodeParamName)) code = given->ToText();
    CRMManager::ContactSupportWithOptionalErrorCode(code);
}

bool IsConfirm(int result) { return result == ModalPopupResultCode::PrimaryAction; }

}

void BackendGatewayErrorHandler::HandleExecutionError(const Ptr<IServiceResponse>& failedResponse, std::int64_t httpResponseCode) const {
    if (failedResponse) {
        const IServiceResponse& response = *failedResponse;
        const std::string name = TypeName(typeid(response));
        if (auto* analytics = GameEngine::FindService<IBackendErrorAnalytics>())
            analytics->LogServiceErrorEvent(response.ResultCode, name, httpResponseCode);
        GameEngine::LogError("BackendGatewayErrorHandler.HandleExecutionError - Response name [{0}] Error code [{1}] Error message [{2}]",
                             name, response.ResultCode, response.ErrorMsg);
        if (Codes::IsStoreError(response.ResultCode) || Codes::IsSoftError(response.ResultCode)) return;
    }
    ShowServiceErrorPopup(failedResponse, "BackendGatewayErrorHandler.HandleExecutionError");
}

void BackendGatewayErrorHandler::ShowServiceErrorPopup(const Ptr<IServiceResponse>& failedResponse, std::string_view logCallerName,
                                                       std::string_view errorMessage, std::string_view casinoGame,
                                                       std::string_view battleId) {
    const int code = GetErrorCodeFromResponse(failedResponse);
    if (!logCallerName.empty())
        GameEngine::LogError("Caller [{0}] encountered an error serviceErrorCode[{1}] serviceErrorMsg[{2}] customErrorMessage[{3}] "
                             "CasinoGame [{4}] battleId [{5}]",
                             logCallerName, code, GetErrorMessageFromResponse(failedResponse), errorMessage, casinoGame, battleId);

    if (const auto ui = GameEngine::UIManager()) {
        ui->HideBlockerSpinner(); // the call that has shown it may never get a reply
        const ErrorPopup& popup = PopupFor(code);
        if (!latest.view || latest.kind != &popup) ShowPopup(*ui, popup, code == Codes::MAINTENANCE ? MaintenanceEnd(failedResponse) : "");
    }
    GameEngine::DispatchEvent(OnBlockGameEvent);
}

bool BackendGatewayErrorHandler::IsShowingPopup() { return bool(latest.view); }

Ptr<IServiceResponse> BackendGatewayErrorHandler::MissedPlay() {
    const auto response = Create<BaseServiceResponse>();
    response->ResultCode = Codes::SLOTS_SPIN_USING_MULTIPLE_DEVICE;
    return response;
}

void BackendGatewayErrorHandler::ShowFailedToDownloadTC(std::string_view errorMsg, std::string_view logCallerName) {
    const auto response = Create<BaseServiceResponse>();
    response->ResultCode = Codes::GENERAL_ERROR;
    response->ErrorMsg = errorMsg;
    ShowServiceErrorPopup(response, logCallerName, errorMsg);
}

void BackendGatewayErrorHandler::OnOutOfSyncSpin(std::string_view logCallerName, std::string_view message, const OutOfSyncSpin& spin) {
    if (auto* analytics = GameEngine::FindService<IBackendErrorAnalytics>()) analytics->RecordOutOfSyncSpin(spin);
    if (Settings::FlagOr("AllowSlotsSpinOosPopup", false))
        ShowServiceErrorPopup(nullptr, logCallerName, message, spin.gameName, spin.battleId);
}

void BackendGatewayErrorHandler::GeneralErrorPopupAction(int result, const JsonValue& optionalParams) {
    if (IsConfirm(result)) RestartGame();
    else ContactSupportAbout(optionalParams, "1");
}

void BackendGatewayErrorHandler::PlayerNotFoundErrorPopupAction(int result, const JsonValue& optionalParams) {
    if (!IsConfirm(result)) return RestartGame();
    ContactSupportAbout(optionalParams, "");
    // The player's tap has closed the popup. Opens it again, as only this popup can restart the game.
    const JsonValue* code = optionalParams.Find(ErrorCodeParamName);
    ShowPopup(*GameEngine::UIManager(), PopupFor(code ? code->AsInt() : Codes::PLAYER_NOT_FOUND));
}

void BackendGatewayErrorHandler::UpdateRequiredPopupAction(int result, const JsonValue& optionalParams) {
    if (!IsConfirm(result)) return ContactSupportAbout(optionalParams, "1");
    Device::OpenAddress(Settings::TextOr(GameEngine::IsAndroid() ? "UpdateGameLinkAndroid" : "UpdateGameLinkIos", ""));
    Device::Quit();
}

void BackendGatewayErrorHandler::ServerMaintenancePopupAction(int, const JsonValue&) { RestartGame(); }

void BackendGatewayErrorHandler::RestartGame() { GameEngine::Reload(); }

}
