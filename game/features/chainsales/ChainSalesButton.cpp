#include "framework/core/GameEngine.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the player's sale, while it runs.
class ChainSalesButton : public LobbyEventButton {
    std::optional<DateTime> End() const override {
        const auto* sale = GameEngine::FindService<IChainSales>();
        return sale ? sale->EndTime() : std::nullopt;
    }

    FIELDS(ChainSalesButton, LobbyEventButton)
};

COMPONENT(ChainSalesButton)

static const GuestOf<HomeBottomBarView> chainSalesButton(10, [](HomeBottomBarView& bar) {
    bar.Guests().Add<ChainSalesButton>("chainSalesButton", bar.Events())->Populate(bar.Lobby());
});

}
