#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/pushnotifications/CorvanePushNotificationsManager.h"
#include "game/features/pushnotifications/PushNotificationsSettings.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Asks a player who has disabled notifications to allow them again.
class PushNotificationsPopupView : public BaseWindowView {
public:
    void Populate(Delegate<void()> onAnswered) { SetOnClose(std::move(onAnswered)); }
    void Close() override { OnAnswer(false); }

private:
    void OnComponentReady() override {
        Base::OnComponentReady();
        proceedButton->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), OnAnswer(true); }});
    }

    void OnAnswer(bool isAccepted) {
        Base::Close();
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordPushNotificationsPopupClicked(isAccepted);
        if (isAccepted) GameEngine::GetService<CorvanePushNotificationsManager>()->OpenNativeAppNotificationsSettings();
    }

    Ref<Button> proceedButton;

    FIELDS(PushNotificationsPopupView, BaseWindowView, proceedButton)
};

COMPONENT(PushNotificationsPopupView)

namespace {

bool CheckPushNotificationStatus(PlayerHomeView& lobby) {
    const auto* push = GameEngine::FindService<CorvanePushNotificationsManager>();
    if (!push || !GameSettings<PushNotificationsSettings>().AllowPushNotificationStatusCheck() || push->IsPushNotificationEnabled() ||
        !push->IsPushNotificationsPopupValidDayWise())
        return false;

    const char* assetId = "PushNotificationsPopup";
    const Delegate<void(bool)> show(&lobby, [&lobby, assetId](bool isLoaded) {
        const auto popup = isLoaded ? lobby.GetViewFromAvailableResources<PushNotificationsPopupView>(assetId) : nullptr;
        if (popup) popup->Populate({&lobby, &PlayerHomeView::ContinueQueueOrShowContent});
        else lobby.ContinueQueueOrShowContent();
    });
    if (lobby.Windows().CheckIfAssetsAreLoaded({assetId}, show)) show(true);
    return true;
}

const LobbyPopupCheck check(LobbyCheck::PushNotificationStatus, CheckPushNotificationStatus);

}

}
