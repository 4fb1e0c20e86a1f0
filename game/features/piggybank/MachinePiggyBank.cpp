#include "engine/ui/controls/Button.h"
#include "framework/core/GameEngine.h"
#include "game/CorvaneEngine.h"
#include "game/features/piggybank/PiggyBankManager.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/IMachineGuest.h"

namespace Com::Velquor::Corvane {

// The piggy bank in a machine's bottom bar. It shakes with each bet that fills it, and opens if the player runs out of coins.
class MachinePiggyBank : public Component, public IMachineGuest {
public:
    static void Join(BaseSlotsHomeView& screen) {
        const Ref<BottomBarView> bar = screen.SlotMachineView()->BottomBarView();
        if (!bar || screen.SlotMachineView()->IsInCompetitiveGame()) return;
        SceneObject& button = bar->PiggyBankButton()->OwnerSceneObject();
        button.SetActive(true);
        screen.Guests().Adopt(button.GetOrAdd<MachinePiggyBank>())->Populate(bar, screen.GuestLayer());
    }

    void ToggleCriticalContent(bool isOn) override { bar->PiggyBankButton()->SetInteractable(isOn); }

    void OnBetTaken() override {
        UpdatePiggyBankNotification();
        // players of an invitational tournament bet chips, of which the piggy bank gets no share
        if (!PiggyBankManager::IsPiggyBankFull() && !CorvaneEngine::IsInvitational()) bar->PopPiggyBank();
    }

    bool OfferCoins(const Delegate<void()>& done) override {
        onClosed = done;
        ShowPiggyBank(true);
        return true;
    }

private:
    void Populate(const Ref<BottomBarView>& bottomBar, const Ref<SceneObject>& guestLayer) {
        bar = bottomBar;
        layer = guestLayer;
        bar->PopPiggyBank();
        UpdatePiggyBankNotification();
        bar->PiggyBankButton()->OnClick().Add({this, [this] { ShowPiggyBank(false); }});
        GameEngine::AddEventListener(PiggyBankEvents::OnPiggyBankPurchaseComplete, {this, &MachinePiggyBank::OnPiggyBankPurchaseComplete});
        GameEngine::AddEventListener(PiggyBankEvents::OnPiggyBankCanceled, {this, &MachinePiggyBank::OnPiggyBankCanceled});
    }

    void ShowPiggyBank(bool lowCoins) { GameEngine::GetService<PiggyBankManager>()->Open(layer, lowCoins); }
    void UpdatePiggyBankNotification() { bar->PiggyBankNotification()->SetActive(PiggyBankManager::IsPiggyBankFull()); }

    void OnPiggyBankPurchaseComplete() {
        UpdatePiggyBankNotification();
        OnPiggyBankCanceled();
    }
    void OnPiggyBankCanceled() { std::exchange(onClosed, {})(); }

    Ref<BottomBarView> bar;
    Ref<SceneObject> layer;
    Delegate<void()> onClosed;
};

static const GuestOf<BaseSlotsHomeView> atMachine(MachinePiggyBank::Join);

}
