#include "game/data/gateway/BackendService.h"

#include "backend/ServiceMethod.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "framework/ui/screens/IUIManager.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct Greeting {
    std::string name;
    int code = 0;

    FIELDS(Greeting, void, name, code)
};

const Server::ServiceMethod greet(
    "doorService/greet", +[](Server::Call&, const Greeting& request) {
        BaseServiceResponse reply;
        reply.ResultCode = request.code;
        reply.CustomParam = "Hello " + request.name;
        return reply;
    });

constexpr BackendService<BaseServiceResponse, SecretField, int> GreetService{"doorService", "greet"};

struct Visitor : Object {
    Routine Greet(std::string name, int code, CallOptions options = {}) {
        auto greeting = GreetService(name, code, options);
        co_await greeting;
        heard.Add(greeting ? greeting->CustomParam : ToText(greeting.ResultCode()));
    }

    List<std::string> heard;
};

struct BackendServiceTest : GameTest {
    static bool IsSpinning() { return GameEngine::UIManager()->HasBlockerSpinner(); }
    static int Popups() { return Scene::Root().GetAllInChildren<BaseModalPopupView>().Count(); }

    Ptr<Visitor> visitor = Create<Visitor>();
};

TEST_F(BackendServiceTest, ARoutineGoesOnInItsRepliesTurn) {
    Velquor::Start(visitor->Greet("a/b", 0));
    GameEngine::Gateway()->InvokeService(Create<BaseRemoteService<BaseServiceResponse>>(
        "doorService", "greet", ServiceFields::WithPlayer({"c", 0}), RemoteServiceCallback{this, [this] { visitor->heard.Add("later"); }}));
    EXPECT_TRUE(IsSpinning());
    StepSeconds(2);
    EXPECT_THAT(visitor->heard, testing::ElementsAre("Hello a/b", "later"));
    EXPECT_FALSE(IsSpinning());
}

TEST_F(BackendServiceTest, EveryFailureEndsWaitAndSpinnerWithAtMostOnePopup) {
    const struct {
        int code, expectedError;
        const char *command, *heard;
        int popups;
    } cases[] = {
        {1, 0, "heal", "1", 1}, {50001, 0, "heal", "50001", 1}, {50001, 50001, "heal", "50001", 0}, {0, 0, "fail http greet 9", "-1", 1}};
    for (const auto& [code, expectedError, command, heard, popups] : cases) {
        SCOPED_TRACE(Format("{0} {1} {2}", code, expectedError, command));
        Restart();
        backend.Command(command);
        Velquor::Start(visitor->Greet("hush", code, {.expectedError = expectedError}));
        StepSeconds(15);
        EXPECT_THAT(std::exchange(visitor->heard, {}), testing::ElementsAre(heard));
        EXPECT_FALSE(IsSpinning());
        EXPECT_EQ(Popups(), popups);
        EXPECT_THAT(Errors(), testing::Each(testing::Not(testing::HasSubstr("hush"))));
        ForgetErrors();
    }
}

TEST_F(BackendServiceTest, TheSpinnerGoesWithTheLastOfThoseWhoWait) {
    Latch::Hold other = GameEngine::UIManager()->HoldBlockerSpinner();
    backend.Command("delay 5000");
    Velquor::Start(visitor->Greet("a", 0));
    other = nullptr;
    Step(2);
    EXPECT_TRUE(IsSpinning());
    visitor = nullptr;
    Step(2);
    EXPECT_FALSE(IsSpinning());
}

}
}
