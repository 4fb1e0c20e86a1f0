#pragma once
#include "backend/Call.h"
#include "engine/core/OtherMembers.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include <functional>
#include <span>
#include <tuple>

namespace Com::Velquor::Pelmont {
struct BaseBatchResponse;
}

namespace Com::Velquor::Server {

// Which fields the client sends before the parameters of a method: none, the configuration's version, or the player's id and that version.
enum class Lead { Nothing = 0, Config = 1, PlayerAndConfig = 2 };

struct MethodOptions {
    Lead lead = Lead::PlayerAndConfig;
    // For a method that would do harm if it ran twice. Its reply is written to the database, so that a client which repeats its batch gets
    // the same reply even after a restart of the backend.
    bool runsOnce = false;
};
inline constexpr MethodOptions RunsOnce{.runsOnce = true};

// One method of a remote service, defined in its feature's file:
//
//     BaseServiceResponse Accept(Call& call, const std::string& version, bool agrees) { ... }
//     const ServiceMethod acceptTC("playerService/acceptTC", Accept);
//
// The client sends a text for each parameter after `call`, in the same order. The text "null" leaves a parameter empty or 0. In place of
// many parameters, a method can take one record that has them as its FIELDS. It returns a reply record, a Ptr to one, or its JSON.
class ServiceMethod : public Registered<ServiceMethod> {
public:
    struct Reply {
        int resultCode = 0;
        std::string json;
    };
    using Values = std::span<const std::string>;

    template <class R, class... Parameters> ServiceMethod(const char* name, R (*method)(Call&, Parameters...), MethodOptions options = {})
        : name(name), options(options), run([method](Call& call, Values values) {
              std::tuple<std::decay_t<Parameters>...> given;
              const auto answer = [&](auto&... fields) {
                  Read(values, {PlaceOf(fields)...});
                  return ReplyOf(method(call, fields...));
              };
              return std::apply(answer, given);
          }) {}
    template <class R, HasFields Request> ServiceMethod(const char* name, R (*method)(Call&, const Request&), MethodOptions options = {})
        : name(name), options(options), run([method](Call& call, Values values) {
              Request request;
              Read(values, TypeOf<Request>().fields().all.Select([&](const Field& field) {
                  return Place{field.In(&request), field.type};
              }));
              return ReplyOf(method(call, request));
          }) {}

    template <class R> static Reply ReplyOf(const R& record) { return {record.ResultCode, ToJson(record)}; }
    template <class R> static Reply ReplyOf(const Ptr<R>& record) { return ReplyOf(*record); }
    static Reply ReplyOf(const JsonValue& record) { return {record["ResultCode"].AsInt(), record.ToText()}; }

    const std::string_view name; // "service/method"
    const MethodOptions options;
    const std::function<Reply(Call&, Values)> run;

private:
    struct Place {
        void* value;
        const Type* type;
    };
    template <class T> static Place PlaceOf(T& value) { return {&value, &TypeOf<T>()}; }
    static void Read(Values values, const List<Place>& places);
};

// Adds the present state of a feature to every batch reply, after the entries have run. It isn't called for a batch without a player.
struct BatchReplyHook : Registered<BatchReplyHook> {
    using Fill = void (*)(Call&, Pelmont::BaseBatchResponse&);
    explicit BatchReplyHook(Fill fill) : fill(fill) {}
    Fill fill;
};

// Adds news to a batch reply: what the player is told only once. The hook can forget the news at once, as the backend itself repeats them
// if the client has lost the reply. They replace what a `BatchReplyHook` has added under the same name.
struct NewsHook : Registered<NewsHook> {
    using Fill = void (*)(Call&, OtherMembers& news);
    explicit NewsHook(Fill fill) : fill(fill) {}
    Fill fill;
};

}
