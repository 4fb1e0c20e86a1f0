#pragma once
#include "engine/core/Routine.h"
#include "game/features/journey/JourneyContract.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// The player's journey, which is a map of tasks with rewards. The manager doesn't count his progress: it knows only what the backend has
// sent last.
class JourneyManager : public Object, public virtual IJourney {
public:
    JourneyManager();
    void Destroy() override {}

    // What the backend has last sent of the player's journey; null if he has none.
    static Ptr<Backend::PlayerJourneyData>& PlayerJourneyData();
    // The location at which the player is; null if he has no journey.
    Ptr<JourneyLocation> CurrentLocation() const;
    bool IsJourneyActive() const override { return CurrentLocation() && CurrentLocation()->Time().IsActive(); }
    // The number of locations with unclaimed rewards.
    int UnclaimedRewards() const;
    // The unclaimed rewards of all locations whose tasks the player has done. Includes the current location as soon as the backend has
    // announced that its task is done.
    List<Ptr<StorageItemSTO>> RewardsToClaim() const;
    // The map on which the player is now. Call this only if he has a journey.
    const JourneyMap& ActiveMap() const { return *PlayerJourneyData()->CurrentMap; }
    bool IsFinalLocation(const JourneyLocation& location) const;
    // The location's rewards. The last location's include those for finishing the map.
    List<Ptr<StorageItemSTO>> RewardsList(const JourneyLocation& location) const;
    // The location's rewards, or none if it is completed: then they are among `RewardsToClaim()`.
    List<Ptr<StorageItemSTO>> RewardsToWin(const JourneyLocation& location) const;
    // Returns the id of the picture with the machine's logo, or an empty text if it has none.
    static std::string GetJourneyKeyArtAssetIdFromGame(const std::string& gameId);

    // Fetches the player's journey from the backend. `onDone` gets whether that has succeeded.
    void Refresh(Delegate<void(bool)> onDone = {}) { Start(Fetch(std::move(onDone))); }
    void ClaimAll() { Start(Claim()); }
    static void LoadCasinoGameForLocation(const JourneyLocation& location);

    Ptr<MenuTileInfo> ActiveMenuTileInfo();
    void SendJourneyCompletedAnalyticsEvent(const JourneyLocationInfo& info) const;

    bool NeedsRefresh = true; // whether he has been at a machine since the last refresh, or there was none yet
    bool DisplayCompletedPopup = false;

private:
    void MarkDirty() { NeedsRefresh = true; }
    void OnCompletedPopupViewed() { DisplayCompletedPopup = false; }

    Routine Fetch(Delegate<void(bool)> onDone);
    Routine Claim();

    List<TileMessageInfo> CreateMessageInfo() const;
    void RefreshTile() const;

    Ref<BaseLobbyTile> loadedLobbyTile;
};

JourneyManager& Journey();

}
