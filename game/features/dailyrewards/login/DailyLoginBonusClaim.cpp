#include "framework/ui/view/ToggleListener.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/dailyrewards/login/DailyLoginBonusView.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Collects the login bonus by itself, when it is its turn among the lobby's popups. If that fails, it doesn't try again until the lobby is
// loaded anew. The player can still collect the bonus in the daily rewards' window.
class DailyLoginBonusClaim : public Component {
public:
    bool CheckForClaimDailyLoginBonus(PlayerHomeView& homeView) {
        if (claiming) return true;
        const Ptr<DailyRewardTO> reward = GameEngine::GetService<DailyRewardsManager>()->DailyLoginBonusTO();
        if (!reward || !GameSettings<DailyRewardsSettings>().AllowDailyLoginBonusAutoCollect() || isDailyLoginBonusPaused) return false;
        lobby = &homeView;
        claiming = Routines::Start(ClaimDailyLoginBonus(reward->RewardId));
        return true;
    }

private:
    // Collects the login bonus and shows it. The view is loaded first: if that fails, the player can still collect the bonus later.
    Routine ClaimDailyLoginBonus(std::string rewardId) {
        lobby->ToggleMainContent(false);
        const List<std::string> assetIds{DailyLoginBonusView::AssetId};
        if (Answer<bool> loaded; !lobby->Windows().CheckIfAssetsAreLoaded(assetIds, loaded)) {
            co_await loaded;
            if (!loaded.value) co_return LeaveToTile();
        }

        Answer<Ptr<IGameEvent>> outcome;
        const GameEventListener onOutcome = outcome;
        if (!GameEngine::GetService<DailyRewardsManager>()->RequestCollectReward(rewardId, false)) co_return LeaveToTile();
        Listen(true, onOutcome);
        co_await outcome;
        Listen(false, onOutcome);
        const auto collect = Cast<DailyRewardsManagerEvent>(outcome.value);
        if (!collect) co_return LeaveToTile();

        Answer<> shown;
        if (!Guarded([&] { DailyLoginBonusView::Open(&OwnerSceneObject(), *collect, true, shown); }))
            co_return OfferReload(collect->TotalReward());
        co_await shown;
        collect->payout->Fly();
        if (auto* incentive = GameEngine::FindService<ISocialIncentive>()) incentive->OnDailyLoginBonusShown();
        GoOn();
    }

    static void Listen(bool isOn, const GameEventListener& onOutcome) {
        ToggleListener(isOn, DailyRewardsManagerEvent::OnCollectRewardRequestSuccess, onOutcome);
        ToggleListener(isOn, DailyRewardsManagerEvent::OnCollectRewardRequestFailed, onOutcome);
    }

    void LeaveToTile() {
        isDailyLoginBonusPaused = true;
        GoOn();
    }

    void GoOn() {
        claiming = {};
        lobby->ContinueQueueOrShowContent();
    }

    void OfferReload(std::int64_t coins) {
        GameEngine::LogError("Unexpected Exception in Daily Login Bonus View - Object reference not set to an instance of an object. "
                             "Reward on claimed - Displaying reload message");
        ShowMessageBox(Format(GameEngine::GetLocalizedString("DailyLoginBonusRenderErrorDescription"), coins),
                       {.title = "DailyLoginBonusRenderErrorTitle",
                        .confirmText = "DailyLoginBonusRenderErrorReload",
                        .resultCallback = {this, [] { GameEngine::Reload(); }}});
    }

    Ref<PlayerHomeView> lobby;
    Running claiming;
    bool isDailyLoginBonusPaused = false;

    FIELDS(DailyLoginBonusClaim, Component)
};

COMPONENT(DailyLoginBonusClaim)

static const LobbyPopupCheck loginBonusCheck(LobbyCheck::ClaimDailyLoginBonus, [](PlayerHomeView& lobby) {
    return lobby.OwnerSceneObject().GetOrAdd<DailyLoginBonusClaim>()->CheckForClaimDailyLoginBonus(lobby);
});

}
