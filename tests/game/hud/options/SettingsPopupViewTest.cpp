#include "game/hud/options/SettingsPopupView.h"

#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/services/haptics/HapticsManager.h"
#include "game/features/social/SocialContract.h"
#include "game/features/vip/VIPContract.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "tests/game/profile/FakeSocialLogin.h"
#include "tests/support/GameTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using enum AudioChannelTypeEnum;

class SettingsPopupTest : public GameTest {
protected:
    static void Open() { Play("wait for settingsButton \n tap settingsButton \n wait 1s"); }
    static void Close() { Tap("settingsView/closeButton"); }
    static bool IsAlive(std::string_view path) { return CanTap(path) && IsOn(path); }
    static Ref<Slider> SliderOf(const std::string& row) { return ScriptPlayer::FindShown(row + "/slider")->Get<Slider>(); }
    static bool IsSwitchedOn(const std::string& row) { return ScriptPlayer::FindShown(row + "/toggle")->Get<Toggle>()->IsOn(); }
    static float Volume(AudioChannelTypeEnum channel) { return GameEngine::AudioManager()->GetChannelVolume(channel); }
};

TEST_F(SettingsPopupTest, VolumesAndSwitchesOutlastARestart) {
    Open();
    Play("drag sound/slider -60 0 \n tap music/toggle");
    const float chosen = SliderOf("sound")->Value();
    ASSERT_LT(chosen, -10);

    Restart();
    for (const AudioChannelTypeEnum channel : {SFX, GamePlay, Narration, UI}) EXPECT_FLOAT_EQ(Volume(channel), chosen);
    EXPECT_EQ(Volume(Music), -80);
    EXPECT_EQ(Volume(Ambience), 0);
    Open();
    EXPECT_FLOAT_EQ(SliderOf("sound")->Value(), chosen);
    EXPECT_FALSE(IsSwitchedOn("music"));
    EXPECT_TRUE(IsSwitchedOn("sound"));
}

TEST_F(SettingsPopupTest, TheBottomOfASliderIsSilence) {
    Open();
    for (const auto& [position, volume] : {std::pair(-30.f, -80.f), {-29.8f, -29.8f}, {-29.95f, -80.f}, {10.f, 10.f}}) {
        SliderOf("ambience")->SetValue(position);
        EXPECT_FLOAT_EQ(Volume(Ambience), volume);
    }
}

TEST_F(SettingsPopupTest, SwitchAndSliderNeverDisagree) {
    Open();
    SliderOf("music")->SetValue(-12);
    Tap("music/toggle");
    Close();
    Open();
    Tap("music/toggle");
    EXPECT_EQ(Volume(Music), -12) << "showing the muted channel must not save its silence";
    EXPECT_EQ(SliderOf("music")->Value(), -12);

    Tap("music/toggle");
    SliderOf("music")->SetValue(-5);
    EXPECT_TRUE(IsSwitchedOn("music"));
    Restart();
    EXPECT_EQ(Volume(Music), -5);

    Open();
    SliderOf("music")->SetValue(-30);
    Tap("music/toggle");
    Tap("music/toggle");
    EXPECT_EQ(Volume(Music), 0) << "a switch that he has just put on is heard";
    EXPECT_EQ(SliderOf("music")->Value(), 0);
}

TEST_F(SettingsPopupTest, TheHapticsSwitchSilencesAMachine) {
    const auto addMotor = [] { GameEngine::RegisterService<HapticsManager>(Create<HapticsManager>()); };
    const auto spin = "wait for spinButton \n tap spinButton \n wait idle";
    addMotor();
    Play("enter ScorchPepper \n wait machine \n backend next lose lose");
    Play(spin);
    const int felt = Device::HapticCount(Haptic::Light);
    EXPECT_GT(felt, 0);

    Open();
    Tap("haptics/toggle");
    Close();
    Play(spin);
    EXPECT_EQ(Device::HapticCount(Haptic::Light), felt);

    Restart();
    addMotor();
    Open();
    EXPECT_FALSE(IsSwitchedOn("haptics"));
}

TEST_F(SettingsPopupTest, WhatDoesNotExistIsHidden) {
    Open();
    for (const char* part : {"haptics", "account", "inGameHostButton"}) EXPECT_FALSE(IsShown(part)) << part;
}

TEST_F(SettingsPopupTest, TheCopiedIdComesBackAfterThreeSecondsOrOnClosing) {
    const std::string id = Stats()->PlayerId();
    Open();
    Play("tap copyPlayerIdButton \n wait 2800ms \n expect playerIdText Copied!");
    EXPECT_EQ(Device::Clipboard(), id);
    Play("wait 400ms \n expect playerIdText " + id);

    Tap("copyPlayerIdButton");
    Close();
    Open();
    Play("expect playerIdText " + id);
    EXPECT_TRUE(IsAlive("copyPlayerIdButton"));
}

