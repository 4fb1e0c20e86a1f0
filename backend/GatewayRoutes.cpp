#include "backend/AnsweredBatches.h"
#include "backend/DueHook.h"
#include "backend/HeaderOf.h"
#include "backend/Launches.h"
#include "backend/Printable.h"
#include "backend/ServiceMethod.h"
#include "backend/slots/PlayLog.h"
#include "engine/core/Log.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"

namespace Com::Velquor::Server {
namespace {

using Codes = Pelmont::BaseServiceErrorCodes;
using Pelmont::BaseBatchResponse;
using Reply = ServiceMethod::Reply;

// The most entries that a batch may have: far more than a client collects, even while it is offline.
constexpr int MostBatchEntries = 200;

Reply Failure(int code, std::string message) {
    Pelmont::BaseServiceResponse response;
    response.ResultCode = code;
    response.ErrorMsg = std::move(message);
    return ServiceMethod::ReplyOf(response);
}

// "service/method", the only part of an entry that may be logged.
std::string_view NameOf(std::string_view entry) { return entry.substr(0, entry.find('/', entry.find('/') + 1)); }

const ServiceMethod* MethodOf(std::string_view entry) {
    const std::string_view name = NameOf(entry);
    for (const ServiceMethod* method : ServiceMethod::All())
        if (method->name == name) return method;
    return nullptr;
}

// Runs the method that the entry names. If it throws, its changes are undone.
Reply Run(Call& call, const std::string& entry) {
    if (const auto fault = call.Core().Faults().Take({Fault::Kind::Code}, entry, false)) return Failure(fault->code, "Forced failure");
    const ServiceMethod* method = MethodOf(entry);
    if (!method) {
        Log::Error(Format("The backend has no method {0}", Printable(NameOf(entry))));
        return {.json = "{}"};
    }

    std::vector<std::string> values;
    const List<std::string> parts = Text::Split(entry, '/');
    for (int i = 2 + int(method->options.lead); i < parts.Count(); ++i) values.push_back(Url::Unescape(parts[i]));

    PlayerStore& store = call.Core().Store();
    try {
        Reply reply = method->run(call, values);
        store.Accept();
        return reply;
    } catch (const Refusal& refusal) {
        store.Undo();
        return Failure(refusal.code, refusal.what());
    } catch (const std::exception& failure) {
        store.Undo();
        Log::Error(Format("{0} failed: {1}", method->name, Printable(failure.what())));
        return Failure(Codes::GENERAL_ERROR, failure.what());
    }
}

// Finds the player whom the query names, and settles what has ended for him, such as a season. Returns nothing if the secret is wrong.
// Creates the player if the store doesn't know his id, so that clients go on working after the store was deleted.
std::optional<Call> Identify(BackendCore& core, const FormFields& query) {
    const std::string* id = query.Find("playerId");
    if (!id || *id == "none") return Call(core);
    const auto secret = query.Contains("secret") ? Parse::Long(query["secret"]) : std::nullopt;
    if (!PlayerStore::IsPlayerId(*id) || secret.value_or(0) <= 0) return std::nullopt;

    Call call(core, core.Store().Find(*id));
    if (!call.HasPlayer()) call.CreatePlayer(*id, *secret);
    if (call.Player().Secret() != *secret) return std::nullopt;
    SettleWhatIsDue(call);
    return call;
}

std::string DigestOf(const std::string& entry) { return std::to_string(std::hash<std::string>()(entry)); }

// Fills `reply` with the entries' replies: those in `earlier` if the batch comes again, otherwise by running the entries. Returns the batch
// with all replies, as it is to be stored.
AnsweredBatch RunEntries(Call& call, const BatchMark& mark, const AnsweredBatch& earlier, BaseBatchResponse& reply) {
    AnsweredBatch latest{mark};
    latest.news = earlier.news;

    for (int i = 0; i < reply.BatchEntries.Count(); ++i) {
        const std::string& entry = reply.BatchEntries[i];
        const std::string known = earlier.ReplyTo(i);
        Reply answer = !known.empty()         ? Reply{JsonValue::Parse(known)["ResultCode"].AsInt(), known}
                       : reply.IsSuccessful() ? Run(call, entry)
                                              : Failure(Codes::GENERAL_ERROR, "An earlier entry failed");

        const ServiceMethod* method = MethodOf(entry);
        const bool isGood = answer.resultCode == Codes::SUCCESS_CODE, runsOnce = method && method->options.runsOnce;
        latest.replies.Add(runsOnce || !isGood ? answer.json : "");
        latest.reads.Add(runsOnce || !isGood ? "" : answer.json);
        if (!known.empty() && runsOnce && method->name.starts_with("slotsService/"))
            LogPlay(call, Format("the client asks again and gets the same reply to {0}", method->name));
        if (!isGood) reply.ResultCode = Codes::BATCH_ENTRY_ERROR;
        reply.BatchResponses.Add(std::move(answer.json));
    }
    return latest;
}

// Refuses a batch that comes too late. It is from before the game's latest launch, or was answered so long ago that its replies aren't
// stored any more.
void RefuseStraggler(BaseBatchResponse& reply) {
    reply.ResultCode = Codes::BATCH_ENTRY_ERROR;
    for (int i = 0; i < reply.BatchEntries.Count(); ++i)
        reply.BatchResponses.Add(
            Failure(Corvane::Backend::ServicesErrorCodes::SLOTS_SPIN_USING_MULTIPLE_DEVICE, "That comes too late").json);
}

// Returns a Call for the player whom this batch has created, as even the first reply to him needs the slices of all features. If it has
// created none, the Call has no player.
Call NewcomerOf(BackendCore& core, const BaseBatchResponse& reply) {
    for (const std::string& answer : reply.BatchResponses)
        if (const JsonValue made = JsonValue::Parse(answer); !made["PlayerTO"].IsNull())
            return Call(core, core.Store().Find(made["PlayerTO"]["PlayerId"].AsText()));
    return Call(core);
}

// Adds what the features tell the player, and stores the batch if it has entries that weren't answered before. A repeated batch gets the
// same news again, and a failed one gets none.
void AddSlices(Call& call, AnsweredBatch batch, bool isNew, BaseBatchResponse& reply) {
    if (isNew && batch.news.IsNull() && reply.IsSuccessful()) {
        OtherMembers news;
        RunHooks(call, &NewsHook::fill, news);
        batch.news = std::move(news.members);
    }
    if (isNew) AnsweredBatches(call.Player()).Keep(batch);
    RunHooks(call, &BatchReplyHook::fill, reply);
    if (!reply.IsSuccessful()) return;
    for (const JsonValue::Member& member : batch.news.Members()) reply.Slices.members.Set(member.key, member.value);
}

BaseBatchResponse ExecuteBatch(BackendCore& core, const RouteRequest& request, const std::string& batch) {
    const FormFields& query = request.query;
    BaseBatchResponse reply;
    reply.ServerTimestamp = core.Clock().Now();
    Faults& faults = core.Faults();
    if (const auto fault = faults.Take({Fault::Kind::Code}, {}, true)) {
        reply.ResultCode = fault->code;
        if (fault->code == Codes::MAINTENANCE)
            reply.MaintenanceEstimatedEndTime = DateTime::FromUnixMilliseconds(reply.ServerTimestamp).AddHours(1).ToString("u");
        return reply;
    }

    const auto unlessHeld = [&](const std::string& required, const char* key) {
        return query.Contains(key) && query[key] == required ? "" : required;
    };
    reply.RequiredGameConfigVersion = unlessHeld(faults.requiredConfigVersion, "gcv");
    reply.RequiredLocalizationVersion = unlessHeld(faults.requiredLocalizationVersion, "lv");
    if (!reply.RequiredGameConfigVersion.empty() || !reply.RequiredLocalizationVersion.empty()) return reply;

    std::optional<Call> call = Identify(core, query);
    if (!call) {
        reply.ResultCode = Codes::NOT_AUTHORIZED;
        reply.ErrorMsg = "Wrong player or secret";
        return reply;
    }

    reply.BatchEntries = Text::Split(batch, Pelmont::BatchDelimiter);
    const std::string requestId = HeaderOf(request.http, Pelmont::RequestIdHeader);
    const BatchMark mark{requestId.empty() ? "" : DigestOf(requestId), reply.BatchEntries.Select(DigestOf)};
    if (call->HasPlayer() && (!AcceptLaunch(call->Player(), request.http) || AnsweredBatches(call->Player()).HasForgotten(mark))) {
        RefuseStraggler(reply);
        return reply;
    }
    const AnsweredBatch earlier = call->HasPlayer() ? AnsweredBatches(call->Player()).Find(mark) : AnsweredBatch();
    AnsweredBatch latest = RunEntries(*call, mark, earlier, reply);
    if (!call->HasPlayer()) call.emplace(NewcomerOf(core, reply));
    if (call->HasPlayer()) {
        core.SetLatestPlayerId(call->Player().Id());
        AddSlices(*call, std::move(latest), earlier.entries.Count() < mark.entries.Count(), reply);
    }
    if (faults.Take({Fault::Kind::Echo}, batch, true)) reply.BatchEntries.Last() += "/changed";
    return reply;
}

const Route batchRoute("POST", "/gateway/batchExecutor/executeBatch", [](BackendCore& core, const RouteRequest& request) -> HostReply {
    const FormFields form = Url::DecodeForm(request.http.body);
    if (!form.Contains("batch") || form["batch"].empty()) return {.status = 400};
    if (Text::Split(form["batch"], Pelmont::BatchDelimiter).Count() > MostBatchEntries) return {.status = 413};
    return {.body = ToJson(ExecuteBatch(core, request, form["batch"]))};
});

// Runs a single method that the client calls outside a batch. The call has a player only if the query names one.
const Route directRoute("POST", "/gateway/", [](BackendCore& core, const RouteRequest& request) -> HostReply {
    std::optional<Call> call = Identify(core, request.query);
    return {.body = (call ? Run(*call, request.path) : Failure(Codes::NOT_AUTHORIZED, "Wrong player or secret")).json};
});

}
}
