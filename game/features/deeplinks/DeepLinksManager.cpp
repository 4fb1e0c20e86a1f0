#include "game/features/deeplinks/DeepLinksManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/deeplinks/DeeplinkListener.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr BackendService<VerifyDeepLinksServiceResponse, std::string> VerifyDeepLinksService{"deepLinkService", "verifyLinks"};
constexpr BackendService<AwardDeepLinksServiceResponse, std::string> AwardDeepLinksService{"deepLinkService", "awardLinks"};
// These calls show no spinner, as `DeepLinksView` has its own, and no error popup, as the game can go on without the reward.
constexpr CallOptions Quietly{.hasSpinner = false, .isRecoverable = true};

// Removes all but the latest ids. Any web page can open any number of links, and the backend would refuse a request with thousands of them.
void KeepLatest(List<std::string>& ids) {
    constexpr int MostAtOnce = 20;
    while (ids.Count() > MostAtOnce) ids.RemoveAt(0);
}

const ApplicationHooks<DeepLinksManager> hooks({
    .shutDown = [](DeepLinksManager&) { GameEngine::GameServicesManager()->UnregisterService<DeepLinksManager>(true); },
});

}

void DeepLinksManager::OnCreated() {
    pendingDeepLinkIds = Text::Split(GameEngine::LocalPlayerDataManager()->GetString(RetryLinksIDsKey), '&', Text::Empties::Drop);
    KeepLatest(pendingDeepLinkIds);
    TakeReceivedLinks(std::exchange(DeeplinkListener::Waiting().NeedToDispatchLinkReceived, false));
    GameEngine::DebugMsg("Checking for pending deep links [{0}]", Text::Join(pendingDeepLinkIds, ","));

    const auto onNotification = [this](const Ptr<IGameEvent>& event) {
        AddPendingDeepLinkId(Cast<CorvanePushNotificationsEvent>(event)->DeepLinkVoId);
    };
    GameEngine::AddEventListener(CorvanePushNotificationsEvent::OnDeepLinkNotificationClick, {this, onNotification});
    GameEngine::AddEventListener(DeepLinkEvents::OnDeepLinkReceived, {this, [this] { TakeReceivedLinks(false); }});
}

void DeepLinksManager::TakeReceivedLinks(bool announce) {
    for (const std::string& id : DeeplinkListener::TakeRewards()) {
        AddPendingDeepLinkId(id);
        if (announce) GameEngine::Dispatch<DeepLinksManagerEvent>(DeepLinkEvents::OnDeepLinkReceived, id);
    }
}

void DeepLinksManager::AddPendingDeepLinkId(const std::string& id) {
    if (!DeeplinkListener::IsUsableId(id) || awaitingVerificationDeepLinkIds.Contains(id)) return;
    pendingDeepLinkIds.Remove(id); // moves the id to the end, as only the latest ids are kept
    pendingDeepLinkIds.Add(id);
    KeepLatest(pendingDeepLinkIds);
    WriteUnclaimedIdsToLocalData();
    GameEngine::Dispatch<DeepLinksManagerEvent>(DeepLinkEvents::OnPendingDeepLinksFound);
}

bool DeepLinksManager::CheckPendingLinks(CheckCallback callback) {
    if (!awaitingVerificationDeepLinkIds.IsEmpty() || pendingDeepLinkIds.IsEmpty()) return false;
    awaitingVerificationDeepLinkIds = std::exchange(pendingDeepLinkIds, {});
    Start(Verify(std::move(callback)));
    return true;
}

Routine DeepLinksManager::Verify(CheckCallback callback) {
    auto verified = VerifyDeepLinksService(Text::Join(awaitingVerificationDeepLinkIds, "&"), Quietly);
    co_await verified;
    const List<std::string> asked = std::exchange(awaitingVerificationDeepLinkIds, {});
    if (!verified) {
        GameEngine::LogError("Failed to verify deep links.");
        for (const std::string& id : std::exchange(pendingDeepLinkIds, asked))
            if (!pendingDeepLinkIds.Contains(id)) pendingDeepLinkIds.Add(id);
        KeepLatest(pendingDeepLinkIds);
        callback(false, {});
        co_return;
    }

    for (const std::string& id : asked)
        if (!verified->ValidIds.IsEmpty() && !verified->InvalidIds.Contains(id)) validatedLinksIds.Add(id);
    WriteUnclaimedIdsToLocalData();
    callback(true, verified->ErrorCodes);
    GameEngine::Dispatch<DeepLinksManagerEvent>(DeepLinkEvents::OnVerifiedDeepLinksFound);
}

DeepLinksManager::AwardPendingLinksResult DeepLinksManager::AwardPendingLinks(AwardCallback callback) {
    if (!awaitingVerificationDeepLinkIds.IsEmpty()) return AwardPendingLinksResult::AwaitingVerification;
    if (validatedLinksIds.IsEmpty()) return AwardPendingLinksResult::NoLinksToVerify;
    Start(Award(std::move(callback)));
    return AwardPendingLinksResult::Success;
}

Routine DeepLinksManager::Award(AwardCallback callback) {
    const List<std::string> asked = validatedLinksIds;
    auto awarded = AwardDeepLinksService(Text::Join(asked, "&"), Quietly);
    co_await awarded;
    if (!awarded) {
        GameEngine::LogError("Failed to award deep links.");
        callback(false, {});
        co_return;
    }

    for (const std::string& id : asked) {
        validatedLinksIds.Remove(id);
        pendingDeepLinkIds.Remove(id); // in case the player has tapped the link again in the meantime
    }
    WriteUnclaimedIdsToLocalData();
    // Takes over the balance in the reply, or else only adds the link's coins. While the player is at a machine, that balance can't be
    // used: it may include a win that he hasn't seen yet, or lack a bet.
    if (!GameEngine::GetService<IWhereabouts>()->StaysInLobby() ||
        !CorvaneEngine::PlayerStats()->SetPlayerStatsTO(awarded, awarded->PlayerStatsTO))
        for (const Ptr<DeepLinkVO>& link : awarded->AwardedLinksVOs)
            if (link) Payout().Store(link->RewardType1, link->RewardAmount1);
    callback(true, awarded->AwardedLinksVOs.Where([](const Ptr<DeepLinkVO>& link) { return bool(link); }));
}

// Stores on the device the ids of all links whose rewards the player hasn't claimed yet. Call this after every change, as a phone can end
// the game at any time. The next start keeps only the last twenty ids, so those that the backend has verified come last.
void DeepLinksManager::WriteUnclaimedIdsToLocalData() const {
    List<std::string> ids = awaitingVerificationDeepLinkIds;
    ids.AddRange(pendingDeepLinkIds);
    ids.AddRange(validatedLinksIds);
    const std::string text = Text::Join(ids, "&");
    GameEngine::LocalPlayerDataManager()->SetString(RetryLinksIDsKey, text);
    GameEngine::DebugMsg("Wrote pending deep links to local data [{0}]", text);
}

}
