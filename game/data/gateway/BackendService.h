#pragma once
#include "framework/core/time/Latch.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct CallOptions {
    // The spinner turns until the answer is there.
    bool hasSpinner = true;
    // A result code that the caller deals with, so that it brings no popup. The gateway goes on only after store and soft errors.
    int expectedError = BaseServiceErrorCodes::SUCCESS_CODE;
    // The name under which a failure is logged; by default the method's.
    const char* caller = nullptr;
    // The game can do without this call: a refusal brings no popup and no log entry, and the gateway goes on.
    bool isRecoverable = false;
    // The caller reports every failure itself.
    bool tellsFailures = false;
    // What the log says about a failure.
    const char* failure = "";
    // Chooses the type of the reply's members at run time.
    Instead instead = {};
};

// The type of a field that is masked in logs and reports: a token, code or receipt.
struct SecretField : ServiceField {
    template <class T> SecretField(const T& value) : ServiceField(Secret(ServiceField(value))) {}
};

// The type of a field that travels as "null" while its text is empty.
struct FieldOrNull : ServiceField {
    FieldOrNull(std::string_view text) : ServiceField(text.empty() ? ServiceField(std::nullopt) : ServiceField(text)) {}
    FieldOrNull(const std::string& text) : FieldOrNull(std::string_view(text)) {}
    FieldOrNull(const char* text) : FieldOrNull(std::string_view(text)) {}
};

// All of a call under way that does not depend on the type of its reply.
class BaseServiceCall : public Answer<> {
public:
    // Whether it has succeeded.
    explicit operator bool() const { return response && response->IsSuccessful(); }
    // -1 when no reply came.
    int ResultCode() const { return response ? response->ResultCode : -1; }
    const Ptr<IServiceResponse>& UntypedReply() const { return response; }
    const char* Method() const { return method; }
    // Whether its reply was the gateway's latest one about the player. An earlier one may hold other balances than he has by now.
    bool IsLatest() const { return isLatest; }

protected:
    BaseServiceCall(const char* method, const CallOptions& options) : method(method), options(options) {}

    RemoteServiceCallback Callback();
    void Send(Ptr<IRemoteService> service);

    Ptr<IServiceResponse> response;

private:
    void OnAnswered(const IRemoteService& service);

    const char* method;
    CallOptions options;
    Latch::Hold spinner;
    bool isLatest = false;
};

// A call under way, for a routine to await. The wait always ends, and the spinner with it. By then a failure has brought the error popup,
// unless the options leave that to the caller. The routine goes on in the reply's turn, before the later replies of its batch are read.
template <class Response> class [[nodiscard]] ServiceCall : public BaseServiceCall {
public:
    ServiceCall(const char* service, const char* method, ServiceFields fields, const CallOptions& options)
        : BaseServiceCall(method, options) {
        const RemoteServiceCallback callback = Callback();
        Send(Create<Service>(service, method, std::move(fields), callback, options));
    }

    // Empty when none came.
    Ptr<Response> Reply() const { return Cast<Response>(response); }
    Response* operator->() const { return Reply().operator->(); }

private:
    struct Service : BaseRemoteService<Response> {
        Service(const char* service, const char* method, ServiceFields fields, const RemoteServiceCallback& callback,
                const CallOptions& options)
            : BaseRemoteService<Response>(service, method, std::move(fields), callback, callback, options.instead),
              isRecoverable(options.isRecoverable) {}

        bool IsRecoverable() const override { return isRecoverable; }
        bool AttemptRecovery() override { return true; }

        bool isRecoverable;
    };
};

// One method of the backend, by its reply, its fields and its name:
//
//     constexpr BackendService<ClaimServiceResponse, std::string> ClaimService{"giftService", "claim"};
//
//     auto claim = ClaimService(giftId);
//     co_await claim;
//     if (claim) Show(claim->Coins);
template <class Response, class... Fields> struct BackendService {
    ServiceCall<Response> operator()(const Fields&... fields, const CallOptions& options = {}) const {
        return {service, method, lead({ServiceField(fields)...}), options};
    }
    // Makes the call without waiting for its answer.
    void Send(const Fields&... fields) const { (void)(*this)(fields..., {.hasSpinner = false}); }

    const char *service, *method;
    // Adds what every call sends before its own fields.
    ServiceFields (*lead)(List<ServiceField>) = ServiceFields::WithPlayer;
};

}
