#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/chainsales/ChainSalesManager.h"
#include "game/features/store/StoreRecords.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// The next level of the player's chain sale, if it is free; else null.
static Ptr<ChainSalesLevelVO> FreeDeal() {
    const auto* sales = GameEngine::FindService<ChainSalesManager>();
    const auto level = sales && sales->EndTime() ? sales->ActiveChainSalesLevelVO() : nullptr;
    const auto product = level ? GameEngine::GetVO<StoreProductVO>(level->ProductId) : nullptr;
    return product && product->IsFree() ? level : nullptr;
}

class LobbyChainSalesTimer : public SimpleCountdownTimer {
    FIELDS(LobbyChainSalesTimer, SimpleCountdownTimer)
};

// The button in the lobby that opens the player's chain sale, shown while the sale runs. It has a badge if the sale's next product is free.
class ChainSalesButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &ChainSalesButton::UpdateChainSalesNotification},
                     {BasePlayerStateEvent::OnStateUpdate, ChainSalesEvents::OnGetCurrentChainSalesInfoSuccess});
    }

private:
    void UpdateChainSalesNotification() {
        const auto* sale = GameEngine::FindService<IChainSales>();
        ShowUntil(sale ? sale->EndTime() : std::nullopt, bool(FreeDeal()));
    }

    FIELDS(ChainSalesButton, LobbyEventButton)
};

COMPONENT(LobbyChainSalesTimer)
COMPONENT(ChainSalesButton)

static const WaitingCoins freeDeal(2, {.icon = "saleTag", .name = "ChainSalesFreeDeal", .window = "ChainSale", .find = [] {
                                           const Ptr<ChainSalesLevelVO> deal = FreeDeal();
                                           return deal ? WaitingCoins::In(deal->GetCachedRewards()) : std::nullopt;
                                       }});

static const GuestOf<HomeBottomBarView> chainSalesButton(10, [](HomeBottomBarView& bar) {
    bar.Guests().Add<ChainSalesButton>("chainSalesButton", bar.Events())->Populate(bar.Lobby());
});

}
