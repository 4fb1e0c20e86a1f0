#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/data/gateway/IBackendErrorAnalytics.h"

namespace Com::Velquor::Corvane::Backend {

// Turns a failure of the backend into the one error popup, and carries out its buttons. Features call it from their fail callbacks too.
class BackendGatewayErrorHandler {
public:
    // Follows every error popup; the machines stop play on it.
    static constexpr const char* OnBlockGameEvent = "BackendGatewayErrorHandler.OnBlockGameEvent";
    static constexpr const char* ErrorCodeParamName = "errorCode";

    void HandleExecutionError(const Ptr<IServiceResponse>& failedResponse, std::int64_t httpResponseCode) const;

    // Without a reply it is the connection error. With a caller's name the failure is logged; `casinoGame` is the name of the enum value.
    // A feature and the gateway may both report one failure: the player sees one popup.
    static void ShowServiceErrorPopup(const Ptr<IServiceResponse>& failedResponse, std::string_view logCallerName = {},
                                      std::string_view errorMessage = {}, std::string_view casinoGame = "None",
                                      std::string_view battleId = {});
    // Whether its popup is up. It ends in a restart, and no other may cover it.
    static bool IsShowingPopup();
    // A reply that stands for balances that don't match: the player's other device has then played or bought.
    static Ptr<IServiceResponse> MissedPlay();
    static void ShowFailedToDownloadTC(std::string_view errorMsg, std::string_view logCallerName);
    static void OnOutOfSyncSpin(std::string_view logCallerName, std::string_view message, const OutOfSyncSpin& spin);

    static int GetErrorCodeFromResponse(const Ptr<IServiceResponse>& response) { return response ? response->ResultCode : -1; }
    static std::string GetErrorMessageFromResponse(const Ptr<IServiceResponse>& response) { return response ? response->ErrorMsg : ""; }

    static void GeneralErrorPopupAction(int result, const JsonValue& optionalParams);
    static void PlayerNotFoundErrorPopupAction(int result, const JsonValue& optionalParams);
    static void UpdateRequiredPopupAction(int result, const JsonValue& optionalParams);
    static void ServerMaintenancePopupAction(int result, const JsonValue& optionalParams);
    static void RestartGame();
};

}
