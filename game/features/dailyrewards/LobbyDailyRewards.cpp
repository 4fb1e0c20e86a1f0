#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Corvane {

// The gift in the middle of the lobby's bottom bar, with the time until the next reward.
class LobbyDailyRewards : public BaseViewComponent {
public:
    void Populate(const Ref<PlayerHomeView>& lobby) { button->Populate(lobby); }

protected:
    // What was ready may have been collected meanwhile.
    void OnEnable() override {
        if (GameEngine::HasService<IDailyRewards>()) GameEngine::AddOnUpdateListener({this, &LobbyDailyRewards::UpdateDailyRewards});
    }
    void OnDisable() override { GameEngine::RemoveOnUpdateListener({this, &LobbyDailyRewards::UpdateDailyRewards}); }

private:
    void UpdateDailyRewards() {
        const auto rewards = GameEngine::GetService<IDailyRewards>();
        const bool isReady = rewards->IsAnyReadyToCollect();
        readyTransform->SetActive(isReady);
        timerTransform->SetActive(!isReady);
        if (isReady) GameEngine::RemoveOnUpdateListener({this, &LobbyDailyRewards::UpdateDailyRewards});
        else timerText->SetText(TimeSpanExtensions::ToFriendlyShortString(rewards->TimeUntilNextReward(), false, true));
    }

    Ref<LobbyBarButton> button;
    Ref<Label> timerText;
    Ref<SceneObject> timerTransform, readyTransform;

    FIELDS(LobbyDailyRewards, BaseViewComponent, button, timerText, timerTransform, readyTransform)
};

COMPONENT(LobbyDailyRewards)

static const GuestOf<HomeBottomBarView> gift([](HomeBottomBarView& bar) {
    ThemeHelper::InstantiateThemeAsset<LobbyDailyRewards>(bar.Middle(), "LobbyBottomBarDailyRewards")->Populate(bar.Lobby());
});

}
