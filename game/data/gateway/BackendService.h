#pragma once
#include "framework/core/time/Latch.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct CallOptions {
    // Whether a spinner is shown until the reply comes.
    bool hasSpinner = true;
    // The code of an error that the caller handles itself, so that no popup opens. Use it only for a store error or a soft error (see
    // `ServicesErrorCodes`): after any other error, the gateway sends no further calls.
    int expectedError = BaseServiceErrorCodes::SUCCESS_CODE;
    // Names the caller in the log entry of a failed call. By default the log has the name of the method.
    const char* caller = nullptr;
    // Whether the game can do without this call. If the backend refuses it, no popup opens, nothing is logged, and the gateway still sends
    // other calls.
    bool isRecoverable = false;
    // Whether the caller itself tells the player about every failure, so that no error popup opens.
    bool tellsFailures = false;
    // A text for the log if the call fails.
    const char* failure = "";
    // Names a type of record in the reply, and a derived type that is created instead of it. Calls about spins need this, as each machine
    // has a type of its own for their records.
    Instead instead = {};
};

// The type of a call's argument that must not appear in logs and reports, such as a token, a code or a receipt.
struct SecretField : ServiceField {
    template <class T> SecretField(const T& value) : ServiceField(Secret(ServiceField(value))) {}
};

// The type of a call's argument that is sent as "null" if its text is empty.
struct FieldOrNull : ServiceField {
    FieldOrNull(std::string_view text) : ServiceField(text.empty() ? ServiceField(std::nullopt) : ServiceField(text)) {}
    FieldOrNull(const std::string& text) : FieldOrNull(std::string_view(text)) {}
    FieldOrNull(const char* text) : FieldOrNull(std::string_view(text)) {}
};

// A call to the backend that is running or has ended, without the type of its reply.
class BaseServiceCall : public Answer<> {
public:
    explicit operator bool() const { return response && response->IsSuccessful(); }
    // -1 if no reply has come.
    int ResultCode() const { return response ? response->ResultCode : -1; }
    const Ptr<IServiceResponse>& UntypedReply() const { return response; }
    const char* Method() const { return method; }
    // Whether this is the latest reply about the player. If it isn't, its balances may be outdated.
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

// A call to the backend, for a routine to await. It always ends, even without a reply. If it has failed, the error popup is already open,
// unless the options say otherwise. The routine goes on as soon as the reply is read, and before any later reply of the same batch is read.
template <class Response> class [[nodiscard]] ServiceCall : public BaseServiceCall {
public:
    ServiceCall(const char* service, const char* method, ServiceFields fields, const CallOptions& options)
        : BaseServiceCall(method, options) {
        const RemoteServiceCallback callback = Callback();
        Send(Create<Service>(service, method, std::move(fields), callback, options));
    }

    // Null if no reply has come.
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

// One method of the backend, with the types of its reply and its arguments:
//
//     constexpr BackendService<ClaimServiceResponse, std::string> ClaimService{"giftService", "claim"};
//
//     auto claim = ClaimService(giftId);
//     co_await claim;
//     if (claim) Show(claim->Coins);
template <class Response, class... Fields> struct BackendService {
    // `lead` adds the arguments that every call begins with.
    constexpr BackendService(const char* service, const char* method, ServiceFields (*lead)(List<ServiceField>) = ServiceFields::WithPlayer)
        : service(service), method(method), lead(lead) {}

    ServiceCall<Response> operator()(const Fields&... fields, const CallOptions& options = {}) const {
        return {service, method, lead({ServiceField(fields)...}), options};
    }
    // Makes the call without waiting for its reply.
    void Send(const Fields&... fields) const { (void)(*this)(fields..., {.hasSpinner = false}); }

    const char *service, *method;
    ServiceFields (*lead)(List<ServiceField>);
};

}
