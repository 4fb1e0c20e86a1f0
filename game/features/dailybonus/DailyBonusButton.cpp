#include "engine/animation/Animator.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the calendar. It says that the bonus is ready, or how long that will take.
class DailyBonusButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &DailyBonusButton::Update},
                     {DailyBonusEvents::OnBonusDataChanged, DailyBonusEvents::OnBonusReadyToCollect, DailyBonusEvents::OnBonusExpired});
    }

private:
    void Update() {
        const auto* bonus = GameEngine::FindService<BonusManager>();
        ShowUntil(bonus ? std::optional(bonus->NextDailyBonusTime()) : std::nullopt);
        animator->SetBool("IsReady", bonus && bonus->IsReadyToCollect());
    }

    Ref<Animator> animator;

    FIELDS(DailyBonusButton, LobbyEventButton, animator)
};

COMPONENT(DailyBonusButton)

static const GuestOf<HomeBottomBarView> dailyBonusButton(50, [](HomeBottomBarView& bar) {
    bar.Guests().Add<DailyBonusButton>("DailyBonusButton", bar.Events())->Populate(bar.Lobby());
});

}
