#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// The gift button in the middle of the lobby's bottom bar, with the time until the next reward.
class LobbyDailyRewards : public BaseViewComponent {
public:
    void Populate(const Ref<PlayerHomeView>& lobby) {
        button->Populate(lobby);
        GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &LobbyDailyRewards::UpdateDailyRewards});
    }

protected:
    // Updates the button, as the player may have collected a reward since it was last visible.
    void OnEnable() override { UpdateDailyRewards(); }

private:
    void UpdateDailyRewards() {
        const auto* rewards = GameEngine::FindService<IDailyRewards>();
        const bool isReady = rewards && rewards->IsAnyReadyToCollect();
        readyTransform->SetActive(isReady);
        animator->SetBool("IsReady", isReady);
        timerTransform->ToggleVisibility(rewards && !isReady);
        if (rewards && !isReady)
            timerTransform->Populate(ServerTime::UtcNow() + rewards->TimeUntilNextReward(), {this, &LobbyDailyRewards::UpdateDailyRewards});
    }

    Ref<LobbyBarButton> button;
    Ref<BaseCountdownTimer> timerTransform;
    Ref<SceneObject> readyTransform;
    Ref<Animator> animator;

    FIELDS(LobbyDailyRewards, BaseViewComponent, button, timerTransform, readyTransform, animator)
};

COMPONENT(LobbyDailyRewards)

static const WaitingCoins waitingGift(10, {.icon = "iconGift", .name = "LobbyBarDailyRewards", .window = "DailyRewards", .find = [] {
                                               const auto* rewards = GameEngine::FindService<IDailyRewards>();
                                               return rewards && rewards->IsAnyReadyToCollect() ? std::optional(std::int64_t{0})
                                                                                                : std::nullopt;
                                           }});

static const GuestOf<HomeBottomBarView> gift([](HomeBottomBarView& bar) {
    ThemeHelper::InstantiateThemeAsset<LobbyDailyRewards>(bar.Middle(), "LobbyBottomBarDailyRewards")->Populate(bar.Lobby());
});

}
