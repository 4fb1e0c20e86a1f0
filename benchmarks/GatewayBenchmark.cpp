#include "backend/ServiceMethod.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestBackend.h"
#include "tests/support/TestGateway.h"
#include <benchmark/benchmark.h>

namespace Com::Velquor::Pelmont {
namespace {

// A request, a reply and a session of about the size that a spin has.
struct Turn {
    std::string machine;
    std::int64_t token = 0;
    FIELDS(Turn, void, machine, token)
};
struct TurnResponse : BaseServiceResponse {
    std::int64_t token = 0;
    List<int> stops = {12, 40, 7, 33, 21};
    List<std::string> wins = {"pay_cherry_3/line_04", "pay_bell_4/line_11", "pay_seven_3/line_19"};
    std::string face = std::string(400, 's');
    FIELDS(TurnResponse, BaseServiceResponse, token, stops, wins, face)
};

Ptr<TurnResponse> Play(Server::Call& call, const Turn& turn) {
    const Ptr<TurnResponse> session = call.Player().Get<TurnResponse>(turn.machine);
    session->token = turn.token + 1;
    return session;
}

// Asks the backend once and gives that answer ever after, so that only the client's work is measured.
struct Parrot : Object, IHost {
    HostReply OnRequest(const HttpRequest& request) override { return reply ? *reply : reply.emplace(backend.Core().OnRequest(request)); }
    bool AcceptsSocket(const std::string&) override { return false; }
    void OnSocketOpened(Ptr<ISocketPeer>, const std::string&) override {}
    void OnSocketMessage(ISocketPeer&, const std::string&, bool) override {}
    void OnSocketClosed(ISocketPeer&) override {}
    void OnTick() override {}

    TestBackend backend;
    std::optional<HostReply> reply;
};

struct Client : FrameworkTest {
    void TestBody() override {}
    void OnAnswer() { ++answers; }
    std::int64_t answers = 0;
};

// Measures five services from their creation to their callbacks, including the frames that the gateway waits before it sends them.
void Batch5(benchmark::State& state) {
    const Server::ServiceMethod play("turns/play", Play);
    Client client;
    Parrot parrot;
    InProcess::Mount("parrot.test", &parrot);
    const auto gateway = Create<TestGateway>("http://parrot.test/gateway/");
    GameEngine::SetGateway(gateway);

    for (auto _ : state) {
        for (int i = 0; i < 5; ++i)
            gateway->InvokeService(Create<BaseRemoteService<TurnResponse>>("turns", "play", ServiceFields::WithPlayer({"ScorchPepper", i}),
                                                                           RemoteServiceCallback(&client, &Client::OnAnswer)));
        if (!client.StepUntil([&] { return gateway->IsIdle(); })) break;
    }
    if (client.answers != 5 * state.iterations()) state.SkipWithError("Not every service was answered");
}
BENCHMARK(Batch5)->Name("Gateway/batch5")->Unit(benchmark::kMicrosecond);

// Measures the backend's work for one batch that changes a player, including the commit to the store's file.
void StoredBatch(benchmark::State& state) {
    const Server::ServiceMethod play("turns/play", Play, Server::RunsOnce);
    const Files::TemporaryFolder data;
    const TestBackend backend({}, data.Path());
    HttpRequest request{"POST", "/gateway/batchExecutor/executeBatch?playerId=p1&secret=42"};

    for (std::int64_t token = 0; auto _ : state) {
        request.body = "batch=turns/play/p1/1/ScorchPepper/" + std::to_string(++token);
        if (!Text::Contains(backend.Core().OnRequest(request).body, "line_19")) state.SkipWithError("The batch failed");
    }
}
BENCHMARK(StoredBatch)->Name("Backend/storedBatch")->Unit(benchmark::kMicrosecond)->UseRealTime();

}
}