TEST_F(SettingsPopupTest, TheSupportKnowsWhoAsks) {
    SetSetting("SupportQueryTypeRequestDeleteMyAccount", "Delete me");
    backend.Command("vip 4");
    Restart();
    Open();
    Play("tap helpButton \n tap deleteAccountButton");
    const std::string query = "?PID=" + Stats()->PlayerId() + "&PT=0";
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("https://corvane.example/support/vip" + query,
                                                                "https://corvane.example/support" + query + "&QT=Delete%20me"));
}

TEST_F(SettingsPopupTest, OnlyTheClosingOfAnOpenPopupIsReported) {
    const auto reports = [this] {
        StepSeconds(2);
        return Text::Split(Files::Read(DataFolder() + "/analytics.jsonl").value(), "music_vol").Count() - 1;
    };
    Open();
    EXPECT_EQ(reports(), 0);
    Close();
    const int afterOneClosing = reports();
    EXPECT_GT(afterOneClosing, 0);
    Scene::Root().GetInChildren<PlayerTopBarView>()->CloseSettings();
    EXPECT_EQ(reports(), afterOneClosing);
}

TEST_F(SettingsPopupTest, TheHostButtonCountsUnreadMessagesAndWaitsForItsChat) {
    struct Host : Object, IInGameHostManager {
        bool HasValidUserData() const override { return true; }
        int UnreadMessageCount() const override { return unread; }
        void ShowSupport(Delegate<void()> onClose) override { close = onClose; }
        void Destroy() override {}
        int unread = 0;
        Delegate<void()> close;
    };
    const auto host = Impersonate<Host, IInGameHostManager>();
    Open();
    EXPECT_FALSE(IsShown("inGameHostUnreadMessagesContainer"));
    host->unread = 12;
    GameEngine::DispatchEvent(IInGameHostManager::UnreadMessageUpdated);
    Play("expect inGameHostUnreadMessagesContainer/label 12 \n tap inGameHostButton");
    EXPECT_FALSE(IsAlive("inGameHostButton"));
    host->close();
    EXPECT_TRUE(IsAlive("inGameHostButton"));
}

TEST_F(SettingsPopupTest, EveryLoginThatFailsLeavesButtonAndCounterAlive) {
    const auto social = FakeSocialLogin::Register();
    const auto press = [](const std::string& button) { Play("wait 1s \n tap " + button + " \n wait 1s"); };
    const auto logIn = [&] { social->isLoggedIn = true, social->answerLogin(LoginResult::LoggedIn); };
    const std::function<void()> endings[] = {
        [&] { social->answerLogin(LoginResult::UserCancelled); },
        [&] { social->answerLogin(LoginResult::Error); },
        [&] { logIn(), press("secondaryButton"); },
        [&] { social->answerConflict(PlayerStatsTO()), press("FacebookConflictPopup/closeButton"); },
        [&] { logIn(), press("primaryButton"), social->answerLink(false, false, 0); },
    };
    Open();
    for (const auto& end : endings) {
        Tap("facebookButton");
        ASSERT_FALSE(CanTap("settingsView/closeButton"));
        end();
        StepSeconds(1);
        ASSERT_TRUE(IsAlive("facebookButton")) << &end - endings;
        EXPECT_TRUE(IsCoinCounterLive()) << &end - endings;
    }
    EXPECT_EQ(social->welcome, "");
}

TEST_F(SettingsPopupTest, WhileAGameRunsTheGreySignInSaysSo) {
    FakeSocialLogin::Register();
    Play("enter ScorchPepper \n wait idle \n tap spinButton");
    Open();
    EXPECT_FALSE(IsOn("facebookButton"));
    Tap("facebookButton");
    EXPECT_TRUE(TextOf("popupDescText").starts_with("Your game is still running."));
}

TEST_F(SettingsPopupTest, ALinkedAccountIsWelcomedAndShown) {
    const auto social = FakeSocialLogin::Register();
    Open();
    EXPECT_FALSE(IsShown("signedInText"));
    Play("expect profileDetailsText Sign in to keep your progress safe, and get 100K coins! \n tap facebookButton");
    social->isLoggedIn = true;
    social->answerLogin(LoginResult::LoggedIn);
    Play("wait 1s \n tap primaryButton \n wait 1s");
    Stats()->PlayerStatsTO()->CallSign = "Ada";
    Stats()->PlayerStatsTO()->AppleId = "device";
    Stats()->PlayerStatsTO()->EmailAddress = "ada@mail.test";
    social->answerLink(true, false, 500);
    Play("expect emailButton/label CHANGE E-MAIL");
    EXPECT_EQ(social->welcome, "500");
    EXPECT_TRUE(IsShown("playerPortrait"));
    EXPECT_TRUE(IsShown("signedInText")) << "a bare picture says nothing";
    EXPECT_FALSE(IsShown("facebookButton"));
}

}
}
