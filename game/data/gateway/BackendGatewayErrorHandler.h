#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/data/gateway/IBackendErrorAnalytics.h"

namespace Com::Velquor::Corvane::Backend {

// Shows the error popup if the backend fails, and does what its buttons say. Features also call it when their own calls have failed.
class BackendGatewayErrorHandler {
public:
    // Dispatched whenever the error popup opens. Machines then stop the game.
    static constexpr const char* OnBlockGameEvent = "BackendGatewayErrorHandler.OnBlockGameEvent";
    static constexpr const char* ErrorCodeParamName = "errorCode";

    void HandleExecutionError(const Ptr<IServiceResponse>& failedResponse, std::int64_t httpResponseCode) const;

    // Opens the error popup. If `failedResponse` is null, it says that the connection has failed. The other arguments are for the log;
    // without `logCallerName`, nothing is logged. If a feature and the gateway report the same failure, only one popup opens.
    static void ShowServiceErrorPopup(const Ptr<IServiceResponse>& failedResponse, std::string_view logCallerName = {},
                                      std::string_view errorMessage = {}, std::string_view casinoGame = "None",
                                      std::string_view battleId = {});
    // Whether the error popup is open. It always leads to a restart, so no other popup may cover it.
    static bool IsShowingPopup();
    // Returns a failure with which ShowServiceErrorPopup says that the player uses several devices. Use it if the balances don't match, as
    // he has then played or bought something on another device.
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
