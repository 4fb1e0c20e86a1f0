/*
 * Connects the lobby's window "Scratcher" to the player's card list and runs through the cards.
 * `OpenScratcherView` takes the next card off the list and gives the view a callback for its end.
 * That callback adds the prize to the chain and closes the window, whereupon `CloseScratcherView`
 * may open the next card. The static `handedOn` carries the chain from one card to the next, as
 * the window's functions get only the lobby and parameters.
 */
#include "game/features/scratchers/ScratchersManager.h"
#include "game/features/scratchers/window/ScratcherView.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/Withheld.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// Lets the player scratch his cards one after another, and adds up their coins. These fly to the coin counter together, when the last card
// has closed.
class ScratcherChain : public Object {
public:
    static bool HasCards() {
        const auto* manager = GameEngine::FindService<ScratchersManager>();
        return manager && manager->HasScratchers();
    }

    static void OpenScratcherView(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
        const Ptr<ScratcherChain> chain = handedOn ? handedOn : Create<ScratcherChain>();
        // Read anew for each card, so the next one must be opened with `ProcessAll()` again for
        // the chain to go on.
        chain->processAllScratchers = parameters.Find("processAll");
        const auto close = [chain, lobby](const Ptr<Withheld>& prize) {
            if (prize) chain->winnings->Add(prize->Amount()), prize->Bring();
            // Set only while the window closes. If it stayed set, a window opened later would
            // continue this finished chain.
            handedOn = chain;
            Guarded([&] { lobby->CloseWindow("Scratcher"); });
            handedOn = nullptr;
            if (lobby && !lobby->Windows().ViewOf("Scratcher")) chain->FlyWinnings(); // if no other card has opened, this was the last one
        };
        // The card leaves the list as it is shown, so `HasCards` speaks only of the cards after
        // it.
        Cast<ScratcherView>(view)->Populate({view.Get(), close}, GameEngine::GetService<ScratchersManager>()->GetNextScratcher(true));
    }

    static bool CloseScratcherView(PlayerHomeView& lobby, const JsonValue&) {
        // Null if the window was closed in some way other than the card's callback; then no
        // further card opens.
        if (!handedOn) return false;
        if (HasCards()) return handedOn->processAllScratchers && lobby.OpenWindow("Scratcher", IScratchers::ProcessAll());
        // The chain's callback calls `FlyWinnings` again after this, which then finds nothing
        // left.
        std::exchange(handedOn, nullptr)->FlyWinnings();
        return false;
    }

private:
    void FlyWinnings() {
        // Emptied before the coins fly, so a second call can't pay out the same sum twice. A chain
        // that won nothing shows no flight.
        if (const auto coins = std::exchange(winnings, {}); coins && coins->Amount() > 0)
            GameEngine::GetService<DooberManager>()->FlyReward(coins);
    }

    static inline Ptr<ScratcherChain> handedOn; // the chain of the card that is closing, which the next card continues; otherwise null

    Ptr<Withheld> winnings = Create<Withheld>(GameSettings().RegularCurrencyId(), 0);
    bool processAllScratchers = false;
};

const LobbyWindow window("Scratcher", {.assetId = "ScratcherView",
                                       .traits = LobbyWindow::MadeAnew,
                                       .fill = ScratcherChain::OpenScratcherView,
                                       .isActive = ScratcherChain::HasCards,
                                       .closed = ScratcherChain::CloseScratcherView});
// Opens the window without `processAll`, so this chain ends after one card even if more are left.
const LobbyPopupCheck pendingScratcher(LobbyCheck::PendingScratcher,
                                       [](PlayerHomeView& lobby) { return ScratcherChain::HasCards() && lobby.OpenWindow("Scratcher"); });

}

}
