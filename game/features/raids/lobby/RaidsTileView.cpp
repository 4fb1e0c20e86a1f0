/*
 * Puts the raids into the lobby: a tile type, and the window through which the machine is entered.
 * The tile takes its state from `RaidsManager` and chooses its message anew when the event's
 * record changes or the raid server fails. Its energy bar is filled separately, and its segments
 * are set again whenever the tile reappears.
 */
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/lobby/RaidsEnergyBar.h"
#include "game/features/raids/machine/RaidsGameModule.h"
#include "game/lobby/tiles/menu/MenuTileView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

// The lobby's tile for the raid machine, with the player's energy. It can't be tapped before the raid server has answered, or after a
// failure.
class RaidsTileView : public MenuTileView {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override {
        Base::Populate(std::move(owner), std::move(info), isHalf, requestedAnimationData);
        energyBar->Populate();
        for (const char* event : {RaidsEvents::OnRaidEventInfoUpdated, RaidsEvents::OnRaidServerError})
            GameEngine::AddEventListener(event, {this, &RaidsTileView::RefreshDisplayedMessage});
    }

protected:
    void OnDisable() override { wasShown = false; }

    void OnUpdate() override {
        Base::OnUpdate();
        // `tileInfo` is tested first, so updates before `Populate` don't use up the flag. After
        // that the segments are set once, until `OnDisable` clears the flag for the next showing.
        if (tileInfo && !std::exchange(wasShown, true)) energyBar->UpdateEnergySegments();
    }

    void RefreshDisplayedMessage() override {
        // The failure comes first because a record from an earlier reply can still exist when a
        // later request fails.
        if (Raids().ReceivedServerError()) DisplayMessage(MenuTileInfo::Unavailable());
        else if (Raids().LatestRaidEventInfo()) Base::RefreshDisplayedMessage();
        else DisplayMessage(TileMessageInfo{"Loading", true});
    }

    void PopulateTile(const std::string& text, DateTime countdown, bool isDimmed) override {
        // The callback lets the message view have the segments redrawn. Without an active event
        // they are drawn for an energy of -1, which turns even segment 0 off, as -1 < 0.
        tileMessageView->Populate(text, countdown, isDimmed, {energyBar.Get(), &RaidsEnergyBar::UpdateEnergySegments});
    }

private:
    bool wasShown = false;
    Ref<RaidsEnergyBar> energyBar;

    FIELDS(RaidsTileView, MenuTileView, energyBar)
};

COMPONENT(RaidsTileView)

namespace {

const MenuTileType tile("Raid", {.info = MenuTileType::InfoOf<RaidsManager>, .window = "Raids"});

// The name has to equal the `window` of the tile type above, which refers to this entry by that
// text.
const LobbyWindow way("Raids", {.isActive = RaidsGameModule::CanEnter, .enter = RaidsGameModule::LoadRaids});

}

}
