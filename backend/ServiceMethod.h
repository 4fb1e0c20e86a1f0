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

// What stands in an entry before the method's own fields.
enum class Lead { Nothing = 0, Config = 1, PlayerAndConfig = 2 };

struct MethodOptions {
    Lead lead = Lead::PlayerAndConfig;
    // A client that has lost an answer sends its batch again, and gets the same reply. With this, the reply outlasts a restart of the
    // backend, too: for a method that would do harm if it ran twice.
    bool runsOnce = false;
};
inline constexpr MethodOptions RunsOnce{.runsOnce = true};

// One method of a remote service, defined in its feature's file:
//
//     BaseServiceResponse Accept(Call& call, const std::string& version, bool agrees) { ... }
//     const ServiceMethod acceptTC("playerService/acceptTC", Accept);
//
// The parameters are filled in the order of the address; "null" leaves one empty or 0. In place of many, a method takes a record that has
// them as its FIELDS. It returns a reply record, a Ptr to one, or its JSON.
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

// Fills a feature's share of every batch reply with how things stand, after the entries have run. Only for batches that have a player.
struct BatchReplyHook : Registered<BatchReplyHook> {
    using Fill = void (*)(Call&, Pelmont::BaseBatchResponse&);
    explicit BatchReplyHook(Fill fill) : fill(fill) {}
    Fill fill;
};

// Adds what a batch reply tells the player only once, in place of what any BatchReplyHook says. What it adds may be forgotten at once: a
// client that lost the reply gets the same again, and what has happened since with the next.
struct NewsHook : Registered<NewsHook> {
    using Fill = void (*)(Call&, OtherMembers& news);
    explicit NewsHook(Fill fill) : fill(fill) {}
    Fill fill;
};

}
