#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The button in the lobby that opens the album, shown while a season is running.
class CollectionsButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        SetOnTap({owner.Get(), [owner] { owner->OpenCardCollectionsView(Season() ? Season()->Id : ""); }});
        KeepUpToDate({this, &CollectionsButton::UpdateCollectionsEvent},
                     {BasePlayerStateEvent::OnStateUpdate, CollectionsEvents::CollectionEnded, RewardPlace::OnRewardLanded});
    }

private:
    static Ptr<CardCollectionSeasonTO> Season() {
        const auto* collections = GameEngine::FindService<ICollections>();
        return collections ? collections->GetCardCollectionSeasonTO(collections->FirstActiveSeasonId()) : nullptr;
    }

    void UpdateCollectionsEvent() {
        const auto season = GameSettings<CollectionsSettings>().CollectionsBottomBarButtonEnabled() ? Season() : nullptr;
        if (season) ShowUntil(season->EndDateTime(), GameEngine::GetService<ICollections>()->ThingsToCollect(season->Id));
        else ShowUntil(std::nullopt);
    }

    FIELDS(CollectionsButton, LobbyEventButton)
};

COMPONENT(CollectionsButton)

static const GuestOf<HomeBottomBarView> collectionsButton(20, [](HomeBottomBarView& bar) {
    bar.Guests().Add<CollectionsButton>("collectionsButton", bar.Events())->Populate(bar.Lobby());
});

}
