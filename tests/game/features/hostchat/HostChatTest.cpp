#include "engine/platform/Device.h"
#include "game/features/vip/VIPContract.h"
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct HostChatTest : StoreTest {
    static void OpenChat() {
        Press("settingsButton");
        Press("inGameHostButton");
        Play("wait for sendButton");
    }
    static void Write(std::string_view text) { Play(Format("tap input \n type {0} \n tap sendButton", text)); }
    static int Unread() { return GameEngine::GetService<IInGameHostManager>()->UnreadMessageCount(); }
    static bool IsGameRunning() {
        StepSeconds(0.5);
        return Clock::TimeScale() == 1 && !GameEngine::IsPortrait() && !GameEngine::UIManager()->HasBlockerSpinner();
    }

    void SetUp() override { Start(); }
};

TEST_F(HostChatTest, ANewVipIsGreetedAndChatsUprightWhileTheGameStandsStill) {
    EXPECT_FALSE(GameEngine::GetService<IInGameHostManager>()->HasValidUserData());
    Arrange({"vip 1"});
    Play("expect settingsButton/label 1");

    OpenChat();
    EXPECT_TRUE(GameEngine::IsPortrait());
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_EQ(Unread(), 0);
    Write("<s>Hello");
    Play("expect hostChatOwnMessage/text <s>Hello \n wait 3s");
    EXPECT_EQ(ScriptPlayer::FindShown("conversation/content")->ChildCount(), 3);

    Write("I bought a pack, and the coins never came!");
    StepSeconds(3);
    EXPECT_EQ(ScriptPlayer::FindShown("conversation/content")->Children().Last()->GetInChildren<Label>()->Text(),
              Localized("HostChatOnPurchase"));

    Write("Bye");
    Tap("StandInChatView/closeButton");
    EXPECT_TRUE(IsGameRunning());
    Play("wait for inGameHostButton \n wait 2s \n expect inGameHostUnreadMessagesContainer/label 1");

    Restart();
    EXPECT_EQ(Unread(), 0) << "the greeting has been read";
}

TEST_F(HostChatTest, TheBlackjackTableLiesAsBeforeWhenItCloses) {
    Arrange({"vip 1"});
    Play("sit \n wait idle");
    OpenChat();
    Tap("StandInChatView/closeButton");
    EXPECT_TRUE(IsGameRunning());
}

TEST_F(HostChatTest, ComingBackToTheGameOrAReloadEndsTheChat) {
    Arrange({"vip 1"});
    OpenChat();
    Device::SetPaused(true), Step();
    EXPECT_TRUE(IsShown("StandInChatView"));
    Device::SetPaused(false), StepSeconds(1);
    EXPECT_TRUE(IsGameRunning());
    EXPECT_FALSE(IsShown("StandInChatView"));

    Press("inGameHostButton");
    Play("wait for sendButton");
    GameEngine::Reload();
    Step(2), AwaitStart();
    EXPECT_TRUE(IsGameRunning());
}

}
}
