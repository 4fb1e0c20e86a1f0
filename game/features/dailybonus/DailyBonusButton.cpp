#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the calendar. It says that the bonus is ready, or how long that will take.
class DailyBonusButton : public LobbyBarButton {
    void OnUpdate() override {
        auto* const bonus = GameEngine::FindService<BonusManager>();
        if (!bonus) return;
        const bool isReady = bonus->IsReadyToCollect();
        const int seconds = isReady ? -1 : bonus->GetRemainingDailyBonusMS() / 1000;
        animator->SetBool("IsReady", isReady);
        if (std::exchange(shownSeconds, seconds) == seconds) return;
        statusText->SetText(isReady ? GetLocalizedString("BonusReady")
                                    : TimeSpanExtensions::ToFriendlyString(TimeSpan::FromSeconds(seconds), true, false));
    }

    std::optional<int> shownSeconds;

    Ref<Animator> animator;
    Ref<Label> statusText;

    FIELDS(DailyBonusButton, LobbyBarButton, animator, statusText)
};

COMPONENT(DailyBonusButton)

static const GuestOf<HomeBottomBarView> dailyBonusButton(50, [](HomeBottomBarView& bar) {
    bar.Guests().Add<DailyBonusButton>("DailyBonusButton", bar.Events())->Populate(bar.Lobby());
});

}
