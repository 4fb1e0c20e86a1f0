/*
 * Drives a gateway, which gathers service calls into batches and posts them, against a test
 * backend that can be told to fail, delay or lose its answers. The tests queue calls with Send or
 * SendNod, step frames until enough requests have arrived or the gateway rests, and then read
 * `heard`, where the callbacks of Send leave their results. The backend appends words to a diary
 * and returns the whole of it, so a lost, repeated or reordered call shows in the text. A fault
 * has to be ordered before the request that it should hit arrives.
 */
#include "backend/ServiceMethod.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/net/Http.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestBackend.h"
#include "tests/support/TestGateway.h"

// A weak symbol is null when no sanitizer is linked, so its address has to be tested before it is
// called.
extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

namespace Com::Velquor::Pelmont {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Diary {
    std::string text;
    FIELDS(Diary, void, text)
};
struct SignedDiary : Diary {
    std::string author;
    FIELDS(SignedDiary, Diary, author)
};
struct DiaryResponse : BaseServiceResponse {
    Ptr<Diary> diary;
    FIELDS(DiaryResponse, BaseServiceResponse, diary)
};

// Replies with the diary as it stands after this call. Sending a and then b gives "a" and "ab"; if
// a ran twice, the second reply would be "aab".
DiaryResponse Write(Server::Call& call, const Diary& words) {
    DiaryResponse reply;
    reply.diary = call.Player().Get<Diary>();
    reply.diary->text += words.text;
    return reply;
}
BaseServiceResponse Nod(Server::Call&) { return {}; }

struct WriteService : BaseRemoteService<DiaryResponse> {
    WriteService(ServiceField words, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : BaseRemoteService("diary", "write", ServiceFields::WithPlayer({words}), onSuccess, onFail) {}
};

struct GatewayAnalytics : Object, IGatewayAnalytics {
    void Destroy() override {}
    std::optional<std::string> GetAdvertisingId() const override { return "ad-1"; }
    void LogBatchError(const std::string& url, const std::string& batch, std::int64_t code) override {
        events.Add(Format("{0} {1} {2}", url, batch, code));
    }
    void LogServiceMethodResponseTime(const std::string& method, std::int64_t ms, std::int64_t) override {
        events.Add(Format("{0} {1}", method, ms));
    }
    List<std::string> events;
};

// Stands in for the player's state and remembers just whether a sync was asked for, which a
// suspended gateway has to do.
struct SyncRequests : Object, IPlayerStateManager {
    void RequestStateSyncOnNextStartup() override { isRequested = true; }
    bool IsStateSyncWithServerRequired() const override { return isRequested; }
    void Destroy() override {}
    bool Init(const std::string&) override { return true; }
    void CommitState(bool) override {}
    void SuspendAllCommits() override {}
    void ClearAllControllersData() override {}
    IPlayerStateController* FindController(TypeKey) const override { return nullptr; }
    IPlayerStateController* FindOwner(TypeKey) const override { return nullptr; }
    bool isRequested = false;
};

class BaseGatewayTest : public FrameworkTest {
protected:
    BaseGatewayTest() { GameEngine::SetGateway(gateway); }

    // Writes words into the diary on the backend. Its reply, which has the whole diary, or the failure is added to `heard`.
    void Send(ServiceField words) {
        gateway->InvokeService(Create<WriteService>(words, RemoteServiceCallback(this, &BaseGatewayTest::OnWritten),
                                                    RemoteServiceCallback(this, &BaseGatewayTest::OnFailed)));
    }
    void SendNod() { gateway->InvokeService(Create<BaseRemoteService<BaseServiceResponse>>("diary", "nod", ServiceFields())); }
    void OnWritten(Ptr<IRemoteService> service) { heard.Add(ResponseOf<DiaryResponse>(service)->diary->text); }
    // A service can fail with a response that carries a result code, or with none at all if
    // nothing readable came back.
    void OnFailed(Ptr<IRemoteService> service) {
        heard.Add(service->Response() ? Format("code {0}", service->Response()->ResultCode) : "no reply");
    }

