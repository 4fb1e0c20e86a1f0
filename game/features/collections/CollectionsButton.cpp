#include "framework/core/GameEngine.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the album, while there is a season.
class CollectionsButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        SetOnTap(true, {owner.Get(), [owner] { owner->OpenCardCollectionsView(Season() ? Season()->Id : ""); }});
    }

private:
    static Ptr<CardCollectionSeasonTO> Season() {
        const auto* collections = GameEngine::FindService<ICollections>();
        return collections ? collections->GetCardCollectionSeasonTO(collections->FirstActiveSeasonId()) : nullptr;
    }

    std::optional<DateTime> End() const override {
        const bool isShown = GameSettings<CollectionsSettings>().CollectionsBottomBarButtonEnabled() && Season();
        return isShown ? std::optional(Season()->EndDateTime()) : std::nullopt;
    }
    List<std::string> News() const override { return {BasePlayerStateEvent::OnStateUpdate, CollectionsEvents::CollectionEnded}; }

    FIELDS(CollectionsButton, LobbyEventButton)
};

COMPONENT(CollectionsButton)

static const GuestOf<HomeBottomBarView> collectionsButton(20, [](HomeBottomBarView& bar) {
    bar.Guests().Add<CollectionsButton>("collectionsButton", bar.Events())->Populate(bar.Lobby());
});

}
