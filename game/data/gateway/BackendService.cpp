#include "game/data/gateway/BackendService.h"

#include "engine/core/WakeAtOnce.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane {

// The callback for the call's reply. If the gateway gives up, it destroys the callback, and the routine that awaits the call goes on
// without a reply.
RemoteServiceCallback BaseServiceCall::Callback() {
    return {this, [this, token = NewToken()](const Ptr<IRemoteService>& service) { OnAnswered(*service); }};
}

void BaseServiceCall::Send(Ptr<IRemoteService> service) {
    if (options.hasSpinner) spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    GameEngine::Gateway()->InvokeService(std::move(service));
}

void BaseServiceCall::OnAnswered(const IRemoteService& service) {
    response = service.Response();
    isLatest = GameEngine::Gateway()->IsLatest(service);
    spinner = nullptr;
    const bool isExpected = ResultCode() > 0 && ResultCode() == options.expectedError;
    if (!*this && !isExpected && !options.isRecoverable && !options.tellsFailures)
        BackendGatewayErrorHandler::ShowServiceErrorPopup(response, options.caller ? options.caller : method, options.failure);
    hasCome = true;
    WakeAtOnce(*this);
}

}
