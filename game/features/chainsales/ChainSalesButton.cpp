#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Corvane {

class LobbyChainSalesTimer;

// The lobby's way to the player's sale, while it runs.
class ChainSalesButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &ChainSalesButton::UpdateChainSalesNotification}, {BasePlayerStateEvent::OnStateUpdate});
    }

    void UpdateChainSalesNotification();

private:
    Ref<LobbyChainSalesTimer> chainSalesTimer;

    FIELDS(ChainSalesButton, LobbyBarButton, chainSalesTimer)
};

// The time that the sale has left; at its end the button goes.
class LobbyChainSalesTimer : public BaseViewComponent {
public:
    void Populate(const Ref<ChainSalesButton>& owner) {
        button = owner;
        StartTimer();
    }
    void StartTimer() { GameEngine::AddOnUpdateListener({this, &LobbyChainSalesTimer::RefreshLabel}); }
    void StopTimer() { GameEngine::RemoveOnUpdateListener({this, &LobbyChainSalesTimer::RefreshLabel}); }

protected:
    void OnComponentDestroyed() override { StopTimer(); }

private:
    void RefreshLabel() {
        const auto* sale = GameEngine::FindService<IChainSales>();
        if (const auto end = sale ? sale->EndTime() : std::nullopt)
            chainSalesNotificationText->SetText(TimeSpanExtensions::ToFriendlyString(*end - ServerTime::UtcNow(), true, false));
        else button->UpdateChainSalesNotification();
    }

    Ref<ChainSalesButton> button;

    Ref<Label> chainSalesNotificationText;

    FIELDS(LobbyChainSalesTimer, BaseViewComponent, chainSalesNotificationText)
};

COMPONENT(ChainSalesButton)
COMPONENT(LobbyChainSalesTimer)

void ChainSalesButton::UpdateChainSalesNotification() {
    const auto* sale = GameEngine::FindService<IChainSales>();
    const bool isActive = sale && sale->EndTime();
    OwnerSceneObject().SetActive(isActive);
    if (isActive) chainSalesTimer->Populate(this);
    else chainSalesTimer->StopTimer();
}

static const GuestOf<HomeBottomBarView> chainSalesButton(10, [](HomeBottomBarView& bar) {
    bar.Guests().Add<ChainSalesButton>("chainSalesButton", bar.Events())->Populate(bar.Lobby());
});

}
