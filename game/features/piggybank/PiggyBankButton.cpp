#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/piggybank/PiggyBankManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// The lobby's button that opens the piggy bank. It also shows whether the bank is full.
class PiggyBankButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        SetOnTap({owner.Get(), [owner] { owner->OpenPiggyBankView(true); }});
        KeepUpToDate({this, &PiggyBankButton::UpdatePiggyBankNotification},
                     {BasePlayerStateEvent::OnStateUpdate, PiggyBankEvents::OnPiggyBankPurchaseComplete});
    }

private:
    void UpdatePiggyBankNotification() { piggyBankNotification->SetActive(PiggyBankManager::IsPiggyBankFull()); }

    Ref<SceneObject> piggyBankNotification;

    FIELDS(PiggyBankButton, LobbyBarButton, piggyBankNotification)
};

COMPONENT(PiggyBankButton)

static const WaitingCoins freeBreak(1, {.icon = "iconPiggy", .name = "LobbyBarPiggyBank", .window = "PiggyBank", .find = [] {
                                            const bool isDue =
                                                GameEngine::HasService<IPiggyBank>() && PiggyBankManager::Card().IsNextBreakFree();
                                            return isDue ? std::optional(PiggyBankManager::SavedAmount()) : std::nullopt;
                                        }});

static const GuestOf<HomeBottomBarView> piggyBankButton(30, [](HomeBottomBarView& bar) {
    bar.Guests().Add<PiggyBankButton>("piggyBankButton", bar.RightWing())->Populate(bar.Lobby());
});

}
