#include "game/features/dailybonus/BonusManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the calendar. It says that the bonus is ready, or how long that will take.
class DailyBonusButton : public LobbyEventButton {
    static BonusManager* Bonus() { return GameEngine::FindService<BonusManager>(); }

    std::optional<DateTime> End() const override { return Bonus() ? std::optional(Bonus()->NextDailyBonusTime()) : std::nullopt; }
    List<std::string> News() const override {
        return {DailyBonusEvents::OnBonusDataChanged, DailyBonusEvents::OnBonusReadyToCollect, DailyBonusEvents::OnBonusExpired};
    }
    void Update() override {
        Base::Update();
        animator->SetBool("IsReady", Bonus() && Bonus()->IsReadyToCollect());
    }

    Ref<Animator> animator;

    FIELDS(DailyBonusButton, LobbyEventButton, animator)
};

COMPONENT(DailyBonusButton)

static const GuestOf<HomeBottomBarView> dailyBonusButton(50, [](HomeBottomBarView& bar) {
    bar.Guests().Add<DailyBonusButton>("DailyBonusButton", bar.Events())->Populate(bar.Lobby());
});

}
