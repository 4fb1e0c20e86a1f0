#include "framework/core/GameEngine.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static std::string ActiveSeasonId() {
    const auto* collections = GameEngine::FindService<ICollections>();
    return collections ? collections->FirstActiveSeasonId() : "";
}

// The lobby's way to the album, while there is a season.
class CollectionsButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        SetOnTap(true, {owner.Get(), [owner] { owner->OpenCardCollectionsView(ActiveSeasonId()); }});
        KeepUpToDate({this, &CollectionsButton::UpdateCollectionsEvent}, {CollectionsEvents::CollectionEnded});
    }

private:
    void UpdateCollectionsEvent() {
        OwnerSceneObject().SetActive(GameSettings<CollectionsSettings>().CollectionsBottomBarButtonEnabled() && !ActiveSeasonId().empty());
    }

    FIELDS(CollectionsButton, LobbyBarButton)
};

COMPONENT(CollectionsButton)

static const GuestOf<HomeBottomBarView> collectionsButton(20, [](HomeBottomBarView& bar) {
    bar.Guests().Add<CollectionsButton>("collectionsButton", bar.Events())->Populate(bar.Lobby());
});

}
