#include "game/data/gateway/BackendService.h"

#include "engine/core/WakeAtOnce.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"

namespace Com::Velquor::Corvane {

// The gateway lets go of it when the connection or an earlier entry has failed, which ends the wait too.
RemoteServiceCallback BaseServiceCall::Callback() {
    return {this, [this, token = NewToken()](const Ptr<IRemoteService>& service) { OnAnswered(*service); }};
}

void BaseServiceCall::Send(Ptr<IRemoteService> service) {
    if (options.hasSpinner) spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    GameEngine::Gateway()->InvokeService(std::move(service));
}

void BaseServiceCall::OnAnswered(const IRemoteService& service) {
    response = service.Response();
    spinner = nullptr;
    if (const int code = ResultCode(); !*this && code != options.expectedError && !options.isRecoverable) {
        const std::string caller = options.caller ? options.caller : service.ServiceMethod();
        // For all other codes the gateway is about to show the popup.
        if (ServicesErrorCodes::IsStoreError(code) || ServicesErrorCodes::IsSoftError(code))
            BackendGatewayErrorHandler::ShowServiceErrorPopup(response, caller, options.failure);
        else BackendGatewayErrorHandler::LogServiceError(response, caller, options.failure);
    }
    hasCome = true;
    WakeAtOnce(*this);
}

}
