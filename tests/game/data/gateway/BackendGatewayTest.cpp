#include "game/data/gateway/BackendGateway.h"
#include "backend/ServiceMethod.h"
#include "engine/platform/Device.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/metadata/MetadataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/gateway/IPlayerIdentity.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

struct KnownPlayer : Object, IPlayerIdentity {
    void Destroy() override {}
    std::string PlayerId() const override { return "p1"; }
    std::int64_t PlayerSecret() const override { return 42; }
};

struct PopupRecorder : Object, IUIManager {
    Ref<IModalPopupView> ShowModalPopup(const std::string&, const ModalPopupOptions& options) override {
        shown.Add(options);
        return {};
    }
    void Destroy() override {}
    void HideUIScreen(Ref<IUIScreen>, bool) override {}
    void ShowUIScreen(const std::string&, UIReadyDelegate, UIFailureDelegate, bool) override {}
    void ShowUIScreen(const std::string&, Ref<SceneObject>, UIReadyDelegate, UIFailureDelegate, bool) override {}
    bool ShowBlockerSpinner(const std::string&, const std::string&) override { return false; }
    void HideBlockerSpinner() override {}
    Latch::Hold HoldBlockerSpinner(const std::string&) override { return {}; }
    bool HasBlockerSpinner() const override { return false; }

    List<ModalPopupOptions> shown;
};

class BackendGatewayTest : public FrameworkTest {
protected:
    BackendGatewayTest() {
        GameEngine::GameServicesManager()->UnregisterService<IUIManager>(true);
        GameEngine::RegisterService<IUIManager>(ui);
        GameEngine::RegisterService<IPlayerIdentity>(Create<KnownPlayer>());
        GameEngine::AddEventListener(BackendGatewayErrorHandler::OnBlockGameEvent, {this, [this] { ++blocks; }});
    }

    void Call(RemoteServiceCallback onFail = {}) {
        backend.ForgetRequests();
        GameEngine::SetGateway(gateway = Create<BackendGateway>(backend.Core().GatewayUrl()));
        gateway->InvokeService(Create<BaseRemoteService<BaseServiceResponse>>("metadataService", "requestMetadata", ServiceFields(),
                                                                              RemoteServiceCallback(), onFail));
        StepSeconds(10);
    }
    void Press(int button) {
        const ModalPopupOptions popup = ui->shown.Last();
        popup.resultCallback(button, popup.optionalParams);
    }

    TestBackend backend;
    Ptr<PopupRecorder> ui = Create<PopupRecorder>();
    Ptr<BackendGateway> gateway;
    int blocks = 0;
};

TEST_F(BackendGatewayTest, EachFatalFailureHasItsPopup) {
    struct Case {
        const char* fault;
        int sends;
        const char *title, *confirm;
        int supportButton;
        const char* supportCode;
    };
    const Case cases[] = {{"http 4", 4, "ConnectionErrorTitle", "RestartGame", 2, "1"},
                          {"42 4", 4, "ConnectionErrorTitle", "RestartGame", 2, "1"},
                          {"41", 1, "ConnectionErrorTitle", "RestartGame", 2, "1"},
                          {"13", 1, "ServerMaintanenceTitle", "RestartGame"},
                          {"40", 1, "UpdateRequiredTitle", "UpdateRequiredButton", 2, "40"},
                          {"210", 1, "PlayerNotFoundTitle", "ContactSupportButton", 1, "210"},
                          {"213", 1, "PlayerBannedTitle", "ContactSupportButton", 1, "213"},
                          {"213 metadata", 1, "PlayerBannedTitle", "ContactSupportButton", 1, "213"},
                          {"2005 metadata", 1, "MultipleDeviceDetectedTitle", "Okay"},
                          {"5003 metadata", 1, "FBAccountAlreadyLinkedTitle", "RestartGame", 2, "1"}};
    SetSetting("CustomerSupportURL", "https://support.example/");
    for (const Case& each : cases) {
        SCOPED_TRACE(each.fault);
        backend.Command(std::string("fail ") + each.fault);
        Call();

        ASSERT_EQ(ui->shown.Count(), 1);
        EXPECT_EQ(std::exchange(blocks, 0), 1);
        EXPECT_EQ(backend.Batches().Count(), each.sends);
        EXPECT_TRUE(gateway->IsSuspended());
        EXPECT_EQ(ui->shown[0].title, GameEngine::GetLocalizedString(each.title));
        EXPECT_EQ(ui->shown[0].confirmText, GameEngine::GetLocalizedString(each.confirm));
        EXPECT_EQ(ui->shown[0].cancelText.empty(), !each.supportButton);
        EXPECT_EQ(ui->shown[0].secondaryButtonClosePopup, each.supportButton != 2);
        if (each.supportButton) {
            Press(each.supportButton);
            EXPECT_THAT(Device::OpenedAddresses().Last(), EndsWith(std::string("?PID=p1&errorCode=") + each.supportCode));
        }
        ui->shown.Clear();
        ForgetErrors();
    }
}

TEST_F(BackendGatewayTest, StoreAndSoftErrorsLeaveTheGatewayAndItsResendsAlive) {
    for (const char* fault : {"403 metadata", "50001 metadata", "403 4"}) {
        backend.Command(std::string("fail ") + fault);
        Answer<> failed, answered;
        Call(failed);
        EXPECT_TRUE(failed.HasCome()) << fault;
        backend.Command("fail http 3");
        gateway->InvokeService(
            Create<BaseRemoteService<BaseServiceResponse>>("metadataService", "requestMetadata", ServiceFields(), answered));
        StepSeconds(10);

        EXPECT_TRUE(answered.HasCome()) << fault;
        EXPECT_TRUE(ui->shown.IsEmpty());
        ForgetErrors();
    }
}

TEST_F(BackendGatewayTest, MaintenanceTellsItsEndWhenThatCanBeRead) {
    SetText("ServerMaintanenceETA", "until {0:HH:mm}");
    const auto reply = Create<BaseBatchResponse>();
    reply->ResultCode = 13;
    for (const char* end : {"2026-03-01T10:30:00+02:00", "soon"}) {
        reply->MaintenanceEstimatedEndTime = end;
        BackendGatewayErrorHandler::ShowServiceErrorPopup(reply);
    }

    EXPECT_EQ(ui->shown[0].content, ui->shown[1].content + "\nuntil 08:30");
    ForgetErrors();
}

TEST_F(BackendGatewayTest, TheUpdateButtonOpensTheStoreAndQuits) {
    SetSetting("UpdateGameLinkAndroid", "https://store.example/corvane");
    backend.Command("fail 40");
    Call();
    Press(ModalPopupResultCode::PrimaryAction);
    Step();

    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre("https://store.example/corvane"));
    EXPECT_TRUE(Device::HasQuit());
    ForgetErrors();
}

TEST_F(BackendGatewayTest, SocialLoginIsOnUntilTheMetadataSaysOtherwise) {
    backend.Command("social off");
    Call();
    const auto metadata = Create<MetadataManager>();
    metadata->RefreshMetadata();
    EXPECT_TRUE(metadata->EnableSocialMediaLogin());
    StepSeconds(1);
    EXPECT_FALSE(metadata->EnableSocialMediaLogin());
}

}
}