    // Suspension ends the wait too, so tests of lasting failures can use it. A test that cares
    // which of the two happened has to check IsSuspended itself.
    void Settle() {
        EXPECT_TRUE(StepUntil([&] { return gateway->IsIdle() || gateway->IsSuspended(); }, 200));
    }
    // The number counts all requests the backend has noted so far, not those since this call. The
    // result is the count of frames stepped here, 0 if they had already arrived.
    int FramesUntilRequest(int number) {
        const std::int64_t start = Clock::Frame();
        EXPECT_TRUE(StepUntil([&] { return backend.Requests().Count() >= number; }));
        return int(Clock::Frame() - start);
    }

    // Switches off quests and raids, which would read their tables with every batch. The configuration of this backend is empty.
    void SetUp() override { backend.Command("quest off"), backend.Command("raid off"); }

    // The order of these members matters: the gateway takes its address from the backend, so the
    // backend has to be built first, and the methods are built before the backend and outlive it.
    const Server::ServiceMethod methods[2] = {{"diary/write", Write, Server::RunsOnce}, {"diary/nod", Nod}};
    TestBackend backend{TemporaryFolder(), TemporaryFolder() + "/backend"};
    Ptr<TestGateway> gateway = Create<TestGateway>(backend.Core().GatewayUrl());
    List<std::string> heard;
};

TEST_F(BaseGatewayTest, ThreeServicesLeaveInOnePostAndALaterOneWaitsItsTurn) {
    for (const char* words : {"a", "b/&&& ", "c"}) Send(words);
    Step();
    // Queued a frame after the others, so it misses their batch and travels in the second one.
    Send("d");
    FramesUntilRequest(1);

    // A slash separates the fields of a batch, so the words "b/&&& " come back whole only if they
    // were escaped on the way.
    EXPECT_THAT(heard, ElementsAre("a", "ab/&&& ", "ab/&&& c"));
    EXPECT_EQ(backend.Requests()[0].url,
              "/gateway/batchExecutor/executeBatch?playerId=p%201&secret=4242&gv=9.6.0&lv=1.2&gcv=9.6.0.1&platform=Android&idfa=");
    EXPECT_EQ(FramesUntilRequest(2), 3 + 1); // three frames between two batches, and one on the way to the backend
    EXPECT_THAT(backend.Batches()[1], ElementsAre("diary/write/p%201/9.6.0.1/d"));
}

TEST_F(BaseGatewayTest, FieldsAreEscapedOnceAndAnEmptyFirstOneVanishes) {
    EXPECT_EQ(ServiceUtils::PrepFields(true, true, {}), "p%201/9.6.0.1");
    // The leading empty text leaves no trace, while the later one stays as the gap between two
    // slashes. An empty optional becomes null, and the number needs more than 32 bits.
    EXPECT_EQ(ServiceUtils::PrepFields(false, false, {"", true, "", std::optional<std::string>(), -5'000'000'000, "a b/%"}),
              "true//null/-5000000000/a%20b%2f%25");
}

TEST_F(BaseGatewayTest, ResendsWithGrowingWaitsThenSuspends) {
    GameEngine::RegisterService<IPlayerStateManager>(Create<SyncRequests>());
    // Four failures use up the first try and its three retries.
    backend.Command("fail http 4");
    Send("a");
    FramesUntilRequest(1);
    // The wait grows by 30 frames with each retry, on top of the usual gap between batches: 34, 64
    // and 94 frames.
    for (const int retry : {1, 2, 3}) EXPECT_EQ(FramesUntilRequest(retry + 1), 30 * retry + 3 + 1);

    // Queued when the last retry has just gone out. The request count stays at 4, so this one
    // never leaves.
    Send("b");
    StepSeconds(20);
    EXPECT_TRUE(gateway->IsSuspended());
    EXPECT_EQ(backend.Requests().Count(), 4);
    EXPECT_TRUE(GameEngine::GetService<IPlayerStateManager>()->IsStateSyncWithServerRequired());
    ExpectError("Failed to execute service batch", 4);
    ExpectError("Retrying execution", 3);
    ExpectError("all retries failed", 1);
}

TEST_F(BaseGatewayTest, WhatOnePlayerAskedForIsNotSentAgainByAnother) {
    backend.Command("fail silence 1");
    Send("a");
    FramesUntilRequest(1);
    // The player changes between the failed try and its retry. Sending the batch again would write
    // into the diary under the wrong player, so the gateway has to suspend with a single request
    // made.
    gateway->player = "p 2";
    Settle();
    EXPECT_TRUE(gateway->IsSuspended());
    EXPECT_EQ(backend.Requests().Count(), 1);
    ExpectError("Failed to execute service batch", 1);
    ExpectError("all retries failed", 1);
}

TEST_F(BaseGatewayTest, WhateverBecomesOfAnAnswerEachServiceRunsAndIsHeardOnce) {
    std::string diary;
    for (const char* fault : {"http", "silence", "lose", "cut", "damage", "echo", "42"}) {
        SCOPED_TRACE(fault);
        // Three faults are as many as the retries can bridge; a fourth in a row would suspend the
        // gateway, as the test of growing waits shows.
        backend.Command(Format("fail {0} 3", fault));
        for (const char* words : {"a", "b"}) Send(words);
        // After six frames the first batch is in trouble, so the third call has to queue behind it
        // and still be answered last.
        Step(6);
        Send(fault);
        Settle();

        // The diary lives on through the loop. After the round of "http" it holds "abhttp", so the
        // next round has to hear "abhttpa", "abhttpab" and "abhttpabsilence". A retry that ran a
        // call again would double its letters.
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(diary + "a", diary + "ab", diary + "ab" + fault));
        diary = diary + "ab" + fault;
        ExpectError("Retrying execution", 3);
        ForgetErrors();
    }
}

TEST_F(BaseGatewayTest, ABackendKilledBeforeItAnswersLosesAndRepeatsNothing) {
    // Holds the answer back long enough for the kill to come first.
    backend.Command("delay 1000");
    for (const char* words : {"a", "b", "c"}) Send(words);
    FramesUntilRequest(1);
    backend.Kill();
    Send("d");
    StepSeconds(2);
    backend.Start();
    Settle();

    EXPECT_THAT(heard, ElementsAre("a", "ab", "abc", "abcd"));
    EXPECT_FALSE(gateway->IsSuspended());
    // Two failures are expected: the answer that the kill cut off, and one try while the backend
    // was down.
    ExpectError("Failed to execute service batch", 2);
    ExpectError("Retrying execution", 2);
}

TEST_F(BaseGatewayTest, HalfAMinuteWithoutANetworkIsBridgedThoughEachTryFailsAtOnce) {
    backend.Kill();
    Send("a");
    StepSeconds(25);
    backend.Start();
    Settle();
    EXPECT_THAT(heard, ElementsAre("a"));

    backend.Kill();
    Send("b");
    // The limit without a network lies between 29 seconds, when the gateway still tries, and 35,
    // when it has given up.
    StepSeconds(29);
    EXPECT_FALSE(gateway->IsSuspended());
    StepSeconds(6);
    EXPECT_TRUE(gateway->IsSuspended());
    ForgetErrors();
}

TEST_F(BaseGatewayTest, AFailedEntrySuspendsAndLetsTheLaterCallbacksGo) {
    backend.Command("fail 2005 /bad");
    // Used for success and failure alike, so it can tell that neither callback was called and that
    // both have been let go.
    Answer<> last;
    Send("a");
    Send("bad");
    gateway->InvokeService(Create<WriteService>("c", last, last));
    Settle();

    // The call before the failed one is answered as usual, and the failed one reports its own
    // code.
    EXPECT_THAT(heard, ElementsAre("a", "code 2005"));
    EXPECT_TRUE(last.IsOver() && !last.HasCome());
    EXPECT_TRUE(gateway->IsSuspended());
    ExpectError("A service in the batch returned an error [Forced failure]", 1);
}

TEST_F(BaseGatewayTest, BehindAServiceThatRecoversAllAreAnsweredInTheirOrder) {
    // Recovery succeeds here, so unlike in the test above the error must not suspend the gateway.
    struct Recovering : WriteService {
        using WriteService::WriteService;
        bool IsRecoverable() const override { return true; }
        bool AttemptRecovery() override { return true; }
    };
    backend.Command("fail 7 /bad 2");
    // Its callbacks are empty, so whatever is heard comes from the four ordinary calls.
    const auto sendBad = [&] { gateway->InvokeService(Create<Recovering>("bad", RemoteServiceCallback(), RemoteServiceCallback())); };
    Send("a");
    sendBad();
    Send("b");
    sendBad();
    Send("c");
    FramesUntilRequest(1);
    Send("d");
    Settle();

    EXPECT_THAT(heard, ElementsAre("a", "ab", "abc", "abcd"));
    EXPECT_EQ(backend.Batches().Count(), 3);
    ExpectError("returned an error", 2);
}

TEST_F(BaseGatewayTest, ARequiredVersionCancelsTheReplyAndHoldsTheGateway) {
    Files::Write(TemporaryFolder() + "/cdn/ClientConfigs/game_config_9_6_0_2.bytes", "");
    backend.Command("require config 9.6.0.2");
    Send("a");
    FramesUntilRequest(1);
    Send("b");
    Step(20);

    EXPECT_THAT(config->requiredVersions, ElementsAre("9.6.0.2|"));
    // The reply to a names a newer configuration, so neither of its callbacks runs, and b stays in
    // the queue.
    EXPECT_TRUE(heard.IsEmpty());
    EXPECT_EQ(backend.Batches().Count(), 1);
}

TEST_F(BaseGatewayTest, SecretsReachNeitherLogNorAnalytics) {
    const auto analytics = Create<GatewayAnalytics>();
    GameEngine::RegisterService<IGatewayAnalytics>(analytics);
    backend.Command("fail http");
    backend.Command("fail damage");
    // The diary hears the real word, so the secret does reach the backend; it is masked just in
    // what is logged.
    Send(ServiceField::Secret("hush"));
    Settle();

    EXPECT_THAT(heard, ElementsAre("hush"));
    // The first event belongs to the "http" fault and reads as address, batch and code. Both the
    // player's secret in the address and the secret field in the batch have become ***.
    EXPECT_THAT(analytics->events[0], testing::AllOf(HasSubstr("secret=***&"), HasSubstr("idfa=ad-1 diary/write/p%201/9.6.0.1/*** 500")));
    EXPECT_FALSE(WasLogged("hush") || WasLogged("4242"));
    ForgetErrors();
}

TEST_F(BaseGatewayTest, SamplesResponseTimesAndFollowsTheServersClock) {
    const auto analytics = Create<GatewayAnalytics>();
    GameEngine::RegisterService<IGatewayAnalytics>(analytics);
    SetSetting("AllowServerTimeOffset", "true");
    backend.Command("clock +2h");
    // A rate of 0 samples no call and a rate of 1 samples each, so just the second round leaves an
    // event.
    for (const char* rate : {"0", "1"}) {
        SetSetting("AnalyticsServiceRequestSampleRate", rate);
        Send(rate);
        Settle();
        Step(3);
    }

    EXPECT_THAT(analytics->events, ElementsAre(testing::StartsWith("write ")));
    EXPECT_NEAR((ServerTime::UtcNow() - DateTime::UtcNow()).TotalHours(), 2, 0.001);
}

TEST_F(BaseGatewayTest, AReplyThatThePhoneSleptThroughDoesNotSetTheClock) {
    SetSetting("AllowServerTimeOffset", "true");
    WallClock::Set(DateTime::UtcNow());
    backend.Command("clock +2h");
    Send("a");
    Settle();

    backend.Command("delay 1000");
    Send("b");
    FramesUntilRequest(2);
    // The wall clock jumps while the answer is under way. The tolerance below is 0.01 hours, or 36
    // seconds, so none of these 40 minutes may leak into the offset that the first reply set.
    WallClock::Advance(TimeSpan::FromMinutes(40));
    Settle();
    EXPECT_EQ(heard.Count(), 2);
    EXPECT_NEAR(ServerTime::ServerOffsetTimespan().TotalHours(), 2, 0.01);
}

TEST_F(BaseGatewayTest, AReplyIsReadAsTheTypeChosenAtRunTimeOrFails) {
    // The response declares a plain Diary, and Use has it read as a SignedDiary instead. The cast
    // below is valid only because of that.
    const auto signedOne = Create<BaseRemoteService<DiaryResponse>>("a", "b", ServiceFields(), RemoteServiceCallback(),
                                                                    RemoteServiceCallback(), Use<Diary, SignedDiary>());
    signedOne->ProcessResponse(R"({"diary":{"author":"me"}})");
    EXPECT_EQ(static_cast<SignedDiary&>(*signedOne->TypedResponse()->diary).author, "me");

    // The first text is no JSON, and the second is JSON without an object. Both have to end in the
    // failure callback with no response, though just one error is logged.
    for (const char* text : {"<html>", "null"})
        Create<WriteService>("a", RemoteServiceCallback(),
                             RemoteServiceCallback(this, [this](Ptr<IRemoteService> failed) { OnFailed(failed); }))
            ->ProcessResponse(text);
    EXPECT_THAT(heard, ElementsAre("no reply", "no reply"));
    ExpectError("DiaryResponse].", 1);
}

TEST_F(BaseGatewayTest, ADestroyedGatewayHearsNoAnswer) {
    Send("a");
    Step();
    // The request has already left, as the count below shows, so it is the answer that finds
    // nobody.
    gateway->Destroy();
    Step(10);

    EXPECT_EQ(backend.Requests().Count(), 1);
    EXPECT_TRUE(heard.IsEmpty());
}

TEST_F(BaseGatewayTest, AnAnswerFromBeforeAReloadReachesNobody) {
    backend.Command("delay 500");
    Send("a");
    FramesUntilRequest(1);
    // Reloads while the answer is held back. It must neither be delivered nor cause the request to
    // be sent again.
    GameEngine::Reload();
    StepSeconds(5);

    EXPECT_EQ(backend.Requests().Count(), 1);
    EXPECT_TRUE(heard.IsEmpty());
}

TEST_F(BaseGatewayTest, UnbatchedServicesGoOneByOneAndAreNeverResent) {
    // The false turns batching off. The new gateway also has to replace the one that the
    // constructor has set.
    GameEngine::SetGateway(gateway = Create<TestGateway>(backend.Core().GatewayUrl(), false));
    backend.Command("fail http write");
    SendNod();
    SendNod();
    Send("a");
    EXPECT_EQ(FramesUntilRequest(1), 1);
    EXPECT_EQ(FramesUntilRequest(2), 3 + 1);
    Settle();
    // Queued after the write has failed. The count stays at 3, two nods and the write, so this nod
    // does not leave.
    SendNod();
    StepSeconds(5);

    EXPECT_EQ(backend.Requests().Count(), 3);
    EXPECT_THAT(heard, ElementsAre("no reply"));
    ExpectError("Failed to execute service [", 1);
}

TEST_F(BaseGatewayTest, TenThousandBatchesLeaveNothingBehind) {
    const auto play = [&](int batches) {
        for (int i = 0; i < batches; ++i) {
            SendNod();
            // Empty words keep the diary, and with it each reply, from growing.
            Send("");
            Settle();
            // The test's own records have to go as well, or they would count as memory left
            // behind.
            backend.ForgetRequests();
            heard.Clear();
        }
        return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0;
    };
    // The first batches fill whatever is allocated once and kept, so that just lasting growth is
    // measured. Without a sanitizer both sides use 0 and the comparison says nothing.
    const std::size_t warm = play(200);
    EXPECT_LT(play(10'000), warm + 10'000); // less than a byte for each batch
    EXPECT_EQ(Http::PendingCount(), 0);
}

}
}
