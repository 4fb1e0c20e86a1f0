#include "engine/core/Routine.h"
#include "engine/core/text/Parse.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/doobers/DooberView.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/stats/Withheld.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// Stores on the device the balance that the player has last seen. If the game ends before he has seen a win, a prize or a purchase, those
// coins fly to the counter when he next starts the game.
class SeenBalance : public Object, public IGameService {
public:
    void Destroy() override {}

    // If the player has more coins than when he last saw his balance, lets the new ones fly to the counter and returns true. Popups wait
    // until they have landed.
    bool ShowWhatHasCome(PlayerHomeView& lobby) {
        const Ref<PlayerStatsView> counter = PlayerStatsView::Current();
        if (watching || !counter) return false;
        const std::int64_t now = ShownBalance(), seen = Parse::Long(Device()->GetString(Key)).value_or(now);
        watching = Start(Watching());
        if (now <= seen) return false;
        Start(Flying(Create<Withheld>(GameSettings().RegularCurrencyId(), now - seen)));
        lobby.ContinueQueueOrShowContent();
        return true;
    }

private:
    static constexpr const char* Key = "SeenBalance";

    static Ptr<ILocalPlayerDataManager> Device() { return GameEngine::LocalPlayerDataManager(); }
    static std::int64_t ShownBalance() {
        return CorvaneEngine::PlayerStats()->RegularCurrency() - Withheld::Of(GameSettings().RegularCurrencyId());
    }

    // Stores the balance that the player sees on the coin counter. Waits while the counter is covered or still counts, as he hasn't seen
    // the new balance then.
    Routine Watching() {
        for (std::int64_t last = -1, kept = -1;; co_await Seconds{0.1}) {
            const Ref<PlayerStatsView> counter = PlayerStatsView::Current();
            if (!counter) continue;
            const std::int64_t isToCount = counter->CoinsToShow() - counter->GetCurrentDisplayedRegularCurrency();
            // The player hasn't seen the coins that the counter must still count up. The number on the counter itself isn't stored, as in a
            // battle it isn't his balance.
            const std::int64_t seen = ShownBalance() - isToCount;
            const bool standsStill = std::exchange(last, seen) == seen;
            if (standsStill && seen != kept && IsInSight(*counter)) Device()->SetString(Key, ToText(kept = seen));
        }
    }

    // Whether no popup and no store covers the counter.
    static bool IsInSight(const PlayerStatsView& counter) {
        const SceneObject& coin = counter.CoinDooberTarget()->OwnerSceneObject();
        const Ref<SceneObject> top = coin.IsActiveInHierarchy() ? Pointer::ObjectAt(Camera::ScreenCenterOf(coin)) : nullptr;
        return top && top->IsInside(counter.OwnerSceneObject());
    }

    Routine Flying(Ptr<Withheld> coins) {
        const Ref<DooberManager> doobers = GameEngine::GetService<DooberManager>();
        const Latch::Hold flight = doobers->TakeOff();
        while (GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) co_await NextFrame{};
        Answer<> landed;
        doobers->FlyReward(coins, landed);
        co_await landed;
    }

    Running watching;
};

const StartUpStep seenBalanceStartUp(StartUp::OtherServices, RegisterNew<SeenBalance>);
const LobbyPopupCheck unseenCoins(LobbyCheck::UnseenCoins, [](PlayerHomeView& lobby) {
    auto* balance = GameEngine::FindService<SeenBalance>();
    return balance && balance->ShowWhatHasCome(lobby);
});

}

}
