#include "game/data/gateway/BackendService.h"

#include "engine/core/WakeAtOnce.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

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
    isLatest = GameEngine::Gateway()->IsLatest(service);
    spinner = nullptr;
    if (!*this && ResultCode() != options.expectedError && !options.isRecoverable)
        BackendGatewayErrorHandler::ShowServiceErrorPopup(response, options.caller ? options.caller : service.ServiceMethod(),
                                                          options.failure);
    hasCome = true;
    WakeAtOnce(*this);
}

}
