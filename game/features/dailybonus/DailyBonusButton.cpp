#include "engine/animation/Animator.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// The lobby's button that opens the bonus calendar. It shows that the bonus is ready, or when it will be.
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

// Offers the daily bonus to a player who has run out of coins. If the bonus is spins of a wheel, the amount is 0, as nobody knows yet what
// they will win.
static const WaitingCoins waitingBonus(20, {.icon = "bonusCalendarIcon", .name = "LobbyBarBonus", .window = "DailyBonus", .find = [] {
                                                const auto* bonus = GameEngine::FindService<BonusManager>();
                                                if (!bonus || !bonus->IsReadyToCollect()) return std::optional<std::int64_t>();
                                                const Ptr<BonusCalendarVO> day =
                                                    BonusManager::GetBonusCalendarVo(CorvaneEngine::PlayerStats()->GetNextBonusCount());
                                                const bool isKnown = day && day->NumberOfSpins == 0;
                                                return std::optional(isKnown ? day->RewardAmount + day->JackpotAmount : 0);
                                            }});

static const GuestOf<HomeBottomBarView> dailyBonusButton(50, [](HomeBottomBarView& bar) {
    bar.Guests().Add<DailyBonusButton>("DailyBonusButton", bar.Events())->Populate(bar.Lobby());
});

}
